namespace Pexil.OlderScenes;

public sealed class DestroyAllChildsWithName : MachineAction
{
    public In<SceneObject> NeededObject = new();

    /// <summary>A part of the name is enough.</summary>
    public In<string> NameToDestroy = new("");

    public override void OnEnter()
    {
        Finish();
        foreach (var child in NeededObject.Value?.Transform.Children.ToArray() ?? [])
            if (child.Name.Contains(NameToDestroy.Value!, StringComparison.Ordinal)) child.Destroy();
    }
}

/// <summary>Hands the object's place on to its parent, without moving it in the world.</summary>
public sealed class Quobar_AnimZeroAction : GameAction
{
    public override void OnEnter()
    {
        Finish();
        if (Object?.Transform is not { Parent: { } parent } moved) return;
        (parent.Position, moved.LocalPosition) = (moved.Position, Vector3.Zero);
    }
}
