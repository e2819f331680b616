using SkiaSharp;

namespace Pexil.Testing;

/// <summary>What all cameras see now, as a picture.</summary>
public static class Screenshot
{
    public static SKBitmap Take()
    {
        var bitmap = new SKBitmap(new SKImageInfo(Screen.Width, Screen.Height, SKColorType.Rgba8888, SKAlphaType.Premul));
        using var canvas = new SKCanvas(bitmap);
        Painter.Draw(canvas);
        return bitmap;
    }

    /// <summary>Writes it as a PNG file.</summary>
    public static void Save(string path)
    {
        using var picture = Take();
        using var file = File.Create(path);
        picture.Encode(file, SKEncodedImageFormat.Png, 100);
    }
}
