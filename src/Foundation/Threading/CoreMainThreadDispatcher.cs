namespace Pexil.Foundation;

/// <summary>The dispatcher that services are given; it also runs their routines.</summary>
public sealed class CoreMainThreadDispatcher : Component, IRoutineRunner
{
    public static void Dispatch(Action? action) => MainThreadDispatcher.Dispatch(action);

    public static void Dispatch(Action?[]? actions) => MainThreadDispatcher.Dispatch(actions);

    protected override void Wake() => Owner.SurviveScenes();

    public void StopRoutine(Routine? routine) => routine?.Stop();
}
