namespace Pexil.Foundation;

/// <summary>Cuts paths, with "/" between their parts, and reads built-in assets.</summary>
public static class FileUtils
{
    private static readonly char[] DirSeparators = [Path.DirectorySeparatorChar, Path.AltDirectorySeparatorChar];

    /// <summary>The way from a folder to a path; the path itself, if they begin differently.</summary>
    public static string GetRelativePath(string absolutePath, string relativePath)
    {
        var from = absolutePath.Split(DirSeparators);
        var to = relativePath.Split(DirSeparators);
        if (from[0] != to[0]) return relativePath;
        var commonCount = from.Zip(to).TakeWhile(pair => pair.First == pair.Second).Count();
        return string.Concat(from.Skip(commonCount).Where(part => part != "").Select(_ => "../")) + string.Join('/', to.Skip(commonCount)).TrimEnd('/');
    }

    /// <summary>The folder with a "/" at its end, the name, and the ending with its dot.</summary>
    public static void SplitPath(string? path, out string directory, out string file, out string extension)
    {
        directory = StripFilename(path, normalizeSeparator: true);
        var name = (path ?? "")[directory.Length..];
        extension = Path.GetExtension(name);
        file = name[..^extension.Length];
    }

    public static void SplitPath(string? path, out string directory, out string file, bool addExt)
    {
        SplitPath(path, out directory, out file, out var extension);
        if (addExt) file += extension;
    }

    public static string StripExtension(string? path)
    {
        SplitPath(path, out var directory, out var file, out _);
        return directory + file;
    }

    /// <summary>The folder of a path, with a separator at its end.</summary>
    public static string StripFilename(string? path, bool normalizeSeparator = false)
    {
        var directory = (path ?? "")[..((path ?? "").LastIndexOfAny(['/', '\\']) + 1)];
        return normalizeSeparator ? directory.Replace('\\', '/') : directory;
    }

    /// <summary>A built-in asset; null, if there is none.</summary>
    public static T? LoadResource<T>(string resourcesPath) where T : class => Assets.Find<T>(resourcesPath);

    /// <summary>All built-in assets of a type at a path and below it.</summary>
    public static IReadOnlyList<T> LoadResources<T>(string resourcesPath) where T : class => Assets.FindAll<T>(resourcesPath);
}
