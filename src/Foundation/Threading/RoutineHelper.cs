using System.Collections;

namespace Pexil.Foundation;

/// <summary>A shared host for routines of code that has no object of its own.</summary>
public static class RoutineHelper
{
    private sealed class Host : Component;

    private static Host? host;

    static RoutineHelper() => Statics.Begin(() => host = null);

    public static Routine? StartRoutine(IEnumerator routine)
    {
        if (!host.IsLive())
        {
            var hostObject = new SceneObject("__routineHandler");
            hostObject.SurviveScenes();
            host = hostObject.Add<Host>();
        }

        return host.StartRoutine(routine);
    }

    public static void StopRoutine(Routine? routine) => routine?.Stop();

    // Routines for a host of the caller's choice.

    public static IEnumerator WaitEndOfFrameThenCallback(Action? callback)
    {
        yield return Wait.EndOfFrame();
        callback?.Invoke();
    }

    /// <summary>Waits seconds of game time. A whole number means frames.</summary>
    public static IEnumerator WaitThenCallback(float seconds, Action? callback)
    {
        yield return Wait.Seconds(seconds);
        callback?.Invoke();
    }

    public static IEnumerator WaitThenCallback(int frames, Action? callback)
    {
        for (var i = 0; i < frames; i++) yield return null;
        callback?.Invoke();
    }
}
