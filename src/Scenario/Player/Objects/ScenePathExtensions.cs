using System.Globalization;

namespace Pexil.Scenarios;

/// <summary>Paths from one object to another: so many levels up, a mark, and the names from there down. An empty one stays where it is.</summary>
public static class ScenePathExtensions
{
    public const char UpMark = '\u263A';

    public static string? GeneratePath(SceneObject? value, SceneObject? root)
    {
        if (!value.IsLive() || !root.IsLive()) return null;
        string[] to = SplitPath(value.GetFullName()), from = SplitPath(root.GetFullName());
        var common = to.Zip(from).TakeWhile(p => p.First == p.Second).Count();
        return common == to.Length && common == from.Length ? "" : $"{from.Length - common}{UpMark}{string.Join('/', to[common..])}";
    }

    /// <summary>What a path leads to; else an object of that name anywhere.</summary>
    public static SceneObject? RestorePath(SceneObject? root, string? path)
    {
        if (path is null) return null;
        if (path == "") return root.Live();
        var at = root.Live();
        if (path.Split(UpMark) is [var up, var down, ..])
        {
            _ = int.TryParse(up, CultureInfo.InvariantCulture, out var levels);
            for (; levels > 0 && at is not null; levels--) at = at.Transform.Parent?.Owner;
            path = down;
        }

        return path == "" ? at : at?.Find(path) ?? Search.Named(path) ?? SceneObjects.ByName(path, includeInactive: true).FirstOrDefault();
    }

    public static string[] SplitPath(string path) => path.Split('/');
}
