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
        if (width < 2) _ = pixels[0];
        if (width == 1)
            for (var y = 1; y < height; y++) Offer(0, y, 0, -1);
        else
            for (var y = 0; y < height; y++)
            {
                for (var x = 1; x < width; x++)
                {
                    if (y > 0) Offer(x, y, -1, -1);
                    if (y > 0) Offer(x, y, 0, -1);
                    Offer(x, y, -1, 0);
                    if (y > 0 && x < width - 1) Offer(x, y, 1, -1);
                }

                for (var x = width - 2; x >= 0; x--) Offer(x, y, 1, 0);
            }

        void Offer(int x, int y, int dx, int dy)
        {
            ref var way = ref pixels[first + (y * width + x) * step];
            var offered = TWays.Longer(pixels[first + ((y + dy) * width + x + dx) * step], dx * step, dy * step);
            if (TWays.SquaredLength(offered) < TWays.SquaredLength(way)) way = offered;
        }
    }
}
