namespace Pexil.Game;

/// <summary>Brings a letter and its parent together and says where they go.</summary>
public sealed class StickingParams : GameAction
{
    private const float FlightDepth = -8500;

    public In<SceneObject> ShadowObj = new(), ParentObj = new();
    public Out<Vector3> ShadowScale = new(), StartPos = new();

    public override void OnEnter()
    {
        Finish();
        if (Object is not { } letter || ShadowObj.Value is not { } shadow || ParentObj.Value is not { } parent) return;
        parent.Transform.Position = letter.Transform.Position;
        letter.Transform.LocalPosition = new(0, 0, -20);
        ShadowScale.Value = shadow.Transform.WorldScale;
        StartPos.Value = shadow.Transform.Position with { Z = FlightDepth };
    }
}

/// <summary>Puts a letter in its shadow's place. ShadowObj then holds the object whose machine counts the letters that the box still lacks.</summary>
public sealed class StickingAction : GameAction
{
    public Out<SceneObject> ShadowObj = new();
    public In<SceneObject> ParentObj = new();

    public override void OnEnter()
    {
        Finish();
        if (Object is not { } letter || ShadowObj.Value is not { } shadow || ParentObj.Value is not { } parent) return;
        parent.Transform.LocalScale = shadow.Transform.WorldScale;
        parent.Transform.Position = shadow.Transform.Position + new Vector3(0, 0, -10);
        letter.Transform.LocalPosition = new(0, 0, -20);
        var slot = shadow.Transform.Parent;
        shadow.IsOn = false;
        shadow.Destroy();
        letter.Transform.SetParent(slot);
        ShadowObj.Value = RoundNames.HolderOf(slot);
        parent.Destroy();
    }
}
