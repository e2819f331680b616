namespace Pexil.Desktop;

/// <summary>
/// Threads that share a piece of work in each frame. The runtime's own pool would do so too, but it has other things to do besides:
/// now and then a frame would wait for them.
/// </summary>
internal sealed class Crew : IDisposable
{
    private readonly int parts;
    private readonly Action<int> work;
    private readonly SemaphoreSlim begin = new(0);
    private readonly ManualResetEventSlim done = new();
    private int taken, left;
    private volatile bool mustEnd;

    /// <summary>A thread for each part but one: the caller of <see cref="Run"/> works, too. Whoever is free does the next part.</summary>
    public Crew(int parts, Action<int> work)
    {
        (this.parts, this.work) = (parts, work);
        taken = parts;
        for (var i = 1; i < parts; i++) new Thread(Help) { Name = "Drawing", IsBackground = true }.Start();
    }

    /// <summary>Returns when all parts are done. Wakes so many threads for it, if there are as many.</summary>
    public void Run(int helpers)
    {
        done.Reset();
        left = parts;
        Volatile.Write(ref taken, 0);
        Call(helpers);
        Work();
        done.Wait();
    }

    public void Dispose()
    {
        mustEnd = true;
        Call(parts);
    }

    private void Call(int helpers)
    {
        helpers = Math.Min(helpers, parts - 1);
        if (helpers > 0) begin.Release(helpers);
    }

    private void Help()
    {
        while (true)
        {
            begin.Wait();
            if (mustEnd) return;
            Work();
        }
    }

    // Who wakes too late finds nothing left to do, or helps with the next frame.
    private void Work()
    {
        for (int part; (part = Interlocked.Increment(ref taken) - 1) < parts;)
        {
            work(part);
            if (Interlocked.Decrement(ref left) == 0) done.Set();
        }
    }
}
