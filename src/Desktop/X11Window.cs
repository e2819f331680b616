using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>
/// Brings the window forward on X11 as a task bar does, also from another workspace or from minimised. The window's library asks in the
/// name of whoever clicked last in the game, and window managers refuse that as too long ago.
/// </summary>
internal static unsafe partial class X11Window
{
    private const string X11 = "libX11.so.6";

    // As X and its window managers number them.
    private const int ClientMessage = 33, Format = 32, TaskBar = 2;
    private const nint ToManager = 1 << 20 | 1 << 19;

    public static void Activate(SDL_Window* window)
    {
        var properties = SDL_GetWindowProperties(window);
        var display = SDL_GetPointerProperty(properties, SDL_PROP_WINDOW_X11_DISPLAY_POINTER, 0);
        var message = new Message
        {
            Type = ClientMessage,
            Window = (nint)SDL_GetNumberProperty(properties, SDL_PROP_WINDOW_X11_WINDOW_NUMBER, 0),
            Wish = XInternAtom(display, "_NET_ACTIVE_WINDOW", 0),
            Format = Format,
            Source = TaskBar,
        };
        _ = XSendEvent(display, XDefaultRootWindow(display), 0, ToManager, &message);
        _ = XFlush(display);
    }

    [LibraryImport(X11, StringMarshalling = StringMarshalling.Utf8)]
    private static partial nint XInternAtom(nint display, string name, int onlyIfExists);

    [LibraryImport(X11)]
    private static partial nint XDefaultRootWindow(nint display);

    [LibraryImport(X11)]
    private static partial int XSendEvent(nint display, nint window, int toChildren, nint mask, Message* message);

    [LibraryImport(X11)]
    private static partial int XFlush(nint display);

    // X's library reads as much as its largest event has.
    [StructLayout(LayoutKind.Sequential, Size = 192)]
    private struct Message
    {
        public int Type;
        public nint Serial;
        public int IsSent;
        public nint Display, Window, Wish;
        public int Format;
        public nint Source;
    }
}
