using System.Diagnostics;
using SDL;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>Opens the window where it fits the screen, and keeps it there.</summary>
internal static unsafe class WindowPlace
{
    // When the window left full screen; 0 once it has been fitted since.
    private static long leftFullScreen;

    /// <summary>Opens a window of 1280 by 720: more on very large screens, less where that does not fit.</summary>
    public static SDL_Window* Open(SDL_WindowFlags flags)
    {
        SDL_Rect room;
        var h = 720;
        if (SDL_GetDisplayUsableBounds(SDL_GetPrimaryDisplay(), &room))
            h = Math.Min(Math.Max(h, room.h * 2 / 3), Math.Min(room.h, room.w * 9 / 16));
        var window = SDL_CreateWindow("Pexil"u8, h * 16 / 9, h, flags | SDL_WindowFlags.SDL_WINDOW_HIDDEN);
        SdlException.Check(window is not null);
        SDL_SetWindowMinimumSize(window, 320, 240);
        // Windows tells of the frame before the window is seen, so that nobody sees it move; X11's window managers only then.
        Fit(window);
        SDL_ShowWindow(window);
        Fit(window);
        return window;
    }

    /// <summary>Only after this event does X11 tell how large the window is now: it is fitted a moment later.</summary>
    public static void LeaveFullScreen() => leftFullScreen = Stopwatch.GetTimestamp();

    /// <summary>Called in each frame.</summary>
    public static void Step(SDL_Window* window)
    {
        if (leftFullScreen != 0 && Stopwatch.GetElapsedTime(leftFullScreen).TotalSeconds > 0.5) Fit(window);
    }

    // A window whose title bar lies above the screen could be neither moved nor closed.
    private static void Fit(SDL_Window* window)
    {
        const SDL_WindowFlags fits = SDL_WindowFlags.SDL_WINDOW_MAXIMIZED | SDL_WindowFlags.SDL_WINDOW_FULLSCREEN;
        SDL_Rect room;
        int x, y, w, h, top, left, bottom, right;
        leftFullScreen = 0;
        if ((SDL_GetWindowFlags(window) & fits) != 0) return;
        SDL_GetWindowPosition(window, &x, &y);
        SDL_GetWindowSize(window, &w, &h);
        if (!SDL_GetWindowBordersSize(window, &top, &left, &bottom, &right) || !SDL_GetDisplayUsableBounds(SDL_GetDisplayForWindow(window), &room)) return;
        if (y - top >= room.y && y + h + bottom <= room.y + room.h) return;
        h = Math.Min(h, Math.Min(room.h - top - bottom, (room.w - left - right) * 9 / 16));
        w = h * 16 / 9;
        SDL_SetWindowSize(window, w, h);
        SDL_SetWindowPosition(window, room.x + (room.w - w + left - right) / 2, room.y + (room.h - h + top - bottom) / 2);
    }
}
