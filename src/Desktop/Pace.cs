using System.Diagnostics;
using static SDL.SDL3;

namespace Pexil.Desktop;

/// <summary>When the game steps: whatever the screen's own pace, at most 60 times a second.</summary>
internal sealed class Pace
{
    private const double Step = 1 / 60.0;

    private readonly Stopwatch clock = new();

    // In seconds of the clock: the last step, and when the next one is to come.
    private double lastStep, nextStep;

    public double Seconds => clock.Elapsed.TotalSeconds;

    public bool IsDue => Seconds >= nextStep;

    public void Start() => clock.Start();

    /// <summary>Called at the beginning of a step: gives the seconds since the last one.</summary>
    public double Next()
    {
        var now = Seconds;
        var elapsed = now - lastStep;
        lastStep = now;
        // Lost time is not caught up, save for the fractions by which a frame comes late.
        nextStep = Math.Max(nextStep + Step, now - Step / 2);
        return elapsed;
    }

    /// <summary>Waits until the next step is due.</summary>
    public void Wait()
    {
        var left = nextStep - Seconds;
        if (left > 0.0005) SDL_DelayNS((ulong)(left * 1e9));
    }
}
