using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>What SDL leaves to the X server and its window managers.</summary>
internal static unsafe partial class X11Window
{
    private const string X11 = "libX11.so.6";

    // As X and its window managers number them.
    private const int ClientMessage = 33, Format = 32, Number = 6, TaskBar = 2, UpperLeft = 1;
    private const nint ToManager = 1 << 20 | 1 << 19, BackgroundAndGravity = 1 << 1 | 1 << 4;

    /// <summary>
    /// A window that grows keeps its last picture until the game has drawn a larger one, and the new room beside it has the scene's colour.
    /// Otherwise the window manager's frame would be seen there, which is often white.
    /// </summary>
    public static void FillNewRoom(SDL_Window* window)
    {
        if (SDL_GetCurrentVideoDriver() != "x11") return;
        var format = SDL_GetPixelFormatDetails(SDL_GetWindowPixelFormat(window));
        Color32 colour = Painter.Beside;
        var look = new Look { Background = (nint)SDL_MapRGB(format, null, colour.R, colour.G, colour.B), PictureStays = UpperLeft };
        var (display, number) = Find(window);
        _ = XChangeWindowAttributes(display, number, BackgroundAndGravity, &look);
    }

    /// <summary>
    /// Brings the window forward as a task bar does, also from another workspace or from minimised. SDL asks with the time of the last click in
    /// the game, and window managers refuse that as too long ago.
    /// It is needed with SDL 3.5.0, and can go once the game comes forward without it when it is minimised on Xfce and started again.
    /// </summary>
    public static void Activate(SDL_Window* window)
    {
        var (display, number) = Find(window);
        var root = XDefaultRootWindow(display);
        // If the window is on another workspace, some window managers would only let its button blink: so the desktop switches to it first.
        nint* workspace = null;
        _ = XGetWindowProperty(display, number, Atom("_NET_WM_DESKTOP"), 0, 1, 0, Number, out _, out _, out var count, out _, &workspace);
        if (count == 1) Ask(root, "_NET_CURRENT_DESKTOP", *workspace);
        if (workspace is not null) _ = XFree(workspace);
        Ask(number, "_NET_ACTIVE_WINDOW", TaskBar);
        _ = XFlush(display);

        nint Atom(string name) => XInternAtom(display, name, 0);

        void Ask(nint target, string request, nint value)
        {
            var message = new Message { Type = ClientMessage, Window = target, Request = Atom(request), Format = Format, Value = value };
            _ = XSendEvent(display, root, 0, ToManager, &message);
        }
    }

    private static (nint Display, nint Number) Find(SDL_Window* window)
    {
        var properties = SDL_GetWindowProperties(window);
        return (SDL_GetPointerProperty(properties, SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0), (nint)SDL_GetNumberProperty(properties, SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0));
    }

    [LibraryImport(X11)]
    private static partial int XChangeWindowAttributes(nint display, nint window, nint which, Look* look);

    [LibraryImport(X11, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport(X11)]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport(X11)]
    private static partial int XGetWindowProperty(nint display, nint window, nint name, nint from, nint length, int delete, nint wantedType,
        out nint type, out int format, out nint count, out nint bytesLeft, nint** value);

    [LibraryImport(X11)]
    private static partial int XFree(void* value);

    [LibraryImport(X11)]
    private static partial int XSendEvent(nint display, nint window, int toChildren, nint mask, Message* message);

    [LibraryImport(X11)]
    private static partial int XFlush(nint display);

    // Xlib reads only what it is told to.
    [StructLayout(LayoutKind.Sequential)]
    private struct Look
    {
        public nint BackgroundPicture, Background, BorderPicture, Border;
        public int PictureStays;
    }

    // Xlib reads as much as its largest event has.
    [StructLayout(LayoutKind.Sequential, Size = 192)]
    private struct Message
    {
        public int Type;
        public nint Serial;
        public int IsSent;
        public nint Display, Window, Request;
        public int Format;
        public nint Value;
    }
}
