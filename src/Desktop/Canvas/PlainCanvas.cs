using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>Draws in software into the window's surface. If much has changed, up to eight cores work side by side, each on some rows.</summary>
internal sealed unsafe class PlainCanvas : Canvas
{
    // Each core goes through all that is drawn: for fewer pixels that costs more than it saves.
    private const int PixelsPerCore = 600_000;

    private readonly SKPictureRecorder recorder = new();
    private readonly SKSurface?[] surfaces = new SKSurface[Math.Min(Environment.ProcessorCount, 8)];
    private readonly Crew crew;
    private (nint Pixels, int Width, int Height) memory;
    private SKPicture? picture;
    private int parts;

    public PlainCanvas(SDL_Window* window) : base(window)
    {
        // Otherwise SDL would bring the surface to the screen through OpenGL after all.
        SDL_SetHint(SDL_HINT_FRAMEBUFFER_ACCELERATION, "0"u8);
        crew = new(surfaces.Length, DrawRows);
    }

    protected override bool MustRenew => MemoryOf(SDL_GetWindowSurface(Window)) != memory;

    protected override void Renew()
    {
        var windowSurface = SDL_GetWindowSurface(Window);
        SdlException.Check(windowSurface is not null);
        memory = MemoryOf(windowSurface);
        if (recorder.RecordingCanvas is not null) recorder.EndRecording().Dispose();
        var info = new SKImageInfo(windowSurface->w, windowSurface->h, ColoursOf(windowSurface->format), SKAlphaType.Premul);
        for (var i = 0; i < surfaces.Length; i++)
        {
            surfaces[i]?.Dispose();
            surfaces[i] = SKSurface.Create(info, windowSurface->pixels, windowSurface->pitch) ?? throw new SdlException("the window takes no picture");
        }
    }

    // If nothing changed in the last frame, it was not shown, and its recording is still open.
    protected override SKCanvas Open() => recorder.RecordingCanvas ?? recorder.BeginRecording(new(0, 0, Width, Height), useRTree: true);

    // The desktop's compositor redraws only what a window reports as changed.
    public override void Show(bool all)
    {
        var frame = Frame.Fit(Width, Height);
        var changes = Screen.Changes;
        var areas = stackalloc SDL_Rect[changes.Count];
        var changedPixels = 0;
        for (var i = 0; i < changes.Count; i++)
        {
            var area = changes[i];
            areas[i] = new() { x = frame.X + area.Left, y = frame.Y + area.Top, w = area.Width, h = area.Height };
            changedPixels += area.Width * area.Height;
        }

        parts = Math.Min(1 + changedPixels / PixelsPerCore, surfaces.Length);
        using (picture = recorder.EndRecording()) crew.Run(parts);
        if (all) SDL_UpdateWindowSurface(Window);
        else SDL_UpdateWindowSurfaceRects(Window, areas, changes.Count);
    }

    private void DrawRows(int part)
    {
        var canvas = surfaces[part]!.Canvas;
        canvas.Save();
        canvas.ClipRect(new(0, Height * part / parts, Width, Height * (part + 1) / parts));
        canvas.DrawPicture(picture);
        canvas.Restore();
    }

    // Remote desktops and small computers may show fewer colours than usual, and some screens show more.
    private static SKColorType ColoursOf(SDL_PixelFormat format) => format switch
    {
        SDL_PixelFormat.SDL_PIXELFORMAT_RGB565 => SKColorType.Rgb565,
        SDL_PixelFormat.SDL_PIXELFORMAT_XRGB2101010 => SKColorType.Bgr101010x,
        _ => SKColorType.Bgra8888,
    };

    // A new surface may lie where the old one lay, and yet have other memory.
    private static (nint, int, int) MemoryOf(SDL_Surface* surface) => surface is null ? default : (surface->pixels, surface->w, surface->h);

    public override void Dispose()
    {
        crew.Dispose();
        foreach (var surface in surfaces) surface?.Dispose();
        recorder.Dispose();
        base.Dispose();
    }
}
