namespace Pexil.Foundation;

/// <summary>A second dispatcher with a queue of its own, made by the container, which also runs routines for services.</summary>
public sealed class CoreMainThreadDispatcher : Component, IRoutineRunner
{
    private static readonly ActionQueue CallQueue = new();

    static CoreMainThreadDispatcher() => Statics.OnReset(CallQueue.Clear);

    public static void Dispatch(Action? action) => CallQueue.AddPresent(action);

    public static void Dispatch(Action?[]? actions) => CallQueue.AddPresent(actions);

    protected override void Wake() => Owner.SurviveScenes();

    protected override void Frame() => CallQueue.Run();

    public void StopRoutine(Routine? routine) => routine?.Stop();
}
