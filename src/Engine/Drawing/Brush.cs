using SkiaSharp;

namespace Pexil.Engine;

/// <summary>What renderers draw with: a canvas, and how one camera's view lies on it.</summary>
internal readonly struct Brush(SKCanvas canvas, in View view, in SKMatrix canvasMatrix, bool isAtRest = false)
{
    private static readonly SKSamplingOptions Smooth = new(SKFilterMode.Linear);
    public static readonly SKSamplingOptions Sharp = new(SKFilterMode.Nearest);

    private readonly View view = view;
    private readonly SKMatrix canvasMatrix = canvasMatrix;

    public SKCanvas Canvas => canvas;

    /// <summary>The camera has not moved.</summary>
    public bool IsAtRest => isAtRest;

    public static SKSamplingOptions Sampling(TextureFilter filter) => filter == TextureFilter.Point ? Sharp : Smooth;

    /// <summary>
    /// Makes an object's own space the canvas's, y downwards if flipped, and tells how many pixels a unit has there.
    /// </summary>
    public float Enter(in Matrix world, bool flipped = true)
    {
        var m = view.Plane(world);
        if (flipped) (m.SkewX, m.ScaleY) = (-m.SkewX, -m.ScaleY);
        m = canvasMatrix.PreConcat(m);
        canvas.SetMatrix(m);
        return MathF.Sqrt(Math.Max(m.ScaleX * m.ScaleX + m.SkewY * m.SkewY, m.SkewX * m.SkewX + m.ScaleY * m.ScaleY));
    }

    /// <summary>Draws what is seen only within these pixels. Its images are made no larger than that, however large the object is.</summary>
    public void DrawWithin(SKRectI area, Renderer renderer)
    {
        var before = canvas.Save();
        canvas.SetMatrix(canvasMatrix);
        canvas.ClipRect(area);
        Artwork.MostPixels = Math.Max(area.Width, area.Height);
        try
        {
            renderer.Draw(this);
        }
        finally
        {
            Artwork.MostPixels = Artwork.LargestSide;
            canvas.RestoreToCount(before);
        }
    }

    public void Image(in Pixels pixels, SKRect to, TextureFilter filter, SKPaint paint)
    {
        var from = pixels.Area;
        if (pixels.DrawnImage is { IsAlone: false })
        {
            const int border = DrawnImage.ClearBorder;
            to.Inflate(border * to.Width / from.Width, border * to.Height / from.Height);
            from.Inflate(border, border);
            paint.IsAntialias = false;
        }

        canvas.DrawImage(pixels.Image, from, to, Sampling(filter), paint);
        paint.IsAntialias = true;
    }

    /// <summary>
    /// Draws an image that is at rest with its pixels on the canvas's, which is sharp and the least work; false if it doesn't fit so.
    /// </summary>
    public bool SharpImage(in Pixels pixels, SKRect to, SKPaint paint)
    {
        var m = canvas.TotalMatrix;
        if (m.SkewX != 0 || m.SkewY != 0 || MathF.Abs(m.ScaleX * to.Width - pixels.Width) > 0.1f || MathF.Abs(m.ScaleY * to.Height - pixels.Height) > 0.1f) return false;

        canvas.ResetMatrix();
        float left = MathF.Round(m.TransX + m.ScaleX * to.Left), top = MathF.Round(m.TransY + m.ScaleY * to.Top);
        float width = MathF.Ceiling(pixels.Width - 0.01f), height = MathF.Ceiling(pixels.Height - 0.01f);
        paint.IsAntialias = false;
        // Without a graphics card a part of an image takes three times as long as all of it.
        if (pixels.DrawnImage?.Atlas is null) canvas.DrawImage(pixels.Image, left - pixels.X, top - pixels.Y, Sharp, paint);
        else canvas.DrawImage(pixels.Image, SKRect.Create(pixels.X, pixels.Y, width, height), SKRect.Create(left, top, width, height), Sharp, paint);
        paint.IsAntialias = true;
        return true;
    }
}
