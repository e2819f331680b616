namespace Pexil.Imaging;

/// <summary>How to lengthen and to measure the ways that a kind of pixel holds.</summary>
internal interface IWays<T>
{
    static abstract T Longer(T way, int x, int y);
    static abstract int SquaredLength(T way);
}

internal readonly struct IntWays : IWays<Int2D>
{
    public static Int2D Longer(Int2D way, int x, int y) => new(way.X + x, way.Y + y);
    public static int SquaredLength(Int2D way) => way.SquaredMagnitude;
}

internal readonly struct ShortWays : IWays<Short2D>
{
    public static Short2D Longer(Short2D way, int x, int y) => new(way.X + x, way.Y + y);
    public static int SquaredLength(Short2D way) => way.SquaredMagnitude;
}

/// <summary>Each pixel offers its way to its neighbours, who take it if it is shorter than theirs: once from the top down, once from the bottom up.</summary>
internal static class VectorPropagation
{
    public static void Run<T, TWays>(Pixmap<T> pixmap) where TWays : IWays<T>
    {
        // Seen from its last pixel backwards, the image is the same task once more.
        Pass<T, TWays>(pixmap, 0, 1);
        Pass<T, TWays>(pixmap, pixmap.Count - 1, -1);
    }

    private static void Pass<T, TWays>(Pixmap<T> pixmap, int first, int step) where TWays : IWays<T>
    {
        var (pixels, width, height) = (pixmap.Pixels, pixmap.Width, pixmap.Height);
        if (width < 2)
        {
            var above = pixels[0 + first];
            for (var y = 1; y < height; y++) above = At(0, y) = Nearer(At(0, y), above, 0, -1);
            return;
        }

        for (var y = 0; y < height; y++)
        {
            var last = At(0, y);
            for (var x = 1; x < width; x++)
            {
                var way = At(x, y);
                if (y > 0) way = Nearer(Nearer(way, At(x - 1, y - 1), -1, -1), At(x, y - 1), 0, -1);
                way = Nearer(way, last, -1, 0);
                if (y > 0 && x < width - 1) way = Nearer(way, At(x + 1, y - 1), 1, -1);
                last = At(x, y) = way;
            }

            for (var x = width - 2; x >= 0; x--) last = At(x, y) = Nearer(At(x, y), last, 1, 0);
        }

        ref T At(int x, int y) => ref pixels[first + (y * width + x) * step];

        T Nearer(T way, T neighbor, int dx, int dy)
        {
            var offered = TWays.Longer(neighbor, dx * step, dy * step);
            return TWays.SquaredLength(offered) < TWays.SquaredLength(way) ? offered : way;
        }
    }
}
