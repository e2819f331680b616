namespace Pexil.Scenarios;

/// <summary>How a text editor would show a script. The game has none: these records only keep what one needs.</summary>
public struct DisplayElement
{
    public object? Style;
    public string Text;
    public Rect Rect;
    public object? State;

    /// <summary>The height of the whole line.</summary>
    public int YMinL, YMaxL;

    public readonly Rect RectL => new(Rect.X, YMinL, Rect.Width, YMaxL - YMinL);
    public readonly bool IsMeta => TextWithFields.IsMeta(Text);
    public override readonly string ToString() => Text;
}

public sealed class DisplayLine
{
    public List<DisplayElement> Elements = [];
    public Rect Rect;
    public object? ZeroStyle, ZeroState;
    public bool CanFold;
    public int FoldLevel, FoldCount, IL, IE, Indentation;
    public bool IsAllWhitespace;

    public bool IsFolded => (int)Rect.Height < 1;
    public string IndentationText => string.Concat(Elements.Take(Indentation));
    public bool IsComment => Elements.Select(e => e.Text).FirstOrDefault(t => t is not (null or "" or "\t")).IsScenarioComment();
}

public sealed class SerializerState
{
    public DisplayLine? DLine;
    public string? Line;
    public object? BaseStyle;
    public Dictionary<object, object?> Styles = [];
    public object? State;
    public int IL0, IE0, IL1, IE1;
    public List<string> Lines = [];
    public List<DisplayLine> DLines = [];
    public bool ForClipboard;
    public string? Newline, Result;
}
