using System.Collections;

namespace Pexil.Core;

/// <summary>Hosts routines for services that have no object of their own.</summary>
public sealed class RoutineRunner : NarvoSceneComponent
{
    public Routine? Run(IEnumerator routine) => StartRoutine(routine);

    public void Stop(Routine? routine) => routine?.Stop();
}

public sealed class RoutineRunnerFactory : IFactory<RoutineRunner>
{
    /// <summary>On an object of its own that outlives scenes.</summary>
    public RoutineRunner Create()
    {
        var host = new SceneObject(nameof(RoutineRunner));
        host.SurviveScenes();
        return host.Add<RoutineRunner>();
    }
}
