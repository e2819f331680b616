namespace Pexil.Imaging;

/// <summary>
/// An image of any kind of pixels, row after row in one array. Whoever is given the array, or makes an image from another one, shares it:
/// what one writes, all see. Only the array's own length guards it.
/// </summary>
public sealed partial class Pixmap<T>
{
    // An image made without a size has no array.
    private T[] pixels = null!;
    private int width;
    private int height;

    public Pixmap() { }
    public Pixmap(Pixmap<T> pixmap) => Initialize(pixmap.pixels, pixmap.width, pixmap.height);
    public Pixmap(int width, int height) => Initialize(width, height);
    public Pixmap(int width, int height, T value) : this(width, height) => Fill(value);
    public Pixmap(T[] pixels, int width, int height) => Initialize(pixels, width, height);
    public Pixmap(Int2D size) : this(size.X, size.Y) { }
    public Pixmap(Int2D size, T value) : this(size.X, size.Y, value) { }
    public Pixmap(T[] pixels, Int2D size) : this(pixels, size.X, size.Y) { }

    public int Width => width;
    public int Height => height;
    public int Count => width * height;
    public Int2D Size => new(width, height);
    public IntRect Rect => new(default, Size);

    /// <summary>The array itself.</summary>
    public T[] Pixels => pixels;

    public void Initialize(int width, int height) => Initialize(new T[width * height], width, height);
    public void Initialize(T[] pixels, int width, int height) => (this.pixels, this.width, this.height) = (pixels, width, height);
    public void Initialize(Int2D size) => Initialize(size.X, size.Y);
    public void Initialize(T[] pixels, Int2D size) => Initialize(pixels, size.X, size.Y);

    public void Deconstruct(out T[] pixels, out Int2D size) => (pixels, size) = (this.pixels, Size);

    /// <summary>A column outside the image reaches into a neighbouring row.</summary>
    public T this[int x, int y]
    {
        get => pixels[ToIndex(x, y)];
        set => pixels[ToIndex(x, y)] = value;
    }

    public T Get(int x, int y, T outside) => IsInside(x, y) ? this[x, y] : outside;

    /// <summary>Does nothing outside the image.</summary>
    public void Set(int x, int y, T value)
    {
        if (IsInside(x, y)) this[x, y] = value;
    }

    public int ToIndex(int x, int y) => y * width + x;
    public int ToIndex(Int2D point) => ToIndex(point.X, point.Y);
    public Int2D ToPoint(int index) => new(index % width, index / width);
    public void ToPoint(int index, out int x, out int y) => (x, y) = ToPoint(index);

    /// <summary>The texture's lowest row becomes row 0.</summary>
    public static explicit operator Pixmap<T>(Texture texture)
    {
        var source = (Texture2D)texture;
        Array pixels =
            typeof(T) == typeof(Color) ? source.GetPixels() :
            typeof(T) == typeof(Color32) ? source.GetPixels32() :
            throw new ArgumentException($"Texture->{typeof(T).Name} conversion was not defined");
        return new((T[])pixels, source.Width, source.Height);
    }

    private bool IsInside(int x, int y) => (uint)x < (uint)width && (uint)y < (uint)height;

    /// <summary>A part of the array; outside it, the error is that of an index.</summary>
    internal Span<T> Elements(int start, int count) =>
        (uint)start <= (uint)pixels.Length && (uint)count <= (uint)(pixels.Length - start)
            ? pixels.AsSpan(start, count)
            : throw new IndexOutOfRangeException();
}
