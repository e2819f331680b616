namespace Pexil.Engine;

/// <summary>Gives an object a rectangle, which may follow the one of its parent. All places are fractions or units, from the lower left.</summary>
public sealed class UIRect : Component
{
    private Vector2 sizeDelta = new(100), pivot = new(0.5f), anchorMin = new(0.5f), anchorMax = new(0.5f);

    /// <summary>How much larger the rectangle is than the part of the parent between the anchors.</summary>
    [Stored]
    public Vector2 SizeDelta { get => sizeDelta; set => Set(ref sizeDelta, value); }

    /// <summary>The point of the rectangle that stands at the object's place.</summary>
    [Stored]
    public Vector2 Pivot { get => pivot; set => Set(ref pivot, value); }

    [Stored]
    public Vector2 AnchorMin { get => anchorMin; set => Set(ref anchorMin, value); }

    [Stored]
    public Vector2 AnchorMax { get => anchorMax; set => Set(ref anchorMax, value); }

    /// <summary>The rectangle in the object's own space.</summary>
    public Rect Rect
    {
        get
        {
            var size = sizeDelta + Parent.Size * (anchorMax - anchorMin);
            return new(-pivot.X * size.X, -pivot.Y * size.Y, size.X, size.Y);
        }
    }

    /// <summary>The object's place, measured from its anchors in the parent.</summary>
    public Vector2 AnchoredPosition
    {
        get => new Vector2(Transform.LocalPosition.X, Transform.LocalPosition.Y) - Anchor;
        set => Transform.LocalPosition = new(value + Anchor, Transform.LocalPosition.Z);
    }

    /// <summary>The rectangle has another size or stands elsewhere around its place.</summary>
    public event Action? Resized;

    private Rect Parent => Transform.Parent?.Owner.Get<UIRect>()?.Rect ?? default;

    private Vector2 Anchor
    {
        get
        {
            var parent = Parent;
            return new Vector2(parent.X, parent.Y) + parent.Size * (anchorMin + (anchorMax - anchorMin) * pivot);
        }
    }

    // A text beside it may have been laid out before this rectangle was there.
    protected internal override void Wake() => Owner.Get<TextRenderer>()?.Rearrange();

    private void Set(ref Vector2 field, Vector2 value)
    {
        if (field == value) return;
        field = value;
        TellResized();
    }

    private void TellResized()
    {
        Resized?.Invoke();
        if (Owner is null) return;
        Owner.Get<TextRenderer>()?.Rearrange();
        foreach (var child in Transform.Children)
            if (child.Get<UIRect>() is { } childRect && childRect.anchorMin != childRect.anchorMax) childRect.TellResized();
    }
}
