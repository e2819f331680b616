using SkiaSharp;

namespace Pexil.Engine;

/// <summary>Draws one renderer's shapes through one camera. Nothing here allocates when nothing has changed.</summary>
internal readonly struct Brush(SKCanvas canvas, in View view, in SKMatrix ground)
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);

    private readonly View view = view;
    private readonly SKMatrix ground = ground;

    public SKCanvas Canvas => canvas;

    /// <summary>Makes an object's own space, y downwards, the canvas's, and tells how many pixels a unit has there.</summary>
    public float Enter(in Matrix world)
    {
        var m = view.Plane(world);
        m.SkewX = -m.SkewX;
        m.ScaleY = -m.ScaleY;
        var whole = ground.PreConcat(m);
        canvas.SetMatrix(whole);
        return MathF.Sqrt(Math.Max(
            whole.ScaleX * whole.ScaleX + whole.SkewY * whole.SkewY,
            whole.SkewX * whole.SkewX + whole.ScaleY * whole.ScaleY));
    }

    public void Image(SKImage image, SKRect to, SKPaint paint) =>
        canvas.DrawImage(image, new SKRect(0, 0, image.Width, image.Height), to, Smooth, paint);
}

/// <summary>A paint that keeps what was made for the last colour.</summary>
internal sealed class Tint
{
    private readonly SKPaint paint = new() { IsAntialias = true, Color = SKColors.White };
    private readonly SKPaint flat = new() { IsAntialias = true };
    private Color color = Color.White;

    public SKPaint Paint(Color wanted)
    {
        if (wanted == color) return paint;
        color = wanted;
        paint.ColorFilter?.Dispose();
        Color32 c = wanted;
        var isPlain = c is { R: 255, G: 255, B: 255 };
        paint.ColorFilter = isPlain ? null : SKColorFilter.CreateBlendMode(new(c.R, c.G, c.B, c.A), SKBlendMode.Modulate);
        paint.Color = isPlain ? new(255, 255, 255, c.A) : SKColors.White;
        return paint;
    }

    /// <summary>For shapes without a texture.</summary>
    public SKPaint Flat(Color wanted)
    {
        Color32 c = wanted;
        var plain = new SKColor(c.R, c.G, c.B, c.A);
        if (flat.Color != plain) flat.Color = plain;
        return flat;
    }
}
