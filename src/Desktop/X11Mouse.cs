using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using SDL;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>
/// On X11 a window hears of each press and release twice: from the mouse, and from the pointer that all mice share. A window manager may
/// hold the second report back until it has looked at the click; the window's library then takes a short click for two. And where the
/// pointer leaves in the middle of a drag, it no longer listens for the release. Here it is spared the reports that mislead it.
/// </summary>
internal static unsafe class X11Mouse
{
    private const int LeaveNotify = 8, GenericEvent = 35, NormalMode = 0;
    private const int ButtonPress = 4, ButtonRelease = 5, RawButtonPress = 15;
    private const int LeftButton = 1 << 8;

    // Where a report's parts lie on a 64-bit system, in 32-bit numbers.
    private const int Type = 0, GenericType = 9, CrossingMode = 20, CrossingButtons = 24;

    // The server itself tells of each press once, before the others do. Nothing until then.
    private static bool? isPressNew;

    public static void Listen()
    {
        if (OperatingSystem.IsLinux() && Environment.Is64BitProcess) SDL_SetX11EventHook(&IsHelpful, 0);
    }

    [UnmanagedCallersOnly(CallConvs = [typeof(CallConvCdecl)])]
    private static SDLBool IsHelpful(nint data, nint report)
    {
        var parts = (int*)report;
        switch (parts[Type])
        {
            case LeaveNotify: return parts[CrossingMode] != NormalMode || (parts[CrossingButtons] & LeftButton) == 0;
            case GenericEvent when parts[GenericType] == RawButtonPress: isPressNew = true; break;
            // The library passes over a press that comes before the window has the input: then the second report is the one that counts.
            case GenericEvent when parts[GenericType] == ButtonRelease && isPressNew == true: isPressNew = SDL_GetMouseState(null, null) == 0; break;
            case GenericEvent when parts[GenericType] == ButtonPress: return isPressNew != false;
        }

        return true;
    }
}
