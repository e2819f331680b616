using System.Globalization;

namespace Pexil.Scenarios;

public interface ITextWithFieldsAsset
{
    float DisplayedLinesCount { get; set; }
    string?[] Lines { get; set; }
    int CaretL { get; set; }
    int CaretE { get; set; }
    SerializableObjectArray? Objects { get; set; }
    TextWithFields.CurveContainer[] Curves { get; set; }
    Color[] Colors { get; set; }
    bool[] Toggles { get; set; }
    float[] Percentages { get; set; }
}

/// <summary>
/// Reads and writes a script's text. A line may hold fields: a start mark, a tag, data and an end mark; "&amp;object=2" stands
/// for the third of the script's objects.
/// </summary>
public sealed class TextWithFields : ITextWithFieldsAsset
{
    public const string TagFold = "#fold=";
    public const string TagObject = "&object=";
    public const string TagCurve = "&curve=";
    public const string TagColor = "&color=";
    public const string TagToggle = "&toggle=";
    public const string TagPercentage = "&percentage=";
    public const char MetaStart = '\u0003';
    public const char MetaEnd = '\u0002';

    public TextWithFieldsAsset? textWithFieldsInstance;

    public sealed class CurveContainer(Curve? curve = null)
    {
        public CurveContainer() : this(null) { }

        public Curve ccurve = curve ?? new([]);
    }

    public float DisplayedLinesCount { get => Asset?.DisplayedLinesCount ?? 0; set => Asset?.DisplayedLinesCount = value; }
    public string?[] Lines { get => Asset?.Lines ?? [null]; set => Asset?.Lines = value; }
    public int CaretL { get => Asset?.CaretL ?? 0; set => Asset?.CaretL = value; }
    public int CaretE { get => Asset?.CaretE ?? 0; set => Asset?.CaretE = value; }
    public SerializableObjectArray? Objects { get => Asset?.Objects; set => Asset?.Objects = value!; }
    public CurveContainer[] Curves { get => Asset?.Curves ?? []; set => Asset?.Curves = value; }
    public Color[] Colors { get => Asset?.Colors ?? []; set => Asset?.Colors = value; }
    public bool[] Toggles { get => Asset?.Toggles ?? []; set => Asset?.Toggles = value; }
    public float[] Percentages { get => Asset?.Percentages ?? []; set => Asset?.Percentages = value; }

    public List<string?> Code { get => [.. Asset?.Lines ?? []]; set => Lines = [.. value]; }

    private TextWithFieldsAsset? Asset => textWithFieldsInstance.Live();

    public static bool IsMeta(string text) => text is [MetaStart, .., MetaEnd];

    public static string MakeMeta(string text) => $"{MetaStart}{text}{MetaEnd}";

    public static bool IsTag(string text, string tag) => IsMeta(text) && text.AsSpan(1).StartsWith(tag, StringComparison.Ordinal);

    /// <summary>Gives a field's tag and leaves its data; null, if it has no tag.</summary>
    public static string? TagAndData(ref string s)
    {
        if (GetMetaData(s) is not { } data) return null;
        var tag = s[1..(s.IndexOf('=', 1) + 1)];
        s = data;
        return tag;
    }

    public static string? GetMetaData(string s) => s.IndexOf('=', Math.Min(1, s.Length)) is > 0 and var at ? s[(at + 1)..^1] : null;

    /// <summary>The line's characters one by one, and each field whole.</summary>
    public static IEnumerable<string> ParseElements(string? line)
    {
        if (string.IsNullOrEmpty(line)) yield break;
        // A letter and the accents on it are one character.
        int[] starts = [.. StringInfo.ParseCombiningCharacters(line), line.Length];
        for (int i = 0, end; i < starts.Length - 1; i = end)
        {
            end = line[starts[i]] == MetaStart ? EndOfField(line, starts, i) : i + 1;
            yield return line[starts[i]..starts[end]];
        }
    }

    // A field ends with the last end mark before another one starts; without any, its start mark stands alone.
    private static int EndOfField(string line, int[] starts, int start)
    {
        var end = start + 1;
        for (var i = end; i < starts.Length - 1 && line[starts[i]] != MetaStart; i++)
            if (line[starts[i]] == MetaEnd) end = i + 1;
        return end;
    }
}
