using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>Opens the window where it fits the screen, and keeps it there.</summary>
internal static unsafe class WindowPlace
{
    // When FitSoon was called; 0 once the window has been fitted since.
    private static long askedAt;

    /// <summary>Opens a window of 1280 by 720: more on very large screens, less where that does not fit.</summary>
    public static SDL_Window* Open(SDL_WindowFlags flags)
    {
        SDL_Rect desktop;
        var h = 720;
        if (SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &desktop))
            h = Math.Min(Math.Max(h, desktop.h * 2 / 3), Math.Min(desktop.h, desktop.w * 9 / 16));
        var window = SDL_CreateWindow("Pexil"u8, h * 16 / 9, h, flags | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        SdlException.Check(window is not null);
        SDL_SetWindowMinimumSize(window, 320, 240);
        // Windows tells of the frame before the window is seen, so that nobody sees it move; X11's window managers only then.
        Fit(window);
        SDL_ShowWindow(window);
        Fit(window);
        return window;
    }

    /// <summary>For a window that has left full screen: only a moment later does X11 tell how large it is now.</summary>
    public static void FitSoon() => askedAt = Stopwatch.GetTimestamp();

    /// <summary>Called in each frame.</summary>
    public static void Step(SDL_Window* window)
    {
        if (askedAt != 0 && Stopwatch.GetElapsedTime(askedAt).TotalSeconds > 0.5) Fit(window);
    }

    // A window whose title bar lies above the screen could be neither moved nor closed.
    private static void Fit(SDL_Window* window)
    {
        const SDL_WindowFlags fillsScreen = SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
        SDL_Rect desktop;
        int x, y, w, h, top, left, bottom, right;
        askedAt = 0;
        if ((SDL_GetWindowFlags(window) & fillsScreen) != 0) return;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &w, &h);
        if (!SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right) || !SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(window), &desktop)) return;
        if (y - top >= desktop.y && y + h + bottom <= desktop.y + desktop.h) return;
        h = Math.Min(h, Math.Min(desktop.h - top - bottom, (desktop.w - left - right) * 9 / 16));
        w = h * 16 / 9;
        SDL_SetWindowSize(window, w, h);
        SDL_SetWindowPosition(window, desktop.x + (desktop.w - w + left - right) / 2, desktop.y + (desktop.h - h + top - bottom) / 2);
    }
}
