namespace Pexil.Imaging;

/// <summary>Reduces colours to those that a texture format can hold, so that areas keep their average colour.</summary>
public static class PixmapQuantization
{
    public static void DitherFloydSteinberg<T>(this Pixmap<T> pixmap, Accumulator<T> accumulator, Func<T, T> paletteConverter) =>
        FloydSteinbergDithering.Process(pixmap, accumulator, paletteConverter);

    public static void DitherFloydSteinberg(this Pixmap<Color> pixmap, Func<Color, Color> paletteConverter) =>
        FloydSteinbergDithering.Process(pixmap, new ColorAccumulator(), paletteConverter);

    public static void DitherFloydSteinberg(this Pixmap<Color32> pixmap, Func<Color32, Color32> paletteConverter) =>
        FloydSteinbergDithering.Process(pixmap, new Color32Accumulator(), paletteConverter);

    /// <summary>Formats that hold every colour leave the image as it is.</summary>
    public static void DitherFloydSteinberg(this Pixmap<Color> pixmap, TextureFormat format)
    {
        if (format is TextureFormat.ARGB4444 or TextureFormat.RGBA4444) pixmap.DitherFloydSteinberg(ColorPalette.Rgba4444);
        else if (format is TextureFormat.RGB565) pixmap.DitherFloydSteinberg(ColorPalette.Rgb565);
    }

    /// <summary>Formats that hold every colour leave the image as it is. Of the levels for RGB565 half are stored one too low: docs/images.md has a converter that keeps them.</summary>
    public static void DitherFloydSteinberg(this Pixmap<Color32> pixmap, TextureFormat format)
    {
        if (format is TextureFormat.ARGB4444 or TextureFormat.RGBA4444) ByteDithering.Process(pixmap, ChannelLevels.Rgba4444);
        else if (format is TextureFormat.RGB565) ByteDithering.Process(pixmap, ChannelLevels.Rgb565);
    }
}
