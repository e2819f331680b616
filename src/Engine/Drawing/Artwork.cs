using SkiaSharp;

namespace Pexil.Engine;

/// <summary>
/// A vector drawing. It is rasterised once at the size that it has on the screen, and that image is cached and shared by all who show it, until
/// nobody has shown it for a while.
/// </summary>
public sealed class Artwork : Texture
{
    internal const float LargestSide = 4096;

    private readonly Action<SKCanvas> draw;
    private readonly List<DrawnImage> images = [];

    /// <summary>What <paramref name="draw"/> draws within an area, y downwards.</summary>
    public Artwork(SKRect area, Action<SKCanvas> draw) => (Area, this.draw) = (area, draw);

    /// <summary>How many pixels an image may have along its longer side: fewer while something in a <see cref="Crop"/> is drawn.</summary>
    internal static float MostPixels { get; set; } = LargestSide;

    public SKRect Area { get; }
    public override int Width => (int)MathF.Ceiling(Area.Width);
    public override int Height => (int)MathF.Ceiling(Area.Height);

    internal override Pixels? Image(float scale, bool alone = false)
    {
        if (IsDestroyed || Area.Width <= 0 || Area.Height <= 0 || !(scale > 0)) return null;
        scale = Limit(scale);

        DrawnImage? best = null;
        var grows = false;
        foreach (var image in images)
        {
            if (image.IsFreed || image.IsAlone != alone) continue;
            if (image.Scale * 1.1f >= scale && (best is null || image.Scale < best.Scale)) best = image;
            grows |= image.Scale < scale && image.LastUse >= Clock.FrameNumber - 1;
        }

        if (best is null || best.Scale > scale * 2.2f && best.Scale * Area.Height > 64)
        {
            // An artwork that grows on the screen is drawn larger than it is now, or it would be drawn anew in every frame.
            if (grows) scale = Limit(scale * 1.4f);
            if (DrawnAhead.Postpones(this, scale, alone)) return null;
            best = Cache(Rasterise(scale, alone), scale, alone);
        }

        best.LastUse = Clock.FrameNumber;
        return new(best.Image, best.X, best.Y, Area.Width * best.Scale, Area.Height * best.Scale) { DrawnImage = best };
    }

    public override Color Sample(Vector2 uv, bool blended = true)
    {
        // One pixel is drawn for the question, not the whole picture.
        using var bitmap = new SKBitmap(new SKImageInfo(1, 1, SKColorType.Rgba8888, SKAlphaType.Premul));
        using (var canvas = new SKCanvas(bitmap))
        {
            canvas.Clear();
            canvas.Translate(0.5f - Area.Left - uv.X * Area.Width, 0.5f - Area.Top - (1 - uv.Y) * Area.Height);
            draw(canvas);
        }

        var c = bitmap.GetPixel(0, 0);
        return new Color32(c.Red, c.Green, c.Blue, c.Alpha);
    }

    internal void DrawOn(SKCanvas canvas) => draw(canvas);

    private float Limit(float scale) => Limit(scale, Area.Width, Area.Height);

    internal static float Limit(float scale, float width, float height) => Math.Min(scale, MostPixels / Math.Max(width, height));

    /// <summary>Draws the image in plain memory, on any thread.</summary>
    internal SKImage Rasterise(float scale, bool alone)
    {
        var border = alone ? 0 : DrawnImage.ClearBorder;
        var width = Math.Max(1, (int)MathF.Ceiling(Area.Width * scale - 0.01f));
        var height = Math.Max(1, (int)MathF.Ceiling(Area.Height * scale - 0.01f));
        // In the processor's own pixel format: without a graphics card that halves the work of drawing it.
        using var surface = SKSurface.Create(new SKImageInfo(width + 2 * border, height + 2 * border, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        canvas.Translate(border, border);
        canvas.ClipRect(SKRect.Create(width, height));
        canvas.Scale(scale);
        canvas.Translate(-Area.Left, -Area.Top);
        draw(canvas);
        return surface.Snapshot();
    }

    internal DrawnImage Cache(SKImage image, float scale, bool alone)
    {
        // Forget the images that DrawnImages has freed.
        images.RemoveAll(static i => i.IsFreed);
        if (Screen.Graphics is { } graphics)
        {
            using var plain = image;
            image = plain.ToTextureImage(graphics, false);
        }

        var drawnImage = new DrawnImage(image, scale, alone ? 0 : DrawnImage.ClearBorder);
        images.Add(drawnImage);
        DrawnImages.Add(drawnImage);
        return drawnImage;
    }

    protected internal override void MarkDestroyed()
    {
        base.MarkDestroyed();
        foreach (var image in images) image.Free();
        images.Clear();
    }
}
