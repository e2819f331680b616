namespace Pexil.Game;

/// <summary>Values between those that were set for a few shapes of the screen: a tablet's, and wider and wider phones'.</summary>
public static class AspectSteps
{
    public static Vector3 Between(float aspect, Vector3 pad, Vector3 p4, Vector3 p5) =>
        aspect < 1.5f ? Blend(pad, p4, (aspect - 1.3f) / 0.2f) : Blend(p4, p5, (aspect - 1.5f) / 0.27f);

    public static Vector3 Between(float aspect, Vector3 pad, Vector3 p4, Vector3 p5, Vector3 pX) => aspect switch
    {
        <= 1.6f => Blend(pad, p4, (aspect - 1.33f) / 0.27f),
        < 1.778f => Blend(p4, p5, (aspect - 1.6f) / 0.178f),
        _ => Blend(p5, pX, (aspect - 1.778f) / 0.382f),
    };

    private static Vector3 Blend(Vector3 a, Vector3 b, float part) => Vector3.Lerp(a, b, Math.Clamp(part, 0, 1));
}

/// <summary>Takes a value that depends on the screen's shape.</summary>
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
        (XSize.Value, YSize.Value, aspect.Value) = (camera.HalfHeight * camera.Aspect, camera.HalfHeight, camera.Aspect);
        Pos.Value = camera.Transform.Position;
    }
}
