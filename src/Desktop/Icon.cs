using SDL;
using SkiaSharp;
using Svg.Skia;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>The picture by which the window is found among others.</summary>
internal static unsafe class Icon
{
    private const int Size = 128;

    public static void Show(SDL_Window* window)
    {
        if (Assets.File("pictures", "icon") is not { } file) return;
        using var svg = new SKSvg();
        if (svg.Load(file) is not { } picture) return;
        using var bitmap = new SKBitmap(new SKImageInfo(Size, Size, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(Size / picture.CullRect.Width);
        canvas.DrawPicture(picture);
        var surface = SDL_CreateSurfaceFrom(Size, Size, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, bitmap.GetPixels(), bitmap.RowBytes);
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }
}
