using SkiaSharp;

namespace Pexil.Engine;

/// <summary>
/// A drawing without pixels of its own. It is drawn once at the size that it has on the screen, and that image is kept
/// and shared by all who show it, until nobody has shown it for a while.
/// </summary>
public sealed class Artwork : Texture
{
    private const float LargestSide = 4096;

    private readonly Action<SKCanvas> draw;
    private readonly List<Kept> images = [];
    private bool isListed;

    /// <summary>What <paramref name="draw"/> draws within an area, y downwards.</summary>
    public Artwork(SKRect area, Action<SKCanvas> draw) => (Area, this.draw) = (area, draw);

    public SKRect Area { get; }
    public override int Width => (int)MathF.Ceiling(Area.Width);
    public override int Height => (int)MathF.Ceiling(Area.Height);

    internal override Pixels? Image(float scale)
    {
        if (Area.Width <= 0 || Area.Height <= 0 || !(scale > 0)) return null;
        scale = Math.Min(scale, LargestSide / Math.Max(Area.Width, Area.Height));

        Kept? best = null;
        var grows = false;
        foreach (var kept in images)
        {
            if (kept.Scale * 1.1f >= scale && (best is null || kept.Scale < best.Scale)) best = kept;
            grows |= kept.Scale < scale && kept.LastUse >= Clock.FrameNumber - 1;
        }

        if (best is null || best.Scale > scale * 2.2f && best.Scale * Area.Height > 64)
        {
            // What is growing gets some room, or it would be drawn anew in every frame.
            best = new(Make(scale * (grows ? 1.4f : 1)), scale * (grows ? 1.4f : 1));
            if (!isListed) Artworks.Add(this);
            isListed = true;
            images.Add(best);
            Artworks.Bytes += best.Bytes;
        }

        best.LastUse = Clock.FrameNumber;
        return new(best.Image, Area.Width * best.Scale, Area.Height * best.Scale);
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

    private SKImage Make(float scale)
    {
        var width = Math.Max(1, (int)MathF.Ceiling(Area.Width * scale - 0.01f));
        var height = Math.Max(1, (int)MathF.Ceiling(Area.Height * scale - 0.01f));
        using var surface = SKSurface.Create(new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        var canvas = surface.Canvas;
        canvas.Scale(scale);
        canvas.Translate(-Area.Left, -Area.Top);
        draw(canvas);
        var image = surface.Snapshot();
        if (Screen.Graphics is not { } graphics) return image;
        using (image) return image.ToTextureImage(graphics, false);
    }

    /// <summary>Frees the images that nobody has used since a frame.</summary>
    internal void Free(int unusedSince)
    {
        for (var i = images.Count - 1; i >= 0; i--)
        {
            if (images[i].LastUse >= unusedSince) continue;
            Artworks.Bytes -= images[i].Bytes;
            images[i].Image.Dispose();
            images.RemoveAt(i);
        }
    }

    protected internal override void MarkDestroyed()
    {
        base.MarkDestroyed();
        Free(int.MaxValue);
    }

    private sealed class Kept(SKImage image, float scale)
    {
        public SKImage Image => image;
        public float Scale => scale;
        public long Bytes => image.Width * image.Height * 4L;
        public int LastUse { get; set; }
    }
}

/// <summary>Keeps the memory of all drawn images in bounds.</summary>
internal static class Artworks
{
    private const long Budget = 80_000_000;
    private const int LongUnused = 20 * 60;

    private static readonly List<WeakReference<Artwork>> All = [];

    static Artworks()
    {
        Screen.GraphicsLost += FreeAll;
        Statics.OnReset(() =>
        {
            FreeAll();
            All.Clear();
            Bytes = 0;
            Screen.GraphicsLost += FreeAll;
        });
    }

    public static long Bytes { get; set; }

    public static void Add(Artwork artwork) => All.Add(new(artwork));

    /// <summary>Once a second: what was long unused goes, and much sooner when there is too much.</summary>
    public static void Sweep()
    {
        if (Clock.FrameNumber % 60 != 0) return;
        Free(Clock.FrameNumber - LongUnused);
        if (Bytes > Budget) Free(Clock.FrameNumber - 30);
    }

    private static void FreeAll() => Free(int.MaxValue);

    private static void Free(int unusedSince)
    {
        for (var i = All.Count - 1; i >= 0; i--)
        {
            if (All[i].TryGetTarget(out var artwork)) artwork.Free(unusedSince);
            else All.RemoveAt(i);
        }
    }
}
