using SkiaSharp;

namespace Pexil.Engine;

/// <summary>An artwork's pixels at one size: an image of their own, or a place in an atlas.</summary>
internal sealed class DrawnImage(SKImage image, float scale, int border)
{
    /// <summary>So many clear pixels on each side make edges smooth wherever an image lies, also where only a part of it is drawn.</summary>
    public const int ClearBorder = 1;

    private readonly Dictionary<Color32, DrawnImage> tinted = [];

    public SKImage Image { get; private set; } = image;
    public float Scale => scale;
    public int Width { get; } = image.Width - 2 * border;
    public int Height { get; } = image.Height - 2 * border;
    public int X { get; private set; } = border;
    public int Y { get; private set; } = border;
    public ImageAtlas? Atlas { get; private set; }
    public int LastUse { get; set; }
    public bool IsFreed { get; private set; }

    /// <summary>
    /// Has no border, and never moves into an atlas: for shaders that repeat its edges or read beyond them, and for a <see cref="FittedImage"/>.
    /// </summary>
    public bool IsAlone => Border == 0;

    private int Border { get; } = border;

    /// <summary>Made from another image, which is much less work than to draw one.</summary>
    public bool IsCopy { get; init; }

    public long Bytes => Width * Height * 4L;

    /// <summary>Where its pixels lie on the image.</summary>
    public SKRect Area => SKRect.Create(X, Y, Width, Height);

    /// <summary>The image as a paint colours it, which is done only once as long as somebody shows it so.</summary>
    public SKImage Tinted(Color32 tint, SKPaint paint)
    {
        if (!tinted.TryGetValue(tint, out var copy) || copy.IsFreed)
        {
            using var surface = SKSurface.Create(new SKImageInfo(Image.Width, Image.Height, SKImageInfo.PlatformColorType, SKAlphaType.Premul));
            surface.Canvas.DrawImage(Image, 0, 0, Brush.Sharp, paint);
            tinted[tint] = copy = new(surface.Snapshot(), scale, Border) { IsCopy = true };
            DrawnImages.Add(copy);
        }

        copy.LastUse = Clock.FrameNumber;
        return copy.Image;
    }

    public void MoveTo(ImageAtlas atlas, int x, int y)
    {
        Release();
        (Atlas, Image, X, Y) = (atlas, atlas.Image, x, y);
        atlas.Users++;
    }

    public void Free()
    {
        if (IsFreed) return;
        IsFreed = true;
        Release();
    }

    private void Release()
    {
        if (Atlas is null) Image.Dispose();
        else if (--Atlas.Users == 0) Atlas.Image.Dispose();
    }
}

/// <summary>A texture atlas: the images in it are drawn in one batch.</summary>
internal sealed class ImageAtlas(SKImage image)
{
    public SKImage Image => image;
    public int Users { get; set; }
}

/// <summary>Keeps the memory of all drawn images in bounds, and packs small ones into atlases.</summary>
internal static class DrawnImages
{
    private const long Budget = 48_000_000;
    private const int LongUnused = 20 * 60;
    private const int AtlasSide = 2048, LargestInAtlas = 512, FewestInAtlas = 8, MostAtlases = 3, Border = DrawnImage.ClearBorder, Gap = 2 * Border;

    private static readonly List<DrawnImage> All = [];
    private static int addedCount;
    private static Scene? scene;
    private static int sceneStartFrame;

    static DrawnImages() => Statics.Begin(() =>
    {
        FreeAll();
        scene = null;
        Screen.GraphicsLost += FreeAll;
    });

    public static void Add(DrawnImage image)
    {
        All.Add(image);
        addedCount++;
    }

    /// <summary>Called in each frame. Now and then it frees images that are long unused, much sooner when all take too much memory.</summary>
    public static void Sweep()
    {
        if (addedCount >= FewestInAtlas && Clock.FrameNumber % 10 == 0 && Screen.Graphics is { } graphics)
        {
            addedCount = 0;
            PackAtlases(graphics);
        }

        if (scene != Scenes.Active) (scene, sceneStartFrame) = (Scenes.Active, Clock.FrameNumber);
        // What only the last scene showed goes as soon as the new one has settled.
        var hasSettled = Clock.FrameNumber - sceneStartFrame == 100;
        if (!hasSettled && Clock.FrameNumber % 60 != 0) return;
        Free(Clock.FrameNumber - (hasSettled ? 60 : LongUnused));
        var bytes = 0L;
        foreach (var image in All) bytes += image.IsCopy ? 0 : image.Bytes;
        if (bytes > Budget) Free(Clock.FrameNumber - 30);
        if (!hasSettled) return;
        Screen.Graphics?.PurgeUnlockedResources(false);
        Memory.GiveBack();
    }

    private static void FreeAll() => Free(int.MaxValue);

    private static void Free(int unusedSince)
    {
        // Copies go sooner: if they are shown again, it is little work to make them anew.
        var copiesUnusedSince = Math.Max(unusedSince, Clock.FrameNumber - 60);
        for (var i = All.Count - 1; i >= 0; i--)
        {
            if (All[i].LastUse < (All[i].IsCopy ? copiesUnusedSince : unusedSince)) All[i].Free();
            if (All[i].IsFreed) All.RemoveAt(i);
        }
    }

    /// <summary>
    /// Packs the small images in use into atlases, tallest first, row by row. Many atlases with gaps become few full ones: that is less memory, and
    /// fewer changes of texture.
    /// </summary>
    private static void PackAtlases(GRContext graphics)
    {
        var repacks = All.Select(static i => i.Atlas).OfType<ImageAtlas>().Distinct().Count() >= MostAtlases;
        var small = All.FindAll(i => i is { IsAlone: false, IsFreed: false, Width: <= LargestInAtlas, Height: <= LargestInAtlas }
            && (i.Atlas is null ? i.LastUse >= Clock.FrameNumber - 10 : repacks));
        if (small.Count < FewestInAtlas) return;
        small.Sort(static (a, b) => b.Height.CompareTo(a.Height));
        var places = new List<(DrawnImage Image, int X, int Y)>();
        int x = 0, y = 0, rowHeight = 0;
        foreach (var image in small)
        {
            if (x + image.Width > AtlasSide) (x, y, rowHeight) = (0, y + rowHeight + Gap, 0);
            if (y + image.Height > AtlasSide)
            {
                MakeAtlas(graphics, places);
                (x, y, rowHeight) = (0, 0, 0);
            }

            places.Add((image, x, y));
            x += image.Width + Gap;
            rowHeight = Math.Max(rowHeight, image.Height);
        }

        MakeAtlas(graphics, places);
        graphics.PurgeUnlockedResources(false);
    }

    private static void MakeAtlas(GRContext graphics, List<(DrawnImage Image, int X, int Y)> places)
    {
        var width = places.Max(p => p.X + p.Image.Width + Gap);
        var height = places.Max(p => p.Y + p.Image.Height + Gap);
        using var surface = SKSurface.Create(graphics, true, new SKImageInfo(width, height, SKColorType.Rgba8888, SKAlphaType.Premul));
        if (surface is null) return;
        surface.Canvas.Clear();
        foreach (var (image, x, y) in places)
            surface.Canvas.DrawImage(image.Image, image.Area, SKRect.Create(x + Border, y + Border, image.Width, image.Height), Brush.Sharp);
        var atlas = new ImageAtlas(surface.Snapshot());
        foreach (var (image, x, y) in places) image.MoveTo(atlas, x + Border, y + Border);
        places.Clear();
    }
}
