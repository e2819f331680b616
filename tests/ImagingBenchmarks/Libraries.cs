using ImageMagick;
using OpenCvSharp;
using SkiaSharp;

namespace Pexil.Imaging.Benchmarks;

/// <summary>Images as the other libraries keep them. What is made once for all rounds is not measured.</summary>
internal static class Libraries
{
    public static void LimitThreads(int count)
    {
        Cv2.SetNumThreads(count);
        ResourceLimits.Thread = (ulong)count;
        NetVips.NetVips.Concurrency = count;
    }

    public static Mat Cv(Pixmap<byte> image) => Mat.FromPixelData(image.Height, image.Width, MatType.CV_8UC1, image.Pixels);

    public static Mat Cv(Pixmap<Color32> image) => Mat.FromPixelData(image.Height, image.Width, MatType.CV_8UC4, image.ToBytes(TextureFormat.RGBA32));

    public static MagickImage Magick(Pixmap<byte> image) =>
        new(image.Pixels, new PixelReadSettings((uint)image.Width, (uint)image.Height, StorageType.Char, "I"));

    public static MagickImage Magick(Pixmap<Color32> image) =>
        new(image.ToBytes(TextureFormat.RGBA32), new PixelReadSettings((uint)image.Width, (uint)image.Height, StorageType.Char, PixelMapping.RGBA));

    public static NetVips.Image Vips(Pixmap<byte> image) =>
        NetVips.Image.NewFromMemoryCopy(image.Pixels, image.Width, image.Height, 1, NetVips.Enums.BandFormat.Uchar);

    public static NetVips.Image Vips(Pixmap<Color32> image) =>
        NetVips.Image.NewFromMemoryCopy(image.ToBytes(TextureFormat.RGBA32), image.Width, image.Height, 4, NetVips.Enums.BandFormat.Uchar);

    public static SKBitmap Skia(Pixmap<Color32> image) => Skia(image.ToBytes(TextureFormat.RGBA32), image.Size, SKColorType.Rgba8888);

    public static SKBitmap Skia(Pixmap<byte> image) => Skia(image.Pixels, image.Size, SKColorType.Gray8);

    private static SKBitmap Skia(byte[] pixels, Int2D size, SKColorType type)
    {
        var bitmap = new SKBitmap(new SKImageInfo(size.X, size.Y, type, type == SKColorType.Gray8 ? SKAlphaType.Opaque : SKAlphaType.Premul));
        pixels.CopyTo(bitmap.GetPixelSpan());
        return bitmap;
    }
}
