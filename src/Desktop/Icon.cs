using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>The picture by which the window is found among others.</summary>
internal static unsafe class Icon
{
    private const int Size = 128;

    public static void Show(SDL_Window* window)
    {
        if (Assets.Find<Picture>("icon") is not { } picture) return;
        using var bitmap = new SKBitmap(new SKImageInfo(Size, Size, SKColorType.Bgra8888, SKAlphaType.Unpremul));
        using var canvas = new SKCanvas(bitmap);
        canvas.Scale(Size / picture.Size.X);
        picture.DrawOn(canvas);
        var surface = SDL_CreateSurfaceFrom(Size, Size, SDL_PixelFormat.SDL_PIXELFORMAT_ARGB8888, bitmap.GetPixels(), bitmap.RowBytes);
        SDL_SetWindowIcon(window, surface);
        SDL_DestroySurface(surface);
    }
}
