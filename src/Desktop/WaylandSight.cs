using System.Diagnostics;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>
/// Whether Wayland still wants pictures of the window. GNOME tells the window's library when nobody sees it, but the library keeps that to itself. So
/// the game asks Wayland when to draw next: no answer comes while nobody sees the window.
/// It is needed with SDL 3.5.0, and can go once the game's music stops without it while the window is minimised on GNOME.
/// </summary>
internal static unsafe partial class WaylandSight
{
    private const string Wayland = "libwayland-client.so.0";

    // Wayland's number of the request "frame", which a surface answers when the next picture is to be drawn.
    private const uint WhenToDraw = 3;

    private static readonly nint* Answers = Listen();

    // The question that waits for its answer, and when the last one was asked: 0 without Wayland.
    private static nint question;
    private static long asked;

    private static nint kindOfAnswer;

    /// <summary>A picture has gone out, and for two seconds nobody has wanted another.</summary>
    public static bool IsLost => question != 0 && Stopwatch.GetElapsedTime(asked).TotalSeconds > 2;

    /// <summary>Whether a picture must go out even if nothing has changed: only along with one can the game ask.</summary>
    public static bool MustAsk => question == 0 && asked != 0 && Stopwatch.GetElapsedTime(asked).TotalSeconds > 1;

    /// <summary>Just before a picture goes out.</summary>
    public static void Ask(SDL_Window* window)
    {
        if (question != 0) return;
        var surface = SDL_GetPointerProperty(SDL_GetWindowProperties(window), SDL_PROP_WINDOW_WAYLAND_SURFACE_POINTER, 0);
        if (surface == 0) return;
        if (kindOfAnswer == 0) kindOfAnswer = NativeLibrary.GetExport(NativeLibrary.Load(Wayland), "wl_callback_interface");
        nint made = 0;
        question = Request(surface, WhenToDraw, &made, kindOfAnswer);
        asked = Stopwatch.GetTimestamp();
        _ = AddListener(question, Answers, 0);
    }

    /// <summary>The window is shown anew: what was asked before may never be answered.</summary>
    public static void Forget() => question = 0;

    private static nint* Listen()
    {
        var answers = (nint*)RuntimeHelpers.AllocateTypeAssociatedMemory(typeof(WaylandSight), sizeof(nint));
        *answers = (nint)(delegate* unmanaged[Cdecl]<nint, nint, uint, void>)&Answer;
        return answers;
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static void Answer(nint data, nint answered, uint time)
    {
        Destroy(answered);
        if (answered == question) question = 0;
    }

    [LibraryImport(Wayland, EntryPoint = "wl_proxy_marshal_array_constructor")]
    private static partial nint Request(nint surface, uint request, nint* arguments, nint kind);

    [LibraryImport(Wayland, EntryPoint = "wl_proxy_add_listener")]
    private static partial int AddListener(nint proxy, nint* listener, nint data);

    [LibraryImport(Wayland, EntryPoint = "wl_proxy_destroy")]
    private static partial void Destroy(nint proxy);
}
