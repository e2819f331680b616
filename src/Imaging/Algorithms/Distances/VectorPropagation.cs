namespace Pexil.Imaging;

/// <summary>How to extend and to measure the offsets that a kind of pixel holds.</summary>
internal interface IOffsets<T>
{
    static abstract T Extend(T offset, int x, int y);
    static abstract int SquaredLength(T offset);
}

internal readonly struct IntOffsets : IOffsets<Int2D>
{
    public static Int2D Extend(Int2D offset, int x, int y) => new(offset.X + x, offset.Y + y);
    public static int SquaredLength(Int2D offset) => offset.SquaredMagnitude;
}

internal readonly struct ShortOffsets : IOffsets<Short2D>
{
    public static Short2D Extend(Short2D offset, int x, int y) => new(offset.X + x, offset.Y + y);
    public static int SquaredLength(Short2D offset) => offset.SquaredMagnitude;
}

/// <summary>Each pixel offers its offset to its neighbours, who take it if it is shorter than theirs: once from the top down, once from the bottom up.</summary>
internal static class VectorPropagation
{
    public static void Run<T, TOffsets>(Pixmap<T> pixmap) where TOffsets : IOffsets<T>
    {
        // Seen from its last pixel backwards, the image is the same task once more.
        Pass<T, TOffsets>(pixmap, 0, 1);
        Pass<T, TOffsets>(pixmap, pixmap.Count - 1, -1);
    }

    private static void Pass<T, TOffsets>(Pixmap<T> pixmap, int first, int step) where TOffsets : IOffsets<T>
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
                var offset = At(x, y);
                if (y > 0) offset = Nearer(Nearer(offset, At(x - 1, y - 1), -1, -1), At(x, y - 1), 0, -1);
                offset = Nearer(offset, last, -1, 0);
                if (y > 0 && x < width - 1) offset = Nearer(offset, At(x + 1, y - 1), 1, -1);
                last = At(x, y) = offset;
            }

            for (var x = width - 2; x >= 0; x--) last = At(x, y) = Nearer(At(x, y), last, 1, 0);
        }

        ref T At(int x, int y) => ref pixels[first + (y * width + x) * step];

        T Nearer(T offset, T neighbor, int dx, int dy)
        {
            var offered = TOffsets.Extend(neighbor, dx * step, dy * step);
            return TOffsets.SquaredLength(offered) < TOffsets.SquaredLength(offset) ? offered : offset;
        }
    }
}
