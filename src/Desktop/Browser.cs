using System.ComponentModel;
using System.Diagnostics;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>Hands pages and mails to the programs that show them.</summary>
internal sealed class Browser
{
    private const double SecondsToAppear = 5;

    // xdg-open may run until the browser is closed. If it has not ended after this time, the page counts as opened.
    private static readonly TimeSpan Patience = TimeSpan.FromSeconds(3);

    private TaskCompletionSource appeared = new();
    private Stopwatch? sinceOpening;

    /// <summary>Whether a page was asked for a moment ago, and may still appear in front of the game's window.</summary>
    public bool IsOpening => sinceOpening?.Elapsed.TotalSeconds < SecondsToAppear;

    /// <summary>Whether a page has appeared in front of the game's window, which has not had the focus since.</summary>
    public bool IsRead { get; set; }

    /// <summary>True once a program has taken the address.</summary>
    public async Task<bool> Open(string address)
    {
        appeared = new();
        sinceOpening = Stopwatch.StartNew();
        var isTaken = OperatingSystem.IsLinux() ? await OpenOnLinux(address) : (bool)SDL_OpenURL(address);
        if (!isTaken) sinceOpening = null;
        return isTaken;
    }

    /// <summary>Called when the page has appeared in front of the game's window: <see cref="Open"/> then ends before the game pauses.</summary>
    public void Show()
    {
        IsRead = true;
        appeared.TrySetResult();
    }

    // SDL would not tell the exit code, which alone says that there is no program for an address.
    private async Task<bool> OpenOnLinux(string address)
    {
        try
        {
            // In a session of its own, a browser outlives the terminal from which the game was started.
            using var opener = Process.Start("setsid", ["xdg-open", address]);
            await Task.WhenAny(opener.WaitForExitAsync(), appeared.Task, Task.Delay(Patience));
            return !opener.HasExited || opener.ExitCode == 0;
        }
        catch (Win32Exception)
        {
            return false;
        }
    }
}
