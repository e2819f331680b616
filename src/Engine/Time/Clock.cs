namespace Pexil.Engine;

/// <summary>The one clock, which only the step moves. Within a frame it stands still.</summary>
public static class Clock
{
    /// <summary>A frame's game time is at most this, so that a slow load skips no fade.</summary>
    public const double LongestFrame = 0.1;

    private static Func<DateTime> utcNow = null!;

    static Clock() => Statics.Begin(() =>
    {
        FrameNumber = 0;
        Time = RealTime = 0;
        Delta = RealDelta = 0;
        SmoothDelta = 1 / 60f;
        Scale = 1;
        FixedDelta = 0.02f;
        utcNow = () => DateTime.UtcNow;
    });

    public static int FrameNumber { get; private set; }

    /// <summary>Seconds of game time since the start.</summary>
    public static double Time { get; private set; }

    /// <summary>Game seconds of this frame.</summary>
    public static float Delta { get; private set; }

    public static float SmoothDelta { get; private set; }

    /// <summary>Real seconds since the start; neither shortened nor scaled.</summary>
    public static double RealTime { get; private set; }

    public static float RealDelta { get; private set; }

    public static float Scale { get; set; }

    /// <summary>A stored number only: nothing moves in steps of its length.</summary>
    public static float FixedDelta { get; set; }

    public static DateTime UtcNow => utcNow();
    public static DateTime Now => utcNow().ToLocalTime();

    /// <summary>Lets a test choose the day.</summary>
    public static void SetNow(Func<DateTime> utc) => utcNow = utc;

    internal static void Advance(double seconds)
    {
        FrameNumber++;
        RealDelta = (float)seconds;
        RealTime += seconds;
        var game = Math.Min(seconds, LongestFrame) * Scale;
        Delta = (float)game;
        Time += game;
        SmoothDelta += (Delta - SmoothDelta) * 0.2f;
    }
}
