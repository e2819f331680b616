namespace Pexil.Imaging;

/// <summary>Thinning, and the masks of eight neighbours behind it: clockwise from the upper left in bit 0, where y grows downwards.</summary>
public static class PixmapMorphology
{
    private static readonly Int2D[] NeighborOffsets = [new(-1, -1), new(0, -1), new(1, -1), new(1, 0), new(1, 1), new(0, 1), new(-1, 1), new(-1, 0)];

    public static int Count(byte mask) => BitOperations.PopCount(mask);

    /// <summary>How often true and false follow each other around the ring.</summary>
    public static int CountTransitions(byte mask) => Count((byte)(mask ^ RotateLeft(mask, 1)));

    public static byte RotateLeft(byte mask, int count) => byte.RotateLeft(mask, count);
    public static byte RotateRight(byte mask, int count) => byte.RotateRight(mask, count);

    public static byte GetNeighbors(this Pixmap<bool> pixmap, int x, int y, bool outside)
    {
        var mask = 0;
        for (var i = 0; i < NeighborOffsets.Length; i++)
            if (pixmap.Get(x + NeighborOffsets[i].X, y + NeighborOffsets[i].Y, outside)) mask |= 1 << i;
        return (byte)mask;
    }

    /// <summary>Thins shapes to lines, at most so many steps, or without limit below 0; then takes the corners out of stairs if asked to.</summary>
    public static void Skeletonize(this Pixmap<bool> pixmap, bool trim, int iterations) => Skeletonization.Skeletonize(pixmap, trim, iterations);

    public static Pixmap<bool> Skeleton(this Pixmap<bool> pixmap, bool trim, int iterations)
    {
        var skeleton = pixmap.Copy();
        skeleton.Skeletonize(trim, iterations);
        return skeleton;
    }

    public static Pixmap<bool> Skeleton<T>(this Pixmap<T> pixmap, Func<T, bool> predicate, bool trim, int iterations)
    {
        var skeleton = pixmap.Convert(predicate);
        skeleton.Skeletonize(trim, iterations);
        return skeleton;
    }
}
