using System.ComponentModel;
using System.Diagnostics;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>Hands pages and mails to the programs that show them.</summary>
internal sealed class Browser
{
    private const double SecondsToAppear = 5;

    // Whoever starts a browser may have to stay until it is closed: no answer is a good one.
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    private TaskCompletionSource shown = new();
    private Stopwatch? since;

    /// <summary>A page may come before the game's window now.</summary>
    public bool IsOpening => since?.Elapsed.TotalSeconds < SecondsToAppear;

    /// <summary>True once a program has taken the address.</summary>
    public async Task<bool> Open(string address)
    {
        shown = new();
        since = Stopwatch.StartNew();
        var isTaken = OperatingSystem.IsLinux() ? await OpenOnLinux(address) : (bool)SDL_OpenURL(address);
        if (!isTaken) since = null;
        return isTaken;
    }

    /// <summary>The page has come before the game's window. Whoever waits for that hears of it before the game pauses.</summary>
    public void Show() => shown.TrySetResult();

    // SDL would not tell the exit code, which alone says that there is no program for an address.
    private async Task<bool> OpenOnLinux(string address)
    {
        try
        {
            // In a session of its own, a browser outlives the terminal from which the game was started.
            using var opener = Process.Start("setsid", ["xdg-open", address]);
            await Task.WhenAny(opener.WaitForExitAsync(), shown.Task, Task.Delay(Patience));
            return !opener.HasExited || opener.ExitCode == 0;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }
}
