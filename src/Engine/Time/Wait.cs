namespace Pexil.Engine;

/// <summary>
/// Waits that the frame resumes, all on the main thread, in the order in which they began.
/// A token is looked at when a wait would resume; then the wait ends with a cancellation.
/// </summary>
public static class Wait
{
    private static readonly List<Entry> InFrame = [];
    private static readonly List<Entry> AtEnd = [];

    static Wait() => Statics.Begin(() =>
    {
        InFrame.Clear();
        AtEnd.Clear();
    });

    /// <summary>Until the next frame's routines' turn, wherever in a frame it begins.</summary>
    public static Task NextFrame(CancellationToken token = default) => Begin(InFrame, token, null);

    public static async Task Frames(int count, CancellationToken token = default)
    {
        for (var i = 0; i < count; i++) await NextFrame(token);
    }

    /// <summary>Until all cameras have drawn this frame.</summary>
    public static Task EndOfFrame(CancellationToken token = default) => Begin(AtEnd, token, null);

    /// <summary>Seconds of game time, never less than a frame.</summary>
    public static Task Seconds(double seconds, CancellationToken token = default)
    {
        var end = Clock.Time + seconds - 1e-6;
        return Begin(InFrame, token, () => Clock.Time >= end);
    }

    public static Task RealSeconds(double seconds, CancellationToken token = default)
    {
        var end = Clock.RealTime + seconds - 1e-6;
        return Begin(InFrame, token, () => Clock.RealTime >= end);
    }

    /// <summary>Until a condition holds; looked at now, then once a frame.</summary>
    public static Task Until(Func<bool> condition, CancellationToken token = default) =>
        !token.IsCancellationRequested && condition() ? Task.CompletedTask : Begin(InFrame, token, condition);

    /// <summary>Until a condition holds; looked at from the next frame on.</summary>
    public static Task UntilLater(Func<bool> condition, CancellationToken token = default) => Begin(InFrame, token, condition);

    private static Task Begin(List<Entry> list, CancellationToken token, Func<bool>? condition)
    {
        if (token.IsCancellationRequested) return Task.FromCanceled(token);
        MainThread.Enter();
        var entry = new Entry(token, condition, Clock.FrameNumber);
        list.Add(entry);
        return entry.Task;
    }

    internal static void ResumeFrame() => Resume(InFrame, sameFrame: false);

    internal static void ResumeEnd() => Resume(AtEnd, sameFrame: true);

    private static void Resume(List<Entry> list, bool sameFrame)
    {
        // What begins to wait while others resume stands behind this count and waits for the next frame.
        var count = list.Count;
        var ended = 0;
        for (var i = 0; i < count && i < list.Count; i++)
        {
            var entry = list[i];
            if ((sameFrame || entry.Began < Clock.FrameNumber) && entry.TryEnd()) ended++;
        }

        if (ended > 0) list.RemoveAll(static e => e.HasEnded);
    }

    private sealed class Entry(CancellationToken token, Func<bool>? condition, int began)
    {
        private readonly TaskCompletionSource done = new();

        public int Began => began;
        public Task Task => done.Task;
        public bool HasEnded => Task.IsCompleted;

        public bool TryEnd()
        {
            if (HasEnded) return true;
            if (token.IsCancellationRequested)
            {
                done.SetCanceled(token);
                return true;
            }

            try
            {
                if (condition is not null && !condition()) return false;
            }
            catch (Exception e)
            {
                done.SetException(e);
                return true;
            }

            done.SetResult();
            return true;
        }
    }
}
