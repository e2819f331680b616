namespace Pexil.Foundation;

/// <summary>What the toolkits call to come back to the main thread: in its next frame <see cref="MainThread"/> runs what they hand over.</summary>
public sealed class MainThreadDispatcher : LazySceneSingleton<MainThreadDispatcher>
{
    /// <summary>Makes the dispatcher's object, which outlives all scenes; actions run without it too.</summary>
    public static void Initialize() => _ = Instance;

    public static void Dispatch(Action? action) => Dispatch([action]);

    public static void Dispatch(Action?[]? actions)
    {
        foreach (var action in actions ?? [])
            if (action is not null) MainThread.Post(action);
    }
}
