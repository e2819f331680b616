namespace Pexil.Imaging;

/// <summary>Comes close to a Gaussian blur by averaging over boxes several times. A pass costs the same whatever the radius.</summary>
internal static class BoxGaussianBlur
{
    /// <summary>Uses up both arrays and tells which of them holds the result.</summary>
    public static T[] Process<T>(Accumulator<T> accumulator, T[] source, T[] target, int width, int height, float radiusX, float radiusY, int passes = 3)
    {
        if (width <= 0 || height <= 0) return source;
        // What follows reads and writes without looking at the arrays' ends.
        if ((long)width * height > Math.Min(source.Length, target.Length)) throw new IndexOutOfRangeException();
        var boxesX = new BoxSizes(radiusX, passes);
        var boxesY = new BoxSizes(radiusY, passes);
        for (var pass = 0; pass < passes; pass++)
        {
            accumulator.Run(new BoxPass<T>(source, target, width, height, boxesX.Radius(pass), boxesY.Radius(pass)));
            (source, target) = (target, source);
        }

        return source;
    }
}

/// <summary>The widths of the boxes: two successive odd numbers, chosen so that the boxes' variances add up to that of the Gaussian.</summary>
internal readonly struct BoxSizes
{
    // A box so much wider than any image holds its first and last pixels and little else: wider ones make no difference.
    private const int Widest = 9_999_999;

    private readonly int smaller, smallerCount;

    public BoxSizes(float sigma, int passes)
    {
        var variance = sigma * 12 * sigma;
        var ideal = (int)MathF.Min(MathF.Sqrt(variance / passes + 1), Widest);
        smaller = ideal % 2 == 0 ? ideal - 1 : ideal;
        smallerCount = (int)MathF.Round((variance - passes * smaller * smaller - passes * 4f * smaller + passes * -3f) / (-4 - smaller * 4f));
    }

    public int Radius(int pass) => ((pass < smallerCount ? smaller : smaller + 2) - 1) / 2;
}
