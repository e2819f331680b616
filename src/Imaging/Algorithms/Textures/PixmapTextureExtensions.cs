namespace Pexil.Imaging;

/// <summary>Colour images as textures and as the bytes of texture formats.</summary>
public static class PixmapTextureExtensions
{
    public static Texture2D ToTexture(this Pixmap<Color> pixmap, Texture texture, bool mipmap = false)
    {
        var target = (Texture2D)texture;
        target.SetPixels(pixmap.Pixels);
        target.Apply(mipmap);
        return target;
    }

    public static Texture2D ToTexture(this Pixmap<Color32> pixmap, Texture texture, bool mipmap = false)
    {
        var target = (Texture2D)texture;
        target.SetPixels(pixmap.Pixels);
        target.Apply(mipmap);
        return target;
    }

    public static Texture2D ToTexture(this Pixmap<Color> pixmap, bool mipmap) => pixmap.ToTexture(NewTexture(pixmap.Size, mipmap), mipmap);

    public static Texture2D ToTexture(this Pixmap<Color32> pixmap, bool mipmap) => pixmap.ToTexture(NewTexture(pixmap.Size, mipmap), mipmap);

    public static byte[] ToBytes(this Pixmap<Color32> pixmap, TextureFormat format) => pixmap.ToBytes(null, 0, format);

    public static byte[] ToBytes(this Pixmap<Color32> pixmap, byte[]? data, TextureFormat format) => pixmap.ToBytes(data, 0, format);

    /// <summary>
    /// Writes into the array from the offset on, or into a new one that holds exactly the pixels. Formats of 16 bits cut colours off to the
    /// next lower level.
    /// </summary>
    public static byte[] ToBytes(this Pixmap<Color32> pixmap, byte[]? data, int offset, TextureFormat format)
    {
        var codec = PixelCodec.For(format) ?? throw new ArgumentException($"Pixmap<Color32>.ToBytes(): {format} not supported");
        data ??= new byte[pixmap.Count * codec.Size];
        codec.Encode(pixmap, data, offset);
        return data;
    }

    public static void FromBytes(this Pixmap<Color32> pixmap, byte[] data, TextureFormat format) => pixmap.FromBytes(data, 0, format);

    public static void FromBytes(this Pixmap<Color32> pixmap, byte[] data, int offset, TextureFormat format)
    {
        var codec = PixelCodec.For(format) ?? throw new ArgumentException($"Pixmap<Color32>.FromBytes(): {format} not supported");
        codec.Decode(pixmap, data, offset);
    }

    private static Texture2D NewTexture(Int2D size, bool mipmap) =>
        new(size.X, size.Y, TextureFormat.RGBA32, mipmap) { Filter = TextureFilter.Point, Wrap = TextureWrap.Clamp };
}
