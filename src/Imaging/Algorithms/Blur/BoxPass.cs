namespace Pexil.Imaging;

/// <summary>Averages along the rows within the source, then down the columns into the target.</summary>
internal readonly struct BoxPass<T>(T[] source, T[] target, int width, int height, int radiusX, int radiusY) : ISumWork<T>
{
    public void Run<TSum>(ref TSum sum) where TSum : ISum<T>
    {
        var done = Lanes.Run<TSum, BoxRows<T>>(new(source, width, height, radiusX));
        source.AsSpan(done * width, (height - done) * width).CopyTo(target.AsSpan(done * width));
        for (var y = done; y < height; y++) Average(ref sum, target, source, y * width, width, 1, radiusX);

        done = Lanes.Run<TSum, BoxColumns<T>>(new(source, target, width, height, radiusY));
        for (var x = done; x < width; x++) Average(ref sum, source, target, x, height, width, radiusY);
    }

    /// <summary>A sum that moves along a line: a pixel enters, another leaves. Beyond the line stand its first and last pixel.</summary>
    private static void Average<TSum>(ref TSum sum, T[] from, T[] to, int start, int length, int step, int radius) where TSum : ISum<T>
    {
        var last = length - 1;
        sum.Set(from[start], radius + 1);
        for (var i = 0; i < radius && i <= last; i++) sum.Add(from[start + i * step], i < last ? 1 : radius - last);
        var share = 1 / (2f * radius + 1);
        for (var i = 0; i < length; i++)
        {
            sum.Add(from[start + Math.Min(i + radius, last) * step], 1);
            sum.Add(from[start + Math.Max(i - radius - 1, 0) * step], -1);
            sum.SetTo(ref to[start + i * step], share);
        }
    }
}
