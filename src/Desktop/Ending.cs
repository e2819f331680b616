using System.Runtime.InteropServices;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>The program ends with everything saved, or says by its code that it could not be.</summary>
internal static unsafe partial class Ending
{
    public static int Code => Saving.IsFailing ? 3 : 0;

    /// <summary>
    /// At logging out the display may end before the game. X's library then ends the program in the midst of a call, and asks only this
    /// handler before.
    /// </summary>
    public static void ExpectWithDisplay()
    {
        if (SDL_GetCurrentVideoDriver() == "x11") XSetIOErrorHandler(&End);
    }

    [UnmanagedCallersOnly]
    private static int End(nint display)
    {
        Stage.Quit();
        // At once: nobody may ask the display for anything more.
        ExitNow(Code);
        return 0;
    }

    [LibraryImport("libX11.so.6")]
    private static partial nint XSetIOErrorHandler(delegate* unmanaged<nint, int> handler);

    [LibraryImport("libc", EntryPoint = "_exit")]
    private static partial void ExitNow(int code);
}
