namespace Pexil.Foundation;

/// <summary>Finds the nearest colour of a palette, and the nearest that a 16-bit texture can hold.</summary>
public class ColorPalette(Color[] palette)
{
    private const float Color4Factor = 15, Color5Factor = 31, Color6Factor = 63;

    // Farther than any two colours within 0 to 1.
    private const float BestDistance = 5;

    public Color FindRgb(Color color) => Nearest(palette, color, BestDistance, (a, b) => SquaredDistance(a, b, blueWeight: 1));

    /// <summary>Counts blue twice, and does not compare alpha, whatever its name says.</summary>
    public Color FindRgba(Color color) => Nearest(palette, color, BestDistance, (a, b) => SquaredDistance(a, b, blueWeight: 2));

    public static Color Rgb565(Color c) => new(Level(c.R, Color5Factor), Level(c.G, Color6Factor), Level(c.B, Color5Factor));

    public static Color Rgba4444(Color c) =>
        new(Level(c.R, Color4Factor), Level(c.G, Color4Factor), Level(c.B, Color4Factor), Level(c.A, Color4Factor));

    /// <summary>The first of the nearest entries, or the colour itself if none is nearer than <paramref name="best"/>.</summary>
    internal static T Nearest<T>(T[] palette, T color, float best, Func<T, T, float> distance)
    {
        var nearest = color;
        foreach (var entry in palette)
        {
            var d = distance(color, entry);
            if (d < best) (nearest, best) = (entry, d);
        }

        return nearest;
    }

    private static float SquaredDistance(Color a, Color b, int blueWeight)
    {
        float r = a.R - b.R, g = a.G - b.G, blue = a.B - b.B;
        return r * r + g * g + blueWeight * (blue * blue);
    }

    private static float Level(float channel, float factor) => (int)(channel * factor + 0.5f) / factor;
}
