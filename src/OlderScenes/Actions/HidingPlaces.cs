namespace Pexil.OlderScenes;

/// <summary>Just outside the picture, left or right, at a height where all of the object fits in.</summary>
public sealed class GetRandomDirection : GameAction
{
    private const float BeyondEdge = 300;

    public Out<Vector3> StoreVector3 = new();
    public In<float> ZPos = new();

    public override void OnEnter()
    {
        Finish();
        if (Object is not { } o || MainCamera is not { } camera) return;
        var room = camera.HalfHeight - 0.75f * GetBoundsSize.GetBounds(o).Size.Y;
        var x = camera.HalfSize.X + BeyondEdge;
        StoreVector3.Value = new(Chance.Unit() > 0.5f ? x : -x, Chance.Between(-room, room), ZPos.Value);
    }
}

/// <summary>A place to hide in along the left, the lower and the right edge of a frame, nearer to the path's ends than to its middle.</summary>
public sealed class StartPosForPryatki : MachineAction
{
    private const float Margin = 0.2f;

    /// <summary>The frame's size, and how far outside it the place lies.</summary>
    public In<float> X = new(), Y = new(), Lx = new(), Ly = new();

    public In<float> Z = new();
    public Out<Vector3> StoreVector = new();
    public Out<bool> Bottom = new(), Right = new();

    public override void OnEnter()
    {
        Finish();
        var (width, height) = (X.Value, Y.Value);
        // A side edge's share of the way.
        var side = height / (width + 2 * height);
        var fraction = Chance.Unit() > 0.5f ? Chance.Between(0, Margin) : Chance.Between(1 - Margin, 1);
        var (isBelow, isRight) = (fraction >= side && fraction < 1 - side, fraction > 0.5f);
        Vector2 place;
        if (isBelow)
        {
            var part = (fraction - side) / (1 - 2 * side);
            place = new(0.8f * (part - 0.5f) * width, -height / 2 - Ly.Value);
        }
        else
        {
            place = isRight
                ? new(width / 2 + Lx.Value, 0.6f * (0.5f - (1 - fraction) / side) * height - 0.1f * height)
                : new(-width / 2 - Lx.Value, 0.5f * (0.5f - fraction / side) * height - 0.1f * height);
        }

        (StoreVector.Value, Bottom.Value, Right.Value) = (new(place, Z.Value), isBelow, isRight);
    }
}

/// <summary>The animation that comes out of a hiding place: of four, two for below, one for the right and one for the left.</summary>
public sealed class Pryatki_SetAnim : MachineAction
{
    public In<IReadOnlyList<string>> Anims = new([]);
    public In<bool> BoolBottom = new(), BoolRight = new();
    public Out<string> StoreAnimName = new();

    public override void OnEnter()
    {
        Finish();
        var (isBelow, isRight) = (BoolBottom.Value, BoolRight.Value);
        if (isBelow) BoolRight.Value = isRight = Chance.Unit() > 0.5f;
        StoreAnimName.Value = Anims.Value!.ElementAtOrDefault((isBelow ? 0 : 2) + (isRight ? 0 : 1)) ?? "";
    }
}

/// <summary>Whether a place is free of all that stands under two objects.</summary>
public sealed class CheckPosForPikabooObject : MachineAction
{
    public In<Vector3> PosToTest = new();
    public In<SceneObject> Parent1 = new(), Parent2 = new();
    public In<float> Distance = new();
    public Out<bool> StoreValue = new();

    public override void OnEnter()
    {
        Finish();
        var place = PosToTest.Value.To2D();
        var others = ((SceneObject?[])[Parent1.Value, Parent2.Value]).SelectMany(parent => parent?.Transform.Children ?? []).Where(o => !o.IsDestroyed);
        StoreValue.Value = others.All(o => Vector2.Distance(o.Transform.Position.To2D(), place) >= Distance.Value);
    }
}
