using SDL;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>Brings the window forward when the game is started again.</summary>
internal static unsafe class Foreground
{
    /// <summary>Called in each frame until the window has the focus: whoever started the game again waits for that.</summary>
    public static void Take(SDL_Window* window)
    {
        var state = SDL_GetWindowFlags(window);
        var hasFocus = (state & SDL_WindowFlags.SDL_WINDOW_INPUT_FOCUS) != 0;
        var system = SDL_GetCurrentVideoDriver();
        // On X11 the window would come back lower than it was, by the height of its title bar.
        if (system != "x11" && (state & SDL_WindowFlags.SDL_WINDOW_MINIMIZED) != 0) SDL_RestoreWindow(window);
        if (!hasFocus && system == "wayland" && OnlyGame.TakeActivationToken() is { } token) ShowAnew(window, token);
        else SDL_RaiseWindow(window);
        if (system == "x11") X11Window.Activate(window);
        if (hasFocus) OnlyGame.Answer();
    }

    // Wayland lets no window take the focus by itself, save one that has just opened. Only then does SDL hand in an activation token.
    private static void ShowAnew(SDL_Window* window, string token)
    {
        if (token != "") SDL_SetEnvironmentVariable(SDL_GetEnvironment(), OnlyGame.ActivationToken, token, true);
        SDL_HideWindow(window);
        SDL_ShowWindow(window);
    }
}
