using System.Security.Cryptography;
using System.Text;
using System.Text.RegularExpressions;

namespace Pexil.Engine;

/// <summary>Keeps downloaded packs by name and version. Names come from outside, so folders are called by their hashes.</summary>
public static partial class PackCache
{
    private const string NameFile = "name", Ending = ".pack";

    // Several workers read and change the folders.
    private static readonly Lock Folders = new();

    static PackCache() => Statics.Begin(() => Expiry = null);

    /// <summary>How long an unused pack stays; without it, for ever.</summary>
    public static TimeSpan? Expiry { get; set; }

    public static IReadOnlyList<string> Names =>
        [.. OwnFolders.Select(f => Files.ReadText(Path.Combine(f, NameFile))).OfType<string>().Order(StringComparer.Ordinal)];

    /// <summary>The folder that holds them all.</summary>
    public static string Root => Path.Combine(Device.DataFolder, "packs");

    public static bool Holds(string name, string version) => FindFresh(name, version) is not null;

    /// <summary>Null, if it is not there or too old.</summary>
    public static byte[]? Read(string name, string version)
    {
        lock (Folders)
        {
            if (FindFresh(name, version) is not { } file) return null;
            var content = File.ReadAllBytes(file);
            File.SetLastWriteTimeUtc(file, Clock.UtcNow);
            return content;
        }
    }

    /// <summary>Keeps a pack; its older versions go.</summary>
    public static void Write(string name, string version, byte[] content)
    {
        lock (Folders)
        {
            Remove(name);
            Files.WriteText(Path.Combine(Folder(name), NameFile), name);
            Files.WriteBytes(PathOf(name, version), content);
            File.SetLastWriteTimeUtc(PathOf(name, version), Clock.UtcNow);
        }
    }

    public static void Remove(string name)
    {
        lock (Folders)
        {
            if (Directory.Exists(Folder(name))) Delete(Folder(name));
        }
    }

    /// <summary>What is too old is never read again, and only takes room.</summary>
    public static void RemoveExpired()
    {
        try
        {
            lock (Folders)
            {
                foreach (var folder in OwnFolders)
                    if (!Directory.EnumerateFiles(folder, "*" + Ending).Any(IsFresh)) Delete(folder);
            }
        }
        catch (Exception e) when (Files.IsFileError(e))
        {
            Report.Warning("Old packs cannot be removed: {0}", e.Message);
        }
    }

    // A family may keep things of its own beside them.
    private static string[] OwnFolders => Directory.Exists(Root) ? [.. Directory.GetDirectories(Root).Where(f => OwnFolder.IsMatch(Path.GetFileName(f)))] : [];

    [GeneratedRegex("^[0-9a-f]{32}$")]
    private static partial Regex OwnFolder { get; }

    // An interrupted save leaves its new file.
    [GeneratedRegex(@"^(name|[0-9a-f]{32}\.pack)(\.new)?$")]
    private static partial Regex OwnFile { get; }

    /// <summary>Removes what was written here. Should there be anything else, it stays, and the folder with it.</summary>
    private static void Delete(string folder)
    {
        foreach (var file in Directory.GetFiles(folder).Where(f => OwnFile.IsMatch(Path.GetFileName(f)))) File.Delete(file);
        if (!Directory.EnumerateFileSystemEntries(folder).Any()) Directory.Delete(folder);
    }

    private static string? FindFresh(string name, string version) => PathOf(name, version) is var file && File.Exists(file) && IsFresh(file) ? file : null;

    private static bool IsFresh(string file) => Expiry is not { } time || Clock.UtcNow - File.GetLastWriteTimeUtc(file) < time;

    private static string Folder(string name) => Path.Combine(Root, Hash(name));
    private static string PathOf(string name, string version) => Path.Combine(Folder(name), Hash(version) + Ending);
    private static string Hash(string text) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(text)))[..32];
}
