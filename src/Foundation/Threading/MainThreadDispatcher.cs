namespace Pexil.Foundation;

/// <summary>Runs on the main thread, in its next frame, what any thread hands over.</summary>
public sealed class MainThreadDispatcher : LazySceneSingleton<MainThreadDispatcher>
{
    private static readonly ActionQueue CallQueue = new();

    static MainThreadDispatcher() => Statics.OnReset(CallQueue.Clear);

    /// <summary>One of the calls at the start of the game: from here on the queue is emptied in each frame.</summary>
    public static void Initialize() => _ = Instance;

    public static void Dispatch(Action? action) => CallQueue.AddPresent(action);

    public static void Dispatch(Action?[]? actions) => CallQueue.AddPresent(actions);

    protected override void Frame() => CallQueue.Run();
}
