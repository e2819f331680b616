namespace Pexil.Foundation;

/// <summary>A <see cref="ColorPalette"/> for colours of bytes.</summary>
public class Color32Palette(Color32[] palette)
{
    private const float Color4Factor = 15 / 255f, Color5Factor = 31 / 255f, Color6Factor = 63 / 255f;
    private const int BestDistance = 4 * 255 * 255 + 1;

    public Color32 FindRgb(Color32 color) => ColorPalette.Nearest(palette, color, BestDistance, (a, b) => SquaredDistance(a, b, blueWeight: 1));

    /// <summary>Counts blue twice, and does not compare alpha, whatever its name says.</summary>
    public Color32 FindRgba(Color32 color) => ColorPalette.Nearest(palette, color, BestDistance, (a, b) => SquaredDistance(a, b, blueWeight: 2));

    public static Color32 Rgb565(Color32 c) => new(Level(c.R, Color5Factor), Level(c.G, Color6Factor), Level(c.B, Color5Factor));

    public static Color32 Rgba4444(Color32 c) =>
        new(Level(c.R, Color4Factor), Level(c.G, Color4Factor), Level(c.B, Color4Factor), Level(c.A, Color4Factor));

    private static float SquaredDistance(Color32 a, Color32 b, int blueWeight)
    {
        int r = a.R - b.R, g = a.G - b.G, blue = a.B - b.B;
        return r * r + g * g + blueWeight * blue * blue;
    }

    private static byte Level(byte channel, float factor) => (byte)((int)(channel * factor + 0.5f) / factor + 0.5f);
}
