using SDL;
using SkiaSharp;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>Starts SDL, and opens a window with the canvas that suits the computer.</summary>
internal static unsafe class Opening
{
    /// <summary>Called once, before the first window.</summary>
    public static void StartSdl()
    {
        SDL_SetAppMetadata("Pexil"u8, "1.0"u8, "pexil"u8);
        foreach (var conversion in (ReadOnlySpan<string>)["SDL_MOUSE_TOUCH_EVENTS", "SDL_TOUCH_MOUSE_EVENTS", "SDL_PEN_MOUSE_EVENTS", "SDL_PEN_TOUCH_EVENTS"])
            SDL_SetHint(conversion, "0");
        SDL_SetHint(SDL_HINT_NO_SIGNAL_HANDLERS, "1"u8);
        // The click that brings the player back to the window also presses what is under the pointer.
        SDL_SetHint(SDL_HINT_MOUSE_FOCUS_CLICKTHROUGH, "1"u8);
        // Otherwise a window that is asked to come forward on Windows may only blink in the taskbar.
        SDL_SetHint(SDL_HINT_FORCE_RAISEWINDOW, "1"u8);
        X11Input.Listen();
        SdlException.Check(SDL_Init(SDL_InitFlags.SDL_INIT_VIDEO));
    }

    /// <summary>Uses the graphics card if there is one, unless <paramref name="usesDriver"/> says otherwise.</summary>
    public static Canvas OpenCanvas(bool? usesDriver)
    {
        const SDL_WindowFlags always = SDL_WindowFlags.SDL_WINDOW_RESIZABLE | SDL_WindowFlags.SDL_WINDOW_HIGH_PIXEL_DENSITY;
        Ending.Overlook();
        if (usesDriver ?? Computer.HasGraphicsCard)
        {
            SDL_Window* window = null;
            try
            {
                GraphicsCanvas.Prepare();
                window = WindowPlace.Open(always | SDL_WindowFlags.SDL_WINDOW_OPENGL);
                var graphics = GraphicsCanvas.Make(window);
                if (usesDriver == true || !graphics.IsSoftware) return graphics;
                graphics.Dispose();
            }
            catch (SdlException e)
            {
                Report.Warning("Pexil draws without the graphics card: {0}", e.Message);
                SDL_DestroyWindow(window);
            }
        }

        return new PlainCanvas(WindowPlace.Open(always));
    }

    /// <summary>
    /// The window is black until the game's first picture is ready. To paint it black already starts the graphics driver, and lets Skia look for
    /// the system's fonts: both take a while, and the game is built meanwhile.
    /// </summary>
    public static void ShowBlack(Canvas canvas)
    {
        int w, h;
        SDL_GetWindowSizeInPixels(canvas.Window, &w, &h);
        using var black = new SKPaint();
        canvas.Begin(w, h, out _).DrawPaint(black);
        canvas.Show(all: true);
    }
}
