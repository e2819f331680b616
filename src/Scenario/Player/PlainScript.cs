using System.Text.RegularExpressions;

namespace Pexil.Scenarios;

/// <summary>
/// Reads scripts as people write them. An object stands in its line as its path from the player, such as &lt;../Body/TAIL&gt;;
/// &lt;.&gt; is the player's own.
/// </summary>
public static partial class PlainScript
{
    [GeneratedRegex(@"\s*<([^<>\s]+)>")]
    private static partial Regex ObjectMark { get; }

    /// <summary>With <paramref name="from"/> the paths begin at another object than the player's own.</summary>
    public static TextWithFieldsAsset Read(IEnumerable<string> lines, string from = ".")
    {
        var script = new TextWithFieldsAsset();
        script.Lines = [.. lines.Select(line => ReadLine(line, from, script.Objects))];
        return script;
    }

    // The field goes behind the text: before it, it would end the indentation.
    private static string ReadLine(string line, string from, SerializableObjectArray objects)
    {
        var mark = ObjectMark.Match(line);
        if (!mark.Success) return line;
        objects.patches.Add(ToPatch($"{from}/{mark.Groups[1]}"));
        var text = line.Remove(mark.Index, mark.Length);
        if (text.Trim() == "") text = line[..^line.TrimStart().Length];
        return text + TextWithFields.MakeMeta($"{TextWithFields.TagObject}{objects.Length - 1}");
    }

    private static string ToPatch(string path)
    {
        var names = path.Split('/').Where(n => n != ".").ToArray();
        var up = names.TakeWhile(n => n == "..").Count();
        return names.Length == 0 ? "" : $"{up}{ScenePathExtensions.UpMark}{string.Join('/', names[up..])}";
    }

    /// <summary>A stored path as people write it.</summary>
    internal static string ToPath(string patch) =>
        patch.Split(ScenePathExtensions.UpMark) is [var up, var down] && byte.TryParse(up, out var levels)
            ? string.Join('/', Enumerable.Repeat("..", levels).Append(down)) : patch;
}
