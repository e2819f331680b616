using System.Text;
using Newtonsoft.Json.Linq;
using SkiaSharp;

namespace Pexil.Engine;

/// <summary>
/// The game's own letters: strokes with round ends on a grid of 1000 units a font size, where capitals stand from 0 down
/// to the baseline at 700. What it lacks comes from the system's fonts.
/// </summary>
public static class Typeface
{
    public const float Grid = 1000, Baseline = 700, LineHeight = 1200;

    /// <summary>Widths of the strokes: in texts, in bold ones, in big letters, of the outline below those, and of the white edge below that.</summary>
    public const float Thin = 80, Bold = 115, Big = 120, BigOutline = 164, BigEdge = 216;

    /// <summary>Between two letters of a text, shared by both. Big letters stand further apart.</summary>
    internal const float Gap = 125, BigGap = 190;

    private const string File = "pexil";

    // Chinese and Japanese share the characters from this one on, but draw them differently. Unless told a language, the system takes its owner's.
    // Linux doesn't know Chinese as "zh-Hans".
    private const int FirstOfEastAsia = 0x2E80;
    private static readonly string[] Chinese = ["zh-CN"];

    private static readonly Dictionary<int, Glyph> Glyphs = [];
    private static Dictionary<string, (float Advance, string Strokes)>? letters;

    static Typeface() => Statics.Begin(() =>
    {
        Glyphs.Clear();
        letters = null;
    });

    /// <summary>Whether a character is drawn with the game's own strokes.</summary>
    public static bool Has(Rune character) => Letters.ContainsKey(character.ToString());

    internal static Glyph Find(Rune character)
    {
        if (!Glyphs.TryGetValue(character.Value, out var glyph)) Glyphs[character.Value] = glyph = Make(character);
        return glyph;
    }

    private static Dictionary<string, (float Advance, string Strokes)> Letters => letters ??= Read();

    private static Dictionary<string, (float, string)> Read()
    {
        var letterStrokes = new Dictionary<string, (float, string)>(StringComparer.Ordinal);
        if (Assets.File("typeface", File) is not { } file) return letterStrokes;
        foreach (var (letter, entry) in (JObject)SceneFiles.Parse(file)["letters"]!)
        {
            if (entry is not JArray { Count: 2 }) throw new ContentException(file, letter, "a letter is [advance, strokes]");
            letterStrokes[letter.Normalize()] = ((float)entry[0]!, (string)entry[1]!);
        }

        return letterStrokes;
    }

    private static Glyph Make(Rune character)
    {
        if (Letters.TryGetValue(character.ToString(), out var ownLetter))
        {
            var strokes = SKPath.ParseSvgPathData(ownLetter.Strokes)
                ?? throw new ContentException("typeface", character.ToString(), $"'{ownLetter.Strokes}' is no path");
            var placed = new SKPath();
            strokes.Transform(SKMatrix.CreateTranslation(Gap / 2, 0), placed);
            return new(ownLetter.Advance + Gap, placed, IsStroke: true);
        }

        if (Rune.IsWhiteSpace(character)) return new(character.Value == 0x3000 ? Grid : 340, new(), IsStroke: true);
        var languages = character.Value >= FirstOfEastAsia ? Chinese : null;
        var face = SKFontManager.Default.MatchCharacter(null, SKFontStyle.Normal, languages, character.Value) ?? SKTypeface.Default;
        using var font = new SKFont(face, Grid * 0.95f);
        var number = font.GetGlyph(character.Value);
        var path = font.GetGlyphPath(number) ?? new SKPath();
        var raised = new SKPath();
        path.Transform(SKMatrix.CreateTranslation(0, Baseline), raised);
        return new(font.GetGlyphWidths([number])[0], raised, IsStroke: false);
    }
}

/// <summary>One character's shape on the typeface's grid, y downwards.</summary>
internal sealed record Glyph(float Advance, SKPath Path, bool IsStroke)
{
    /// <summary>A system font's shape gets this width less: it has its own thickness.</summary>
    private const float Thickness = 60;

    public void Draw(SKCanvas canvas, SKPaint paint, float stroke)
    {
        var width = IsStroke ? stroke : stroke - Thickness;
        paint.Style = IsStroke ? SKPaintStyle.Stroke : width > 0 ? SKPaintStyle.StrokeAndFill : SKPaintStyle.Fill;
        paint.StrokeWidth = Math.Max(width, 0);
        canvas.DrawPath(Path, paint);
    }
}
