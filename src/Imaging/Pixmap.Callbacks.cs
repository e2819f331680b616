namespace Pexil.Imaging;

/// <summary>Functions of a position get the index in the array, x, y and the pixel. Beyond the image the index is −1, and the outside value stands in.</summary>
public sealed partial class Pixmap<T>
{
    public Pixmap<T2> Convert<T2>(Func<T, T2> converter)
    {
        var converted = new Pixmap<T2>(width, height);
        for (var i = 0; i < Count; i++) converted.pixels[i] = converter(pixels[i]);
        return converted;
    }

    public Pixmap<T2> Convert<T2>(Func<int, int, int, T, T2> callback) => Convert(callback, Rect, default!);

    /// <summary>A new image of the region's size, which starts at its first corner even if it is flipped. The function gets the new image's positions.</summary>
    public Pixmap<T2> Convert<T2>(Func<int, int, int, T, T2> callback, IntRect region, T outside)
    {
        var converted = new Pixmap<T2>(region.AbsSize);
        converted.Apply(callback, outside, this, -region.Min);
        return converted;
    }

    public void Apply(Func<T, T> filter)
    {
        for (var i = 0; i < Count; i++) pixels[i] = filter(pixels[i]);
    }

    public void Apply(Func<int, int, int, T, T> callback) => Apply(callback, Rect);

    public void Apply(Func<int, int, int, T, T> callback, IntRect region)
    {
        foreach (var (x, y) in Clamped(region))
        {
            var index = ToIndex(x, y);
            pixels[index] = callback(index, x, y, pixels[index]);
        }
    }

    public void Apply<T2>(Func<int, int, int, T2, T> callback, T2 outside, Pixmap<T2> source, Int2D offset) =>
        Apply(callback, Rect, outside, source, offset);

    /// <summary>Rewrites this image from another one that is laid over it at an offset.</summary>
    public void Apply<T2>(Func<int, int, int, T2, T> callback, IntRect region, T2 outside, Pixmap<T2> source, Int2D offset)
    {
        foreach (var (x, y) in Clamped(region))
        {
            var index = ToIndex(x, y);
            pixels[index] = callback(index, x, y, source.Get(x - offset.X, y - offset.Y, outside));
        }
    }

    public void Scan(Action<T> scanner)
    {
        for (var i = 0; i < Count; i++) scanner(pixels[i]);
    }

    public void Scan(Action<int, int, int, T> callback) => Scan(callback, Rect, default!);

    public void Scan(Action<int, int, int, T> callback, IntRect region, T outside)
    {
        foreach (var (x, y) in new RegionWalk(region))
        {
            var index = IsInside(x, y) ? ToIndex(x, y) : -1;
            callback(index, x, y, index < 0 ? outside : pixels[index]);
        }
    }

    public bool Scan(Func<int, int, int, T, bool> callback, bool stopValue) =>
        Scan(callback, stopValue, out _, out _);

    public bool Scan(Func<int, int, int, T, bool> callback, IntRect region, T outside, bool stopValue) =>
        Scan(callback, region, outside, stopValue, out _, out _);

    public bool Scan(Func<int, int, int, T, bool> callback, bool stopValue, out Int2D position, out T value) =>
        Scan(callback, Rect, default!, stopValue, out position, out value);

    /// <summary>Looks row by row for the first position for which the function answers the stop value, and tells that answer, or else the opposite.</summary>
    public bool Scan(Func<int, int, int, T, bool> callback, IntRect region, T outside, bool stopValue, out Int2D position, out T value) =>
        Search(callback, new(region), outside, stopValue, out position, out value);

    public bool ScanYX(Func<int, int, int, T, bool> callback, bool stopValue) =>
        ScanYX(callback, stopValue, out _, out _);

    public bool ScanYX(Func<int, int, int, T, bool> callback, IntRect region, T outside, bool stopValue) =>
        ScanYX(callback, region, outside, stopValue, out _, out _);

    public bool ScanYX(Func<int, int, int, T, bool> callback, bool stopValue, out Int2D position, out T value) =>
        ScanYX(callback, Rect, default!, stopValue, out position, out value);

    /// <summary>As the scan of the same arguments, column by column.</summary>
    public bool ScanYX(Func<int, int, int, T, bool> callback, IntRect region, T outside, bool stopValue, out Int2D position, out T value) =>
        Search(callback, new(region, byColumns: true), outside, stopValue, out position, out value);

    /// <summary>A search along the border: top row, bottom row, then what is left of the left and right columns.</summary>
    public bool ScanPerimeter(Func<int, int, int, T, bool> callback, bool stopValue)
    {
        if (width < 1 || height < 1) return !stopValue;
        if (width == 1 || height == 1) return Scan(callback, stopValue);
        IntRect[] sides = [new(0, 0, width, 1), new(0, height - 1, width, 1), new(0, 1, 1, height - 2), new(width - 1, 1, 1, height - 2)];
        return sides.Any(side => Scan(callback, side, default!, stopValue) == stopValue) ? stopValue : !stopValue;
    }

    private bool Search(Func<int, int, int, T, bool> callback, RegionWalk walk, T outside, bool stopValue, out Int2D position, out T value)
    {
        foreach (var (x, y) in walk)
        {
            var index = IsInside(x, y) ? ToIndex(x, y) : -1;
            value = index < 0 ? outside : pixels[index];
            position = new(x, y);
            if (callback(index, x, y, value) == stopValue) return stopValue;
        }

        (position, value) = (new(-1, -1), default!);
        return !stopValue;
    }

    /// <summary>The region's positions, its corners brought into the image first.</summary>
    private RegionWalk Clamped(IntRect region)
    {
        region.Min.Clamp(default, Size - 1);
        region.Max.Clamp(new(-1, -1), Size);
        return new(region);
    }
}
