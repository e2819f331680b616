namespace Pexil.Game;

/// <summary>A window behind which items move.</summary>
public sealed class Collider2DMask : Component
{
    public Collider Collider = null!;

    public Bounds ColliderBounds => Collider.Bounds;

    /// <summary>How far an item sticks out: below 0 to the left, above 0 to the right.</summary>
    public float GetOutOfBounds(Bounds item)
    {
        var window = ColliderBounds;
        return item.Min.X < window.Min.X ? item.Min.X - window.Min.X : Math.Max(item.Max.X - window.Max.X, 0);
    }
}

/// <summary>Lets an item be touched only where it shows in the window.</summary>
public sealed class Collider2DMaskedItem : Component
{
    private Vector2 defaultColliderSize, defaultColliderOffset, zeroSize;
    private Bounds defaultColliderBounds;
    private float outOfMaskBounds;

    public Collider2DMask Mask = null!;
    public BoxCollider2D Collider = null!;

    public Bounds DefaultItemBounds => new(Transform.Position, defaultColliderBounds.Size);
    public bool ItemOutsideMask => MathF.Abs(outOfMaskBounds) >= DefaultItemBounds.Size.X;
    public bool ItemInsideMask => outOfMaskBounds == 0;

    protected override void Wake()
    {
        (defaultColliderSize, defaultColliderOffset, defaultColliderBounds) = (Collider.Size, Collider.Offset, Collider.Bounds);
        zeroSize = new(0, defaultColliderSize.Y);
    }

    protected override void Late() => UpdateColliderSize();

    private void UpdateColliderSize()
    {
        outOfMaskBounds = Mask.GetOutOfBounds(DefaultItemBounds);
        var (size, offset) = (defaultColliderSize, 0f);
        if (ItemOutsideMask) size = zeroSize;
        else if (!ItemInsideMask)
        {
            var (width, scale) = (DefaultItemBounds.Size.X, Transform.WorldScale.X);
            size.X = (width - MathF.Abs(outOfMaskBounds)) / scale;
            offset = (width / scale - size.X) * 0.5f * (outOfMaskBounds < 0 ? 1 : -1);
        }

        (Collider.Size, Collider.Offset) = (size, defaultColliderOffset with { X = offset });
    }
}
