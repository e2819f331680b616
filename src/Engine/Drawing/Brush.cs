using SkiaSharp;

namespace Pexil.Engine;

/// <summary>One camera's way to a canvas.</summary>
internal readonly struct Brush(SKCanvas canvas, in View view, in SKMatrix ground)
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    private static readonly SKSamplingOptions Sharp = new(SKFilterMode.Nearest);

    private readonly View view = view;
    private readonly SKMatrix ground = ground;

    public SKCanvas Canvas => canvas;

    public static SKSamplingOptions Sampling(TextureFilter filter) => filter == TextureFilter.Point ? Sharp : Smooth;

    /// <summary>
    /// Makes an object's own space the canvas's, y downwards if flipped, and tells how many pixels a unit has there.
    /// </summary>
    public float Enter(in Matrix world, bool flipped = true)
    {
        var m = view.Plane(world);
        if (flipped) (m.SkewX, m.ScaleY) = (-m.SkewX, -m.ScaleY);
        m = ground.PreConcat(m);
        canvas.SetMatrix(m);
        return MathF.Sqrt(Math.Max(m.ScaleX * m.ScaleX + m.SkewY * m.SkewY, m.SkewX * m.SkewX + m.ScaleY * m.ScaleY));
    }

    public void Image(SKImage image, SKRect to, TextureFilter filter, SKPaint paint) =>
        canvas.DrawImage(image, new SKRect(0, 0, image.Width, image.Height), to, Sampling(filter), paint);
}
