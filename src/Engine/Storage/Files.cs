using System.Runtime.InteropServices;
using System.Text;
using Microsoft.Win32.SafeHandles;

namespace Pexil.Engine;

/// <summary>Files that survive a crash in mid-write and a power cut after it: written beside the old one, then swapped in.</summary>
public static partial class Files
{
    private const string New = ".new", Unreadable = ".unreadable";

    /// <summary>Fails like any write; the old file is then as it was.</summary>
    /// <param name="old">A name under which the old file stays.</param>
    public static void WriteBytes(string path, ReadOnlySpan<byte> bytes, string? old = null)
    {
        var folder = Path.GetDirectoryName(path)!;
        Directory.CreateDirectory(folder);
        using (var file = new FileStream(path + New, FileMode.Create, FileAccess.Write))
        {
            file.Write(bytes);
            file.Flush(flushToDisk: true);
        }

        // At no moment is there no file.
        if (old is not null && File.Exists(path)) File.Replace(path + New, path, old, ignoreMetadataErrors: true);
        else File.Move(path + New, path, overwrite: true);
        FlushFolder(folder);
    }

    // A file's new name may reach the disk seconds after its content, unless its folder is flushed, too. Windows and some disks do not offer that.
    private static void FlushFolder(string folder)
    {
        if (OperatingSystem.IsWindows()) return;
        using var handle = Open(folder, 0);
        try
        {
            if (!handle.IsInvalid) RandomAccess.FlushToDisk(handle);
        }
        catch (Exception e) when (IsFileError(e)) { }
    }

    [LibraryImport("libc", EntryPoint = "open", StringMarshalling = StringMarshalling.Utf8)]
    private static partial SafeFileHandle Open(string path, int flags);

    public static void WriteText(string path, string text, string? old = null) => WriteBytes(path, Encoding.UTF8.GetBytes(text), old);

    /// <summary>Null, if there is no such file. One that cannot be opened is tried again for so many seconds: a scanner or a backup may hold it.</summary>
    public static string? ReadText(string path, double patience = 0)
    {
        for (var waited = 0.0; ; waited += 0.02)
        {
            try
            {
                return File.Exists(path) ? File.ReadAllText(path) : null;
            }
            catch (Exception e) when (IsFileError(e) && waited < patience)
            {
                Thread.Sleep(20);
            }
        }
    }

    /// <summary>A file could not be read, written, moved or deleted now, which says nothing about what it holds.</summary>
    public static bool IsFileError(Exception e) => e is IOException or UnauthorizedAccessException;

    /// <summary>Keeps an unreadable file under a name of its own, so that no later save destroys it.</summary>
    public static void SetAside(string path)
    {
        try
        {
            if (File.Exists(path)) File.Move(path, NameAside(path));
        }
        catch (Exception e) when (IsFileError(e))
        {
            Report.Warning("{0} is damaged and could not be set aside: {1}", path, e.Message);
        }
    }

    /// <summary>A free name for a damaged file.</summary>
    public static string NameAside(string path)
    {
        var aside = path + Unreadable;
        for (var i = 2; File.Exists(aside); i++) aside = $"{path}{Unreadable}{i}";
        return aside;
    }
}
