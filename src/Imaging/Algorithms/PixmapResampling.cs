namespace Pexil.Imaging;

/// <summary>Smooth changes of size. An axis that keeps its length is still smoothed, unless both do.</summary>
public static class PixmapResampling
{
    /// <summary>For the pixel types that have an accumulator. Colours are summed up row by row; those of bytes are cut off, not rounded.</summary>
    public static Pixmap<T> Resampled<T>(this Pixmap<T> pixmap, int newWidth, int newHeight, bool keepAspect = false) =>
        Resampled(pixmap, RowResampler.Takes<T>() ? null : Accumulators.Create<T>(), newWidth, newHeight, keepAspect);

    public static void Resample<T>(this Pixmap<T> pixmap, int newWidth, int newHeight, bool keepAspect = false)
    {
        if (!pixmap.IsAspectSizeSame(ref newWidth, ref newHeight, keepAspect)) pixmap.TakeOver(pixmap.Resampled(newWidth, newHeight));
    }

    public static Pixmap<T> Resampled<T>(this Pixmap<T> pixmap, Accumulator<T>? accumulator, int newWidth, int newHeight, bool keepAspect = false)
    {
        if (pixmap.IsAspectSizeSame(ref newWidth, ref newHeight, keepAspect)) return pixmap.Copy();
        using MagicKernel columns = new(pixmap.Width, newWidth), rows = new(pixmap.Height, newHeight);
        var resampled = new Pixmap<T>(newWidth, newHeight);
        if (accumulator is null) RowResampler.Run(pixmap, resampled, columns, rows);
        else accumulator.Run(new WindowResampler<T>(pixmap, resampled, columns, rows));
        return resampled;
    }

    public static void Resample<T>(this Pixmap<T> pixmap, Accumulator<T> accumulator, int newWidth, int newHeight, bool keepAspect = false)
    {
        if (!pixmap.IsAspectSizeSame(ref newWidth, ref newHeight, keepAspect)) pixmap.TakeOver(pixmap.Resampled(accumulator, newWidth, newHeight));
    }
}
