namespace Pexil.Foundation;

/// <summary>Works on whole folders. What the file system refuses fails to the caller.</summary>
public static class DirectoryUtilities
{
    /// <summary>Empties a folder, which stays.</summary>
    public static void ClearDirectory(string path) => ClearDirectory(new DirectoryInfo(path));

    public static void ClearDirectory(DirectoryInfo directory)
    {
        if (!directory.Exists) return;
        foreach (var file in directory.GetFiles()) file.Delete();
        foreach (var folder in directory.GetDirectories()) folder.Delete(recursive: true);
    }

    /// <summary>Copies what a folder holds into another that exists; files already there are not replaced.</summary>
    public static void CopyDirectory(string source, string target)
    {
        if (!Directory.Exists(source)) return;
        foreach (var folder in Directory.GetDirectories(source))
            CopyDirectory(folder, Directory.CreateDirectory(Path.Combine(target, Path.GetFileName(folder))).FullName);
        foreach (var file in Directory.GetFiles(source)) File.Copy(file, Path.Combine(target, Path.GetFileName(file)));
    }

    /// <summary>Makes a folder with its parents. The last part of a path without "/" at its end may name a file.</summary>
    public static void EnsureDirectory(string path, bool ignoreAfterSlash = false)
    {
        var folder = path.TrimEnd('/', '\\');
        if (folder.Length == path.Length && ignoreAfterSlash) folder = FileUtils.StripFilename(path);
        if (folder != "") Directory.CreateDirectory(folder);
    }
}
