namespace Pexil.Imaging;

/// <summary>The bytes of one texture format.</summary>
internal abstract class PixelCodec
{
    /// <summary>Bytes for each pixel.</summary>
    public abstract int Size { get; }

    public abstract void Encode(Pixmap<Color32> pixmap, byte[] data, int offset);
    public abstract void Decode(Pixmap<Color32> pixmap, byte[] data, int offset);

    public static PixelCodec? For(TextureFormat format) => format switch
    {
        TextureFormat.Alpha8 => new ByteCodec(3),
        TextureFormat.RGB24 => new ByteCodec(0, 1, 2),
        TextureFormat.RGBA32 => new PlainCodec(),
        TextureFormat.ARGB32 => new ByteCodec(3, 0, 1, 2),
        TextureFormat.BGRA32 => new ByteCodec(2, 1, 0, 3),
        TextureFormat.RGB565 => new WordCodec((11, 5), (5, 6), (0, 5), (0, 0)),
        TextureFormat.RGBA4444 => new WordCodec((12, 4), (8, 4), (4, 4), (0, 4)),
        TextureFormat.ARGB4444 => new WordCodec((8, 4), (4, 4), (0, 4), (12, 4)),
        _ => null,
    };
}
