namespace Pexil.Presentation;

/// <summary>Whether swipes and other gestures are looked for. Each view that wants none holds them off, for as long as it is there.</summary>
public static class Gestures
{
    private static int holders;

    static Gestures() => Statics.Begin(() => holders = 0);

    public static bool AreOn => holders == 0;

    /// <summary>Keeps gestures off until the returned object is disposed of, and those of all other callers, too.</summary>
    public static IDisposable HoldOff() => new Hold();

    /// <summary>To be called once a frame, for all that watch the same thing. The first gesture that is recognised has the finger for itself.</summary>
    public static void Watch(GestureRecognizer[] recognizers)
    {
        if (!AreOn)
        {
            foreach (var recognizer in recognizers) recognizer.Stop();
            return;
        }

        foreach (var touch in Touches.All)
        {
            foreach (var recognizer in recognizers)
            {
                if (!recognizer.Follow(touch) || recognizer.IsPart) continue;
                foreach (var other in recognizers)
                    if (other != recognizer && !other.IsPart) other.Fail();
            }
        }
    }

    private sealed class Hold : IDisposable
    {
        private bool isOver;

        public Hold() => holders++;

        public void Dispose()
        {
            if (isOver) return;
            isOver = true;
            holders = Math.Max(holders - 1, 0);
        }
    }
}
