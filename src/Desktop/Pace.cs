using System.Diagnostics;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>When the game steps: whatever the screen's own pace, at most 60 times a second.</summary>
internal sealed class Pace
{
    private const double Step = 1 / 60.0;

    private readonly Stopwatch clock = new();

    // In seconds of the clock: the last step, and when the next one is to come.
    private double last, due;

    public double Seconds => clock.Elapsed.TotalSeconds;

    public bool IsDue => Seconds >= due;

    public void Start() => clock.Start();

    /// <summary>Called at the beginning of a step: gives the seconds since the last one.</summary>
    public double Next()
    {
        var now = Seconds;
        var passed = now - last;
        last = now;
        // Lost time is not caught up, save for the fractions by which a frame comes late.
        due = Math.Max(due + Step, now - Step / 2);
        return passed;
    }

    /// <summary>Waits until the next step is due.</summary>
    public void Wait()
    {
        var left = due - Seconds;
        if (left > 0.0005) SDL_DelayNS((ulong)(left * 1e9));
    }
}
