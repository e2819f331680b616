namespace Pexil.Imaging;

/// <summary>Smooth changes of size. An axis that keeps its length is still smoothed, unless both do.</summary>
public static class PixmapResampling
{
    /// <summary>
    /// For the pixel types that have an accumulator. Colours of bytes are cut off, not rounded: an even area may come out one step darker.
    /// With an accumulator they are rounded.
    /// </summary>
    public static Pixmap<T> Resampled<T>(this Pixmap<T> pixmap, int newWidth, int newHeight, bool keepAspect = false) =>
        Run(pixmap, typeof(T) == typeof(Color) || typeof(T) == typeof(Color32) ? null : Accumulators.Create<T>(), newWidth, newHeight, keepAspect);

    public static void Resample<T>(this Pixmap<T> pixmap, int newWidth, int newHeight, bool keepAspect = false)
    {
        if (!pixmap.IsAspectSizeSame(ref newWidth, ref newHeight, keepAspect)) pixmap.TakeOver(pixmap.Resampled(newWidth, newHeight));
    }

    public static Pixmap<T> Resampled<T>(this Pixmap<T> pixmap, Accumulator<T> accumulator, int newWidth, int newHeight, bool keepAspect = false)
    {
        ArgumentNullException.ThrowIfNull(accumulator);
        return Run(pixmap, accumulator, newWidth, newHeight, keepAspect);
    }

    public static void Resample<T>(this Pixmap<T> pixmap, Accumulator<T> accumulator, int newWidth, int newHeight, bool keepAspect = false)
    {
        if (!pixmap.IsAspectSizeSame(ref newWidth, ref newHeight, keepAspect)) pixmap.TakeOver(pixmap.Resampled(accumulator, newWidth, newHeight));
    }

    /// <summary>Colours come without an accumulator.</summary>
    private static Pixmap<T> Run<T>(Pixmap<T> pixmap, Accumulator<T>? accumulator, int newWidth, int newHeight, bool keepAspect)
    {
        if (pixmap.IsAspectSizeSame(ref newWidth, ref newHeight, keepAspect)) return pixmap.Copy();
        using MagicKernel columns = new(pixmap.Width, newWidth), rows = new(pixmap.Height, newHeight);
        var resampled = new Pixmap<T>(newWidth, newHeight);
        if (accumulator is not null) accumulator.Run(new WindowResampler<T>(pixmap, resampled, columns, rows));
        else if (typeof(T) == typeof(Color)) new LaneResampler<T>(pixmap, resampled, columns, rows, sumsRows: true).Run<float, FloatLanes>();
        else new LaneResampler<T>(pixmap, resampled, columns, rows, sumsRows: true).Run<byte, ByteLanes>();
        return resampled;
    }
}
