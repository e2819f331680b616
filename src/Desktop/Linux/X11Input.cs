using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>
/// Keeps from SDL those X11 events that mislead it.
/// It is needed with SDL 3.5.0, and goes with <see cref="X11Mouse"/> and <see cref="X11Keys"/>, which say when they can.
/// </summary>
internal static unsafe class X11Input
{
    public static void Listen()
    {
        if (OperatingSystem.IsLinux() && Environment.Is64BitProcess) SDL_SetX11EventHook(&IsHelpful, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool IsHelpful(nint data, nint e) => X11Mouse.IsHelpful((int*)e) && X11Keys.IsHelpful((int*)e);
}
