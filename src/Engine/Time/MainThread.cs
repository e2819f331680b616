namespace Pexil.Engine;

/// <summary>Hands work to the thread that steps the game. Awaited tasks come back here by themselves.</summary>
public sealed class MainThread : SynchronizationContext
{
    private static readonly ActionQueue Queue = new();
    private static MainThread instance = null!;
    private static int thread, dueCount;

    static MainThread() => Statics.Begin(() =>
    {
        instance = new();
        if (Current is MainThread) SetSynchronizationContext(instance);
        Queue.Clear();
    });

    private MainThread() { }

    public static bool IsCurrent => thread == 0 || Environment.CurrentManagedThreadId == thread;

    /// <summary>From any thread: runs in a later frame, in order.</summary>
    public static void Post(Action action) => Queue.Add(action);

    // A task may begin before a reset and end after it. What should follow it is dropped then, since its game is gone.
    public override void Post(SendOrPostCallback d, object? state) => Queue.Add(() =>
    {
        if (this == instance) d(state);
    });

    public override void Send(SendOrPostCallback d, object? state)
    {
        if (Current == this) d(state);
        else Post(d, state);
    }

    /// <summary>Makes the calling thread the game's own.</summary>
    public static void Enter()
    {
        thread = Environment.CurrentManagedThreadId;
        if (Current != instance) SetSynchronizationContext(instance);
    }

    /// <summary>What comes in during a frame waits for the next, however fast a worker is.</summary>
    internal static void BeginFrame() => dueCount = Queue.Count;

    internal static void RunPosted() => Queue.Run(dueCount);
}
