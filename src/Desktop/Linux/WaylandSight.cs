using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>
/// Whether Wayland still wants pictures of the window. GNOME tells SDL when nobody sees it, but SDL keeps that to itself. So the game asks for frame
/// callbacks of its own: none comes while nobody sees the window.
/// It is needed with SDL 3.5.0, and can go once the game's music stops without it while the window is minimised on GNOME.
/// </summary>
internal static unsafe partial class WaylandSight
{
    private const string Wayland = "libwayland-client.so.0";

    // The opcode of wl_surface.frame, which asks for a callback when the next picture is to be drawn.
    private const uint FrameOpcode = 3;

    private static readonly nint* Listener = Listen();

    // The callback that has not come yet, and when the last one was asked for: 0 without Wayland.
    private static nint callback;
    private static long askedAt;

    private static nint callbackInterface;

    /// <summary>A picture has gone out, and for two seconds nobody has wanted another.</summary>
    public static bool IsLost => callback != 0 && Stopwatch.GetElapsedTime(askedAt).TotalSeconds > 2;

    /// <summary>Whether a picture must go out even if nothing has changed: only along with one can the game ask.</summary>
    public static bool MustAsk => callback == 0 && askedAt != 0 && Stopwatch.GetElapsedTime(askedAt).TotalSeconds > 1;

    /// <summary>Just before a picture goes out.</summary>
    public static void Ask(SDL_Window* window)
    {
        if (callback != 0) return;
        var surface = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WAYLAND_SURFACE_POINTER, 0);
        if (surface == 0) return;
        if (callbackInterface == 0) callbackInterface = NativeLibrary.GetExport(NativeLibrary.Load(Wayland), "wl_callback_interface");
        nint newId = 0;
        callback = Request(surface, FrameOpcode, &newId, callbackInterface);
        askedAt = Stopwatch.GetTimestamp();
        _ = AddListener(callback, Listener, 0);
    }

    /// <summary>The window is shown anew: a callback that was asked for before may never come.</summary>
    public static void Forget() => callback = 0;

    private static nint* Listen()
    {
        var listener = (nint*)RuntimeHelpers.AllocateTypeAssociatedMemory(typeof(WaylandSight), sizeof(nint));
        *listener = (nint)(delegate* unmanaged[Cdecl]<nint, nint, uint, void>)&Finish;
        return listener;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Finish(nint data, nint finished, uint time)
    {
        Destroy(finished);
        if (finished == callback) callback = 0;
    }

    [LibraryImport(Wayland, EntryPoint = "wl_proxy_marshal_array_constructor")]
    private static partial nint Request(nint surface, uint request, nint* arguments, nint kind);

    [LibraryImport(Wayland, EntryPoint = "wl_proxy_add_listener")]
    private static partial int AddListener(nint proxy, nint* listener, nint data);

    [LibraryImport(Wayland, EntryPoint = "wl_proxy_destroy")]
    private static partial void Destroy(nint proxy);
}
