using SkiaSharp;

namespace Pexil.Engine;

/// <summary>The picture that the game fills: what lies between the window's bars. Measured in its own pixels, origin lower left.</summary>
public static class Screen
{
    static Screen() => Statics.Begin(() =>
    {
        Width = 1280;
        Height = 720;
        Canvas = null;
        KeepsPicture = false;
        Changes = [];
        Graphics = null;
        Resized = null;
        GraphicsLost = null;
    });

    public static int Width { get; private set; }
    public static int Height { get; private set; }
    public static Vector2 Size => new(Width, Height);
    public static float Aspect => (float)Width / Height;

    /// <summary>Where this frame is drawn: its origin is the picture's upper left corner, as Skia has it. Null, if nobody looks.</summary>
    public static SKCanvas? Canvas { get; set; }

    /// <summary>The canvas still shows the last frame's picture, so that only what has changed is drawn.</summary>
    public static bool KeepsPicture { get; set; }

    /// <summary>Where the last frame drew on the canvas, from the picture's upper left corner. Valid until the next one.</summary>
    public static IReadOnlyList<SKRectI> Changes { get => Immediate.IsOverPicture ? [new(0, 0, Width, Height)] : field; internal set; } = null!;

    /// <summary>The graphics device behind the canvas, for pictures that are kept there; null when drawing goes to a bitmap.</summary>
    public static GRContext? Graphics { get; set; }

    /// <summary>The picture has a new size or shape.</summary>
    public static event Action? Resized;

    /// <summary>The graphics device was lost or changed: what was kept on it must be made anew.</summary>
    public static event Action? GraphicsLost;

    /// <summary>Called by the window, and by tests, between two steps.</summary>
    public static void Resize(int width, int height)
    {
        if (width == Width && height == Height) return;
        Width = width;
        Height = height;
        Resized?.Invoke();
    }

    public static void LoseGraphics() => GraphicsLost?.Invoke();
}
