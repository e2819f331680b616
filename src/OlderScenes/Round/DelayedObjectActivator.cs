using System.Collections;

namespace Pexil.OlderScenes;

/// <summary>Switches objects on two frames late, when the rest of the scene has taken its places.</summary>
public sealed class DelayedObjectActivator : Component
{
    public SceneObject[] ActivatedObjects = [];

    protected override void FirstFrame() => StartRoutine(Activate());

    private IEnumerator Activate()
    {
        yield return null;
        yield return null;
        foreach (var o in ActivatedObjects) o.IsOn = true;
    }
}
