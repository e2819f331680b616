namespace Pexil.OlderScenes;

public sealed class DeleteAllComponents : MachineAction
{
    public In<SceneObject> NeededObject = new();

    public override void OnEnter()
    {
        Finish();
        foreach (var component in NeededObject.Value?.GetAll<Component>().ToArray() ?? []) component.Destroy();
    }
}

/// <summary>Enables the state machine of a silhouette: a character's picture that is still to be put together.</summary>
public sealed class ComponentsEnabler : MachineAction
{
    public In<SceneObject> NeededObject = new();

    public override void OnEnter()
    {
        Finish();
        foreach (var machine in NeededObject.Value?.GetAll<StateMachine>() ?? [])
            if (machine.Graph?.Name == "PexilGame_SilhouetteBehavior") machine.IsEnabled = true;
    }
}

/// <summary>Whether the object itself is switched on, whatever its parents are.</summary>
public sealed class isEnableSceneObject : GameAction
{
    public In<bool> EveryFrame = new();
    public Out<bool> IsEnable = new();

    public override void OnEnter()
    {
        OnUpdate();
        if (!EveryFrame.Value) Finish();
    }

    public override void OnUpdate() => IsEnable.Value = Object is { IsOn: true };
}
