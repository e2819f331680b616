using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>The program ends with everything saved, or says by its code that it could not be.</summary>
internal static unsafe partial class Ending
{
    // As X and Windows number them.
    private const int BadWindow = 3, EndSession = 0x16, WindowProcedure = -4;

    private static nuint x11Window;
    private static nint waylandDisplay, usualProcedure;
    private static bool hasFailed;

    public static int Code => Saving.IsFailing ? 3 : 0;

    /// <summary>
    /// Whether a person has closed the window. Only then may the program show a last message: a system that shuts down would have to wait for it.
    /// </summary>
    public static bool IsWished { get; set; }

    /// <summary>Whether the connection to Wayland has broken. Checked before events are taken: libwayland might wait for them for ever.</summary>
    public static bool HasLostDisplay => waylandDisplay != 0 && GetWaylandError(waylandDisplay) != 0;

    /// <summary>Ignores X11's errors until <see cref="Expect"/> is called: a graphics driver that does not load is no reason to end.</summary>
    public static void Overlook()
    {
        if (SDL_GetCurrentVideoDriver() != "x11") return;
        XSetErrorHandler(&Ignore);
        XSetIOErrorHandler(&End);
    }

    /// <summary>From here on the game is saved also where the window's system ends it.</summary>
    public static void Expect(SDL_Window* window)
    {
        var properties = SDL_GetWindowProperties(window);
        switch (SDL_GetCurrentVideoDriver())
        {
            case "x11":
                x11Window = (nuint)SDL_GetNumberProperty(properties, SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0);
                XSetErrorHandler(&Judge);
                break;
            case "wayland":
                waylandDisplay = SDL_GetPointerProperty(properties, SDL_PROP_WINDOW_WAYLAND_DISPLAY_POINTER, 0);
                break;
            case "windows":
                usualProcedure = SetWindowLongPtr(SDL_GetPointerProperty(properties, SDL_PROP_WINDOW_WIN32_HWND_POINTER, 0), WindowProcedure, &Answer);
                break;
        }
    }

    /// <summary>The game ends as if somebody had closed the window, and says why.</summary>
    public static void Fail(string problem)
    {
        if (!hasFailed) Report.Warning("The game ends, since its window fails: {0}", problem);
        hasFailed = true;
        Device.Quit();
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Ignore(nint display, XError* error) => 0;

    // At any error Xlib would end the program at once. But a window of another program may go while it pastes what this one has copied: that is no
    // reason to stop playing.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int Judge(nint display, XError* error)
    {
        if (error->Code != BadWindow || error->Resource == x11Window) Fail($"error {error->Code} of X's request {error->Request}");
        return 0;
    }

    // At logging out the display may end before the game. Xlib then ends the program in the midst of a call, and calls only this handler before.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static int End(nint display)
    {
        // Without a window the game is still being built, and has nothing to save.
        var hasBegun = x11Window != 0;
        if (hasBegun) Stage.Quit();
        // At once: nobody may ask the display for anything more.
        ExitNow(hasBegun ? Code : 1);
        return 0;
    }

    // At logging off Windows tells each window, and ends the program as soon as that has answered.
    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvStdcall)])]
    private static nint Answer(nint window, uint message, nint first, nint second)
    {
        if (message == EndSession && first != 0)
        {
            Stage.Quit();
            Device.Quit();
        }

        return CallWindowProc(usualProcedure, window, message, first, second);
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetErrorHandler(delegate* unmanaged[Cdecl]<nint, XError*, int> handler);

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged[Cdecl]<nint, int> handler);

    [LibraryImport("libwayland-client.so.0", EntryPoint = "wl_display_get_error")]
    private static partial int GetWaylandError(nint display);

    [LibraryImport("libc", EntryPoint = "_exit")]
    private static partial void ExitNow(int code);

    [LibraryImport("user32", EntryPoint = "SetWindowLongPtrW")]
    private static partial nint SetWindowLongPtr(nint window, int index, delegate* unmanaged[Stdcall]<nint, uint, nint, nint, nint> value);

    [LibraryImport("user32", EntryPoint = "CallWindowProcW")]
    private static partial nint CallWindowProc(nint procedure, nint window, uint message, nint first, nint second);

    [StructLayout(LayoutKind.Sequential)]
    private struct XError
    {
        public int Type;
        public nint Display;
        public nuint Resource, Serial;
        public byte Code, Request, Minor;
    }
}
