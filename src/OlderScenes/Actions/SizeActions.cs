namespace Pexil.OlderScenes;

/// <summary>Makes small things below an object easier to touch; large ones are left as they are.</summary>
public sealed class AutoScalingBoxCollider : GameAction
{
    private const float xMaxValue = 500, yMaxValue = 500;

    public In<float> scaleCoof = new();

    public override void OnEnter()
    {
        Finish();
        foreach (var child in Object?.Transform.Children ?? [])
            foreach (var collider in child.GetAllBelow<BoxCollider>())
                if (IsSmall(collider.Size)) collider.Size *= scaleCoof.Value;
    }

    /// <summary>One side may be twice as long.</summary>
    private static bool IsSmall(Vector3 size) => size.X < 2 * xMaxValue && size.Y < yMaxValue || size.X < xMaxValue && size.Y < 2 * yMaxValue;
}

/// <summary>Where an object is dragged: above all others, and on wide screens a small one stands beside the finger and larger.</summary>
public sealed class ChangingOffset : GameAction
{
    private const float xMaxValue = 150, yMaxValue = 150, maxZpos = -8500, WideAspect = 1.5f;

    public Out<Vector3> posWithOffset = new(), bigScaleValue = new(), offset = new();
    public In<float> increaseCoof = new();

    public override void OnEnter()
    {
        Finish();
        if (Object is not { } o) return;
        var place = o.Transform.Position with { Z = maxZpos };
        var half = GetBoundsSize.GetBounds(o).Extents;
        if (MainCamera?.Aspect > WideAspect && half.X < xMaxValue && half.Y < yMaxValue)
        {
            var wideScreenOffset = new Vector3(-100, 100, 0);
            bigScaleValue.Value *= increaseCoof.Value;
            offset.Value = wideScreenOffset;
            place += wideScreenOffset;
        }

        posWithOffset.Value = place;
    }
}

/// <summary>Grows a size for two kinds of phone; both may apply.</summary>
public sealed class PEXIL_ChangeScaleBoxForIPH : MachineAction
{
    public In<bool> iph4 = new(), iph5 = new();
    public In<float> mult4 = new(), mult5 = new();
    public Out<Vector3> scale = new();
    public Out<float> floatScale = new();

    public override void OnEnter()
    {
        Finish();
        var factor = (iph4.Value ? mult4.Value : 1) * (iph5.Value ? mult5.Value : 1);
        scale.Value *= factor;
        floatScale.Value *= factor;
    }
}

/// <summary>What answers touches is at least so large in its parent's space, and flat.</summary>
public sealed class PEXIL_CorrectBoxCollSize : GameAction
{
    public In<float> minSize = new();

    public override void OnEnter()
    {
        Finish();
        if (Object?.Get<BoxCollider>() is not { } collider) return;
        var scale = collider.Transform.LocalScale;
        collider.Size = new(AtLeast(collider.Size.X, scale.X), AtLeast(collider.Size.Y, scale.Y), 0);
    }

    private float AtLeast(float size, float scale) => size * scale < minSize.Value ? minSize.Value / scale : size;
}

public sealed class SCREEN_addBoxCollSize : GameAction
{
    public In<Vector2> addSize = new();

    public override void OnEnter()
    {
        Finish();
        if (Object?.Get<BoxCollider>() is { } collider) collider.Size = (collider.Size.To2D() + addSize.Value).To3D();
    }
}

/// <summary>Moves what stands beside the middle further out, or further in.</summary>
[OtherName("own", nameof(Target))]
public sealed class ChangeXPosForIPhone : GameAction
{
    private const float Middle = 3;

    public In<float> MultipleKoef = new();

    public override void OnEnter()
    {
        Finish();
        if (Object?.Transform is { } t && MathF.Abs(t.Position.X) > Middle) t.SetWorldX(t.Position.X * MultipleKoef.Value);
    }
}

/// <summary>Changes a parent's scale without moving its children.</summary>
public sealed class PEX_MarkaParentResize : GameAction
{
    public In<bool> ToOne = new();

    public override void OnEnter()
    {
        Finish();
        if (Object is not { } parent) return;
        var children = parent.Transform.Children.Where(c => !c.IsDestroyed).ToArray();
        if (children.Length == 0) return;
        var scale = ToOne.Value ? Vector3.One : children[0].Transform.LocalScale;
        foreach (var child in children) child.Transform.SetParent(null);
        parent.Transform.LocalScale = scale;
        foreach (var child in children) child.Transform.SetParent(parent.Transform);
    }
}
