using System.Runtime.InteropServices;
using SkiaSharp;

namespace Pexil.Engine;

/// <summary>The numbers of the first row are those by which files and messages know the formats. No texture here is compressed: those names are for tools.</summary>
public enum TextureFormat
{
    Alpha8 = 1, ARGB4444 = 2, RGB24 = 3, RGBA32 = 4, ARGB32 = 5, RGB565 = 7, RGBA4444 = 13, BGRA32 = 14,
    RGBAHalf = 100, RGBAFloat, DXT5, DXT5Crunched, PVRTC4, ETC2, ASTC4x4,
}

/// <summary>A texture made of pixels. Row 0 is the bottom row, and alpha is not premultiplied: what is written comes back equal.</summary>
public sealed class Texture2D : Texture
{
    private Color32[] pixels;
    private SKImage? image;

    public Texture2D(int width, int height, TextureFormat format = TextureFormat.RGBA32, bool hasMips = false)
    {
        if (width < 1 || height < 1) throw new ArgumentOutOfRangeException(nameof(width), $"a texture cannot be {width} × {height} pixels");
        (Width, Height, Format, HasMips) = (width, height, format, hasMips);
        pixels = new Color32[width * height];
        Array.Fill(pixels, new(255, 255, 255));
    }

    public override int Width { get; }
    public override int Height { get; }
    public TextureFormat Format { get; }
    public bool HasMips { get; }

    /// <summary>A texture from a PNG or JPEG file's content; null if it is neither.</summary>
    public static Texture2D? Decode(ReadOnlySpan<byte> file)
    {
        using var bitmap = SKBitmap.Decode(file);
        return bitmap is null ? null : FromBitmap(bitmap);
    }

    internal static Texture2D FromBitmap(SKBitmap bitmap)
    {
        var texture = new Texture2D(bitmap.Width, bitmap.Height);
        using var image = SKImage.FromBitmap(bitmap);
        texture.ReadFrom(image);
        return texture;
    }

    /// <summary>A fresh array, which the caller keeps.</summary>
    public Color32[] GetPixels32() => [.. pixels];

    /// <summary>A fresh array, which the caller keeps.</summary>
    public Color[] GetPixels() => Array.ConvertAll(pixels, p => (Color)p);

    /// <summary>Copies all pixels; they are seen after <see cref="Apply"/>.</summary>
    public void SetPixels(Color32[] values)
    {
        Check(values.Length);
        values.CopyTo(pixels, 0);
    }

    public void SetPixels(Color[] values)
    {
        Check(values.Length);
        for (var i = 0; i < values.Length; i++) pixels[i] = values[i];
    }

    public void Apply(bool updateMips = true)
    {
        image?.Dispose();
        image = null;
        Version++;
    }

    /// <summary>Takes the pixels that a render texture shows now.</summary>
    public void ReadFrom(RenderTexture source)
    {
        if (source.Image(1) is { } snapshot) ReadFrom(snapshot.Image);
        else Array.Clear(pixels);
        Apply();
    }

    public override Color Sample(Vector2 uv, bool blended = true)
    {
        if (!blended) return At((int)MathF.Floor(uv.X * Width), (int)MathF.Floor(uv.Y * Height));
        float x = uv.X * Width - 0.5f, y = uv.Y * Height - 0.5f;
        int left = (int)MathF.Floor(x), low = (int)MathF.Floor(y);
        var lower = Color.Lerp(At(left, low), At(left + 1, low), x - left);
        return Color.Lerp(lower, Color.Lerp(At(left, low + 1), At(left + 1, low + 1), x - left), y - low);
    }

    private Color At(int x, int y)
    {
        (x, y) = Wrap == TextureWrap.Repeat
            ? ((x % Width + Width) % Width, (y % Height + Height) % Height)
            : (Math.Clamp(x, 0, Width - 1), Math.Clamp(y, 0, Height - 1));
        return pixels[y * Width + x];
    }

    private void ReadFrom(SKImage source)
    {
        var rows = new Color32[Width * Height];
        var info = new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        unsafe
        {
            fixed (Color32* to = rows) source.ReadPixels(info, (nint)to, Width * 4, 0, 0);
        }

        Flip(rows, pixels);
    }

    internal override Pixels? Image(float scale, bool alone = false)
    {
        if (image is not null) return new(image);
        var rows = new Color32[pixels.Length];
        Flip(pixels, rows);
        var info = new SKImageInfo(Width, Height, SKColorType.Rgba8888, SKAlphaType.Unpremul);
        return new(image = SKImage.FromPixelCopy(info, MemoryMarshal.AsBytes(rows.AsSpan())));
    }

    private void Flip(Color32[] from, Color32[] to)
    {
        for (var y = 0; y < Height; y++) Array.Copy(from, y * Width, to, (Height - 1 - y) * Width, Width);
    }

    private void Check(int count)
    {
        if (count != pixels.Length) throw new ArgumentException($"{Name}: {count} pixels do not fill {Width} × {Height}");
    }

    protected internal override void MarkDestroyed()
    {
        base.MarkDestroyed();
        Apply();
        pixels = [];
    }
}
