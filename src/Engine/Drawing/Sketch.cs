using SkiaSharp;

namespace Pexil.Engine;

/// <summary>Flat shapes and single lines of text over the finished picture, y downwards from its upper left: for developers' panels.</summary>
public static class Sketch
{
    private static readonly SKPaint Paint = new() { IsAntialias = true, StrokeCap = SKStrokeCap.Round, StrokeJoin = SKStrokeJoin.Round };

    /// <summary>Lets something draw with so many pixels for a unit. To be called at the end of a frame.</summary>
    public static void Draw(float scale, Action draw)
    {
        var canvas = Immediate.Canvas;
        var saved = canvas.Save();
        try
        {
            canvas.Scale(scale);
            draw();
        }
        finally
        {
            canvas.RestoreToCount(saved);
        }
    }

    /// <summary>Until <see cref="Close"/> everything is measured from the area's corner, and what lies outside is not seen.</summary>
    public static void Open(Rect area, Vector2 scroll)
    {
        Immediate.Canvas.Save();
        Immediate.Canvas.ClipRect(To(area));
        Immediate.Canvas.Translate(area.X - scroll.X, area.Y - scroll.Y);
    }

    public static void Close() => Immediate.Canvas.Restore();

    /// <summary>A whole texture, stretched and multiplied with a colour.</summary>
    public static void Fill(Rect area, Texture texture, Color tint)
    {
        if (texture.Image(1, alone: true) is not { } pixels) return;
        using var filter = SKColorFilter.CreateBlendMode(To(tint), SKBlendMode.Modulate);
        (Paint.Style, Paint.Color, Paint.ColorFilter) = (SKPaintStyle.Fill, SKColors.White, filter);
        Immediate.Canvas.DrawImage(pixels.Image, pixels.Area, To(area), Brush.Sampling(texture.Filter), Paint);
        Paint.ColorFilter = null;
    }

    public static void Text(Vector2 corner, string text, float size, Color color)
    {
        var canvas = Immediate.Canvas;
        canvas.Save();
        canvas.Translate(corner.X, corner.Y);
        canvas.Scale(size / Typeface.Grid);
        canvas.Translate(0, (Typeface.LineHeight - Typeface.Grid) / 2);
        Paint.Color = To(color);
        foreach (var character in text.EnumerateRunes())
        {
            var glyph = Typeface.Find(character);
            glyph.Draw(canvas, Paint, Typeface.Thin);
            canvas.Translate(glyph.Advance, 0);
        }

        canvas.Restore();
    }

    public static Vector2 Measure(string text, float size)
    {
        var width = 0f;
        foreach (var character in text.EnumerateRunes()) width += Typeface.Find(character).Advance;
        return new Vector2(width, Typeface.LineHeight) * size / Typeface.Grid;
    }

    private static SKRect To(Rect r) => new(r.XMin, r.YMin, r.XMax, r.YMax);

    private static SKColor To(Color32 c) => new(c.R, c.G, c.B, c.A);
}
