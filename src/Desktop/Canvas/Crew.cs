namespace Pexil.Desktop;

/// <summary>
/// A thread pool for the drawing of each frame. The runtime's own pool has other things to do besides: now and then a frame would wait for them.
/// </summary>
internal sealed class Crew : IDisposable
{
    private readonly int size;
    private readonly Action<int> work;
    private readonly SemaphoreSlim begin = new(0);
    private readonly ManualResetEventSlim done = new();
    private int untaken, unfinished;
    private volatile bool mustEnd;

    /// <summary>Starts one thread fewer than <paramref name="size"/>: the caller of <see cref="Run"/> works, too.</summary>
    public Crew(int size, Action<int> work)
    {
        (this.size, this.work) = (size, work);
        for (var i = 1; i < size; i++) new Thread(RunThread) { Name = "Drawing", IsBackground = true }.Start();
    }

    /// <summary>Does so many parts of the work, each on the next thread that is free, and returns when all are done.</summary>
    public void Run(int parts)
    {
        done.Reset();
        unfinished = parts;
        Volatile.Write(ref untaken, parts);
        if (parts > 1) begin.Release(parts - 1);
        Work();
        done.Wait();
    }

    public void Dispose()
    {
        mustEnd = true;
        begin.Release(size);
    }

    private void RunThread()
    {
        while (true)
        {
            begin.Wait();
            if (mustEnd) return;
            Work();
        }
    }

    // A thread that wakes too late finds nothing left to do, or helps with the next frame.
    private void Work()
    {
        for (int part; (part = Interlocked.Decrement(ref untaken)) >= 0;)
        {
            work(part);
            if (Interlocked.Decrement(ref unfinished) == 0) done.Set();
        }
    }
}
