namespace Pexil.Imaging;

public sealed partial class Pixmap<T>
{
    public Pixmap<T> Copy()
    {
        var copy = new Pixmap<T>(width, height);
        Elements(0, Count).CopyTo(copy.pixels);
        return copy;
    }

    public void Fill(T value)
    {
        if (Count <= 0) return;
        pixels.AsSpan(0, Math.Min(Count, pixels.Length)).Fill(value);
        if (Count > pixels.Length) throw new IndexOutOfRangeException();
    }

    /// <summary>A region that lies wholly beside the image paints the nearest row or column of its edge.</summary>
    public void Fill(T value, IntRect region)
    {
        foreach (var (x, y) in Clamped(region)) this[x, y] = value;
    }

    /// <summary>The nearest pixel for each of the new size.</summary>
    public Pixmap<T> Resized(int newWidth, int newHeight, bool keepAspect = false)
    {
        if (IsAspectSizeSame(ref newWidth, ref newHeight, keepAspect)) return Copy();
        var resized = new Pixmap<T>(newWidth, newHeight);
        if (newWidth <= 0 || newHeight <= 0) return resized;

        var columns = new int[newWidth];
        for (var x = 0; x < newWidth; x++) columns[x] = x * width / newWidth;
        for (int y = 0, last = -1; y < newHeight; y++)
        {
            var row = y * height / newHeight;
            var target = resized.Elements(y * newWidth, newWidth);
            if (row == last) resized.Elements((y - 1) * newWidth, newWidth).CopyTo(target);
            else for (var x = 0; x < newWidth; x++) target[x] = pixels[row * width + columns[x]];
            last = row;
        }

        return resized;
    }

    public void Resize(int newWidth, int newHeight, bool keepAspect = false)
    {
        if (!IsAspectSizeSame(ref newWidth, ref newHeight, keepAspect)) TakeOver(Resized(newWidth, newHeight));
    }

    /// <summary>Makes the wanted size the largest of this image's shape that fits it, if asked to, and tells whether it is the present one.</summary>
    internal bool IsAspectSizeSame(ref int newWidth, ref int newHeight, bool keepAspect)
    {
        if (keepAspect)
        {
            var scale = Math.Min(newWidth / (float)width, newHeight / (float)height);
            (newWidth, newHeight) = ((int)(scale * width), (int)(scale * height));
        }

        return newWidth == width && newHeight == height;
    }

    /// <summary>Takes another image's pixels, array and all.</summary>
    internal void TakeOver(Pixmap<T> other) => Initialize(other.pixels, other.width, other.height);

    public void Blit(Pixmap<T> source, Int2D position) => Blit(source, position.X, position.Y);

    /// <summary>Lays another image over this one, its first pixel at the position.</summary>
    public void Blit(Pixmap<T> source, int x, int y)
    {
        var common = Rect.Intersection(new(x, y, source.width, source.height));
        if (common.IsFlipped) return;
        for (var row = common.Min.Y; row < common.Max.Y; row++)
            source.Elements(source.ToIndex(common.X - x, row - y), common.Width).CopyTo(Elements(ToIndex(common.X, row), common.Width));
    }

    /// <summary>A part of the image; what lies outside it stays at the type's default.</summary>
    public Pixmap<T> Extract(IntRect rect) => CopyTo(new(rect.AbsSize), rect);

    public Pixmap<T> Extract(IntRect rect, T background) => CopyTo(new(rect.AbsSize, background), rect);

    private Pixmap<T> CopyTo(Pixmap<T> target, IntRect rect)
    {
        target.Blit(this, -rect.AbsMin);
        return target;
    }

    /// <summary>The smallest rectangle that holds all pixels of a kind.</summary>
    public IntRect CropRect(Func<T, bool> predicate)
    {
        var top = FindY(predicate, 0, 0, width, height, 1, 1);
        if (top == -1) return default;
        var left = FindX(predicate, 0, top, width, height, 1, 1);
        var bottom = FindY(predicate, left, height - 1, width, top - 1, 1, -1);
        var right = FindX(predicate, width - 1, top, left - 1, bottom + 1, -1, 1);
        return new(left, top, right - left + 1, bottom - top + 1);
    }

    public Pixmap<T> Cropped(Func<T, bool> predicate) => Extract(CropRect(predicate));

    public void Crop(Func<T, bool> predicate)
    {
        var rect = CropRect(predicate);
        if (rect != Rect) TakeOver(Extract(rect));
    }

    private int FindY(Func<T, bool> predicate, int xMin, int yMin, int xMax, int yMax, int xStep, int yStep)
    {
        for (var y = yMin; y != yMax; y += yStep)
            for (var x = xMin; x != xMax; x += xStep)
                if (predicate(this[x, y])) return y;
        return -1;
    }

    private int FindX(Func<T, bool> predicate, int xMin, int yMin, int xMax, int yMax, int xStep, int yStep)
    {
        for (var x = xMin; x != xMax; x += xStep)
            for (var y = yMin; y != yMax; y += yStep)
                if (predicate(this[x, y])) return x;
        return -1;
    }
}
