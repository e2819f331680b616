namespace Pexil.Imaging;

/// <summary>Blurs by a radius that is the standard deviation, in pixels.</summary>
public static class PixmapConvolution
{
    public static void Blur<T>(this Pixmap<T> pixmap, Accumulator<T> accumulator, float radius, int passes = 3) =>
        pixmap.Blur(accumulator, new Vector2(radius), passes);

    /// <summary>The image may get another array: don't go on using the old one.</summary>
    public static void Blur<T>(this Pixmap<T> pixmap, Accumulator<T> accumulator, Vector2 radius, int passes = 3)
    {
        if (passes <= 0) return;
        var blurred = BoxGaussianBlur.Process(accumulator, pixmap.Pixels, GC.AllocateUninitializedArray<T>(pixmap.Count), pixmap.Width, pixmap.Height, radius.X, radius.Y, passes);
        pixmap.Initialize(blurred, pixmap.Size);
    }

    public static Pixmap<T> Blurred<T>(this Pixmap<T> pixmap, Accumulator<T> accumulator, float radius, int passes = 3) =>
        pixmap.Blurred(accumulator, new Vector2(radius), passes);

    public static Pixmap<T> Blurred<T>(this Pixmap<T> pixmap, Accumulator<T> accumulator, Vector2 radius, int passes = 3)
    {
        var copy = pixmap.Copy();
        copy.Blur(accumulator, radius, passes);
        return copy;
    }
}
