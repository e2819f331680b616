namespace Pexil.OlderScenes;

/// <summary>Takes a value that depends on the screen's shape.</summary>
[OtherName("own", nameof(Target))]
public abstract class AspectAction : GameAction
{
    public In<float> aspect = new();
    public In<Vector3> pad = new(), p4 = new(), p5 = new();
    public Space space;

    protected Vector3 Chosen => AspectSteps.Between(aspect.Value, pad.Value, p4.Value, p5.Value);

    public sealed override void OnEnter()
    {
        Finish();
        if (Object?.Transform is { } transform) Apply(transform);
    }

    protected abstract void Apply(Transform transform);
}

public sealed class Aspect_SetPos : AspectAction
{
    protected override void Apply(Transform transform)
    {
        if (space == Space.Self) transform.LocalPosition = Chosen;
        else transform.Position = Chosen;
    }
}

public sealed class Aspect_SetScale : AspectAction
{
    protected override void Apply(Transform transform) =>
        transform.LocalScale = space == Space.World && transform.Parent is { } parent ? Chosen / parent.WorldScale : Chosen;
}

public sealed class Aspect_SetV3 : MachineAction
{
    public In<float> aspect = new();
    public In<Vector3> pad = new(), p4 = new(), p5 = new();
    public Out<Vector3> store = new();

    public override void OnEnter()
    {
        Finish();
        store.Value = AspectSteps.Between(aspect.Value, pad.Value, p4.Value, p5.Value);
    }
}

public sealed class Aspect_setFloat : MachineAction
{
    public In<float> aspect = new(), pad = new(), p4 = new(), p5 = new();
    public Out<float> store = new();

    public override void OnEnter()
    {
        Finish();
        store.Value = AspectSteps.Between(aspect.Value, new(pad.Value), new(p4.Value), new(p5.Value)).X;
    }
}

/// <summary>Once told narrow screens from wide ones; all count as narrow now.</summary>
public sealed class IsNotWideScreenDevice : MachineAction
{
    public MachineEvent isTrue;

    public override void OnEnter()
    {
        Finish();
        Raise(isTrue);
    }
}

/// <summary>What the main camera shows: half its width and height, its shape and its place.</summary>
public sealed class GetMainCameraParam : MachineAction
{
    public Out<float> XSize = new(), YSize = new(), aspect = new();
    public Out<Vector3> Pos = new();

    public override void OnEnter()
    {
        Finish();
        if (Camera.Main is not { } camera) return;
        (XSize.Value, YSize.Value, aspect.Value) = (camera.HalfSize.X, camera.HalfSize.Y, camera.Aspect);
        Pos.Value = camera.Transform.Position;
    }
}
