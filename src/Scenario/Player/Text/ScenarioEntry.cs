namespace Pexil.Scenarios;

/// <summary>One line of a script with the lines below it.</summary>
public sealed class ScenarioEntry
{
    public string ValueData = "";
    public EngineObject? ObjectData;

    /// <summary>Where the object was looked for when the line was read.</summary>
    internal string? ObjectPath;

    /// <summary>Counted from 0, empty lines included.</summary>
    public int? Line = 0;

    public bool ShowSubentries;
    public List<ScenarioEntry> Subentries = [];

    public ScenarioEntry() { }

    public ScenarioEntry(string valueData) => ValueData = valueData;

    public ScenarioEntry(EngineObject? objectData) => ObjectData = objectData;

    public ScenarioEntry(ScenarioEntry other)
    {
        (ValueData, ObjectData, Line) = (other.ValueData, other.ObjectData, other.Line);
        Subentries = [.. (other.Subentries ?? []).Select(e => new ScenarioEntry(e))];
    }

    public int SubentriesCount => Subentries?.Count ?? 0;

    public void Add(string text) => (Subentries ??= []).Add(new(text));

    public void Add(EngineObject? obj) => (Subentries ??= []).Add(new(obj));

    public void Duplicate(int i) => Subentries.Insert(i + 1, new(Subentries[i]));

    public void Remove(int i) => Subentries.RemoveAt(i);

    public void MoveUp(int index)
    {
        if (index >= 1) (Subentries[index - 1], Subentries[index]) = (Subentries[index], Subentries[index - 1]);
    }

    public void MoveDown(int index)
    {
        if (index <= SubentriesCount - 2) MoveUp(index + 1);
    }

    /// <summary>A table for a spreadsheet: each line's object in three columns, then its text.</summary>
    public string ToText(bool ignoreLevel0 = false) => string.Join(Environment.NewLine, Rows(ignoreLevel0 ? -1 : 0));

    private IEnumerable<string> Rows(int depth)
    {
        if (depth >= 0) yield return string.Join('\t', ObjectColumns().Append(new string('\t', depth) + Escape(ValueData)));
        foreach (var row in (Subentries ?? []).SelectMany(e => e.Rows(depth + 1))) yield return row;
    }

    private string[] ObjectColumns() => ObjectData switch
    {
        null => ["", "", ""],
        SceneObject o => [Escape($"{nameof(SceneObject)}#{o.GetHashCode()}"), Escape(o.Path[..^o.Name.Length]), Escape(o.Name)],
        var asset => [Escape(asset.GetType().Name), "", Escape(asset.Name)],
    };

    private static string Escape(string text) => text.AsSpan().ContainsAny('"', '\r', '\n') ? $"\"{text.Replace("\"", "\"\"")}\"" : text;
}

/// <summary>Holds a script as a tree that was put together by hand; a player on the same object runs it instead of its text.</summary>
public sealed class Scenario : Component
{
    public ScenarioEntry RootEntry = new();
    public bool CompactView, CdvancedView, Multiline;
}
