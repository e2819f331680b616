using System.Text;

namespace Pexil.Engine;

public enum TextAlign { Left, Center, Right }

public enum TextVertical { Top, Middle, Bottom }

/// <summary>One character in its place: left end and baseline, y downwards from the top of the text.</summary>
internal readonly record struct PlacedGlyph(Glyph Glyph, float X, float Y, float Size, TextStyle Style)
{
    public float Width => Glyph.Advance * Size / Typeface.Grid;
}

/// <summary>A text broken into lines at one font size.</summary>
internal sealed class TextLayout
{
    private readonly List<Line> lines = [];

    public TextLayout(List<StyledRune> runes, float size, float width, float lineSpacing, float letterSpacing)
    {
        (Size, LineSpacing) = (size, lineSpacing);
        Break(runes, width, letterSpacing);
        foreach (var line in lines)
        {
            Width = Math.Max(Width, line.Width);
            Height += line.Height;
        }

        Height += Math.Max(0, lines.Count - 1) * lineSpacing * size / 100;
    }

    public List<PlacedGlyph> Glyphs { get; } = [];
    public float Size { get; }
    public float Width { get; private set; }
    public float Height { get; }
    public int LineCount => lines.Count;

    /// <summary>A single word was wider than the room.</summary>
    public bool BreaksWords { get; private set; }

    private float LineSpacing { get; }

    /// <summary>Moves the glyphs to their places within a width.</summary>
    public void Align(float width, TextAlign align, bool rightToLeft)
    {
        var top = 0f;
        foreach (var line in lines)
        {
            var left = align switch { TextAlign.Left => 0, TextAlign.Center => (width - line.Width) / 2, _ => width - line.Width };
            var baseline = top + line.Height * (Typeface.Baseline + (Typeface.LineHeight - Typeface.Grid)) / Typeface.LineHeight;
            for (var i = line.First; i < line.Last; i++)
            {
                var g = Glyphs[i];
                var x = rightToLeft ? line.Width - g.X - g.Width : g.X;
                Glyphs[i] = g with { X = left + x, Y = baseline };
            }

            top += line.Height + LineSpacing * Size / 100;
        }
    }

    private void Break(List<StyledRune> runes, float width, float letterSpacing)
    {
        var x = 0f;
        var first = 0;
        // Where the line can end, and how wide it is without the spaces there.
        int lastBreak = -1, afterBreak = -1;
        float widthAtBreak = 0, inkEnd = 0;
        for (var i = 0; i < runes.Count; i++)
        {
            var (rune, style) = runes[i];
            if (rune.Value == '\n')
            {
                EndLine(Glyphs.Count, inkEnd);
                continue;
            }

            var size = style.Size == 0 ? Size : style.IsRelative ? Size * style.Size / 100 : style.Size;
            var glyph = Typeface.Find(rune);
            var isSpace = Rune.IsWhiteSpace(rune) && rune.Value != 0xA0;
            if (IsIdeograph(rune) && Glyphs.Count > first && !IsClosing(rune)) (lastBreak, afterBreak, widthAtBreak) = (Glyphs.Count, Glyphs.Count, inkEnd);
            if (isSpace && inkEnd > 0) (lastBreak, afterBreak, widthAtBreak) = (Glyphs.Count, Glyphs.Count + 1, inkEnd);
            var advance = glyph.Advance * size / Typeface.Grid;
            if (!isSpace && x + advance > width + 0.01f && Glyphs.Count > first)
            {
                if (lastBreak <= first)
                {
                    BreaksWords = true;
                    (lastBreak, afterBreak, widthAtBreak) = (Glyphs.Count, Glyphs.Count, inkEnd);
                }

                WrapAt(lastBreak, afterBreak, widthAtBreak);
            }

            Glyphs.Add(new(glyph, x, 0, size, style));
            x += advance;
            if (!isSpace) inkEnd = x;
            x += letterSpacing * size / 100;
        }

        EndLine(Glyphs.Count, inkEnd);

        void EndLine(int last, float lineWidth)
        {
            lines.Add(new(first, last, lineWidth, HeightOf(first, last)));
            first = last;
            (x, inkEnd, lastBreak, afterBreak) = (0, 0, -1, -1);
        }

        void WrapAt(int end, int next, float lineWidth)
        {
            var movedCount = Glyphs.Count - next;
            EndLine(end, lineWidth);
            // The spaces at the break stay in the line that they end; what follows them moves down.
            first = Math.Min(next, Glyphs.Count);
            if (movedCount <= 0) return;
            var shift = Glyphs[next].X;
            for (var i = next; i < Glyphs.Count; i++) Glyphs[i] = Glyphs[i] with { X = Glyphs[i].X - shift };
            var lastGlyph = Glyphs[^1];
            inkEnd = lastGlyph.X + lastGlyph.Width;
            x = inkEnd + letterSpacing * lastGlyph.Size / 100;
        }
    }

    private float HeightOf(int from, int to)
    {
        var largest = from == to ? Size : 0;
        for (var i = from; i < to; i++) largest = Math.Max(largest, Glyphs[i].Size);
        return largest * Typeface.LineHeight / Typeface.Grid;
    }

    /// <summary>Scripts without spaces break between any two characters.</summary>
    private static bool IsIdeograph(Rune r) => r.Value is >= 0x2E80 and < 0xA000 or >= 0xF900 and < 0xFB00 or >= 0xFF00 and < 0xFFF0 or >= 0x20000;

    private static bool IsClosing(Rune r) => "。，、！？：；）」』》…．".Contains(r.ToString(), StringComparison.Ordinal);

    private readonly record struct Line(int First, int Last, float Width, float Height);
}
