using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>Draws without a graphics card: up to eight cores work side by side, each on some rows of the window's own memory.</summary>
internal sealed unsafe class PlainCanvas : Canvas
{
    // To wake a core for less costs more than it saves.
    private const int PixelsPerHelper = 100_000;

    private readonly SKPictureRecorder recorder = new();
    private readonly SKSurface?[] parts = new SKSurface[Math.Min(Environment.ProcessorCount, 8)];
    private readonly Crew crew;
    private (nint Pixels, int Width, int Height) memory;
    private SKPicture? picture;

    public PlainCanvas(SDL_Window* window) : base(window)
    {
        // Otherwise the window's memory would go through a graphics driver after all.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        crew = new(parts.Length, i => parts[i]!.Canvas.DrawPicture(picture));
    }

    protected override bool MustRenew => MemoryOf(SDL_GetWindowSurface(Window)) != memory;

    protected override void Renew()
    {
        var pixels = SDL_GetWindowSurface(Window);
        SdlException.Check(pixels is not null);
        memory = MemoryOf(pixels);
        for (var i = 0; i < parts.Length; i++)
        {
            var top = pixels->h * i / parts.Length;
            var end = Math.Max(pixels->h * (i + 1) / parts.Length, top + 1);
            var info = new SKImageInfo(pixels->w, end - top, SKColorType.Bgra8888, SKAlphaType.Premul);
            parts[i]?.Dispose();
            parts[i] = SKSurface.Create(info, pixels->pixels + top * pixels->pitch, pixels->pitch) ?? throw new SdlException("the window takes no picture");
            parts[i]!.Canvas.Translate(0, -top);
        }
    }

    protected override SKCanvas Open()
    {
        // The last frame's, if nobody wanted to see it.
        if (recorder.RecordingCanvas is not null) recorder.EndRecording().Dispose();
        return recorder.BeginRecording(new(0, 0, Width, Height), useRTree: true);
    }

    public override void Show()
    {
        using (picture = recorder.EndRecording()) crew.Run(Screen.ChangedPixels / PixelsPerHelper);
        SDL_UpdateWindowSurface(Window);
    }

    // A new surface may lie where the old one lay, and yet have other memory.
    private static (nint, int, int) MemoryOf(SDL_Surface* pixels) => pixels is null ? default : (pixels->pixels, pixels->w, pixels->h);

    public override void Dispose()
    {
        crew.Dispose();
        foreach (var part in parts) part?.Dispose();
        recorder.Dispose();
    }
}
