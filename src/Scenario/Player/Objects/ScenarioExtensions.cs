using System.Globalization;

namespace Pexil.Scenarios;

public static class ScenarioExtensions
{
    private const string ObjectTag = "object=", CommentMarks = "@!'/*\\\"$%^;&~";

    /// <summary>The object that a line of the player's script names, read without running anything.</summary>
    public static T? GetObjectFromLine<T>(ScenarioPlayer player, string line) where T : EngineObject
    {
        var start = line.IndexOf(ObjectTag, StringComparison.Ordinal);
        var end = line.IndexOf(TextWithFields.MetaEnd);
        if (start < 0 || end < 0) return null;
        var slot = int.Parse(line.AsSpan()[(start + ObjectTag.Length)..end], CultureInfo.InvariantCulture);
        return player.SourceCode!.Objects[slot, player.Owner].As<T>();
    }

    /// <summary>The objects on all lines of a command and on the lines of mere objects that follow them, each once.</summary>
    public static List<T?> GetAllObjectsForCommand<T>(ScenarioPlayer player, string command) where T : EngineObject
    {
        var objects = new List<T?>();
        var lines = player.SourceCode!.Lines;
        for (var i = 0; i < lines.Length; i++)
        {
            if (lines[i] is not { } line || !line.Contains(command + " ", StringComparison.Ordinal) || !line.Contains("object", StringComparison.Ordinal)) continue;
            Add(line);
            for (var next = i + 1; next < lines.Length && lines[next]?.Trim().StartsWith(TextWithFields.MetaStart + "&object", StringComparison.Ordinal) == true; next++)
                Add(lines[next]!);
        }

        return objects;

        void Add(string line)
        {
            var o = GetObjectFromLine<T>(player, line);
            if (!objects.Contains(o)) objects.Add(o);
        }
    }

    public static bool IsScenarioComment(this string? text) => text?.TrimStart() is [var first, ..] && CommentMarks.Contains(first);

    /// <summary>The object itself, or what it stands on, or a component there: whichever is of the kind that is wanted.</summary>
    internal static T? As<T>(this EngineObject? o) where T : EngineObject
    {
        if (o.Live() is T fits) return fits;
        return o.ToSceneObject() is { } owner ? owner as T ?? owner.Get<T>() : null;
    }

    internal static SceneObject? ToSceneObject(this EngineObject? o) => o.Live() switch
    {
        SceneObject owner => owner,
        Component component => component.Owner,
        _ => null,
    };
}
