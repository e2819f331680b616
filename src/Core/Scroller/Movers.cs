namespace Pexil.Core;

/// <summary>A mover over content with two ends.</summary>
public abstract class BoundedMover : ItemMover
{
    public MoverSettings MoverSettings = new();

    protected override MoverSpeeds Speeds => MoverSettings;

    public void ScrollTo(int itemIndex, ScrollDirection direction, bool ignoreBounds = false, Action? callback = null) =>
        Start(itemIndex, direction, ignoreBounds, callback);
}

public sealed class HorizontalMover : BoundedMover
{
    protected override bool IsBeyondEdge =>
        Content.LeftmostItem!.Position.X > MoverSettings.LeftmostItemsAnchor.Position.X
        || Content.RightmostItem!.Position.X < MoverSettings.RightmostItemsAnchor.Position.X;
}

public sealed class VerticalMover : BoundedMover
{
    protected override ScrollerType Type => ScrollerType.Vertical;

    protected override bool IsBeyondEdge =>
        Content.TopmostItem!.Position.Y < MoverSettings.LeftmostItemsAnchor.Position.Y
        || Content.BottommostItem!.Position.Y > MoverSettings.RightmostItemsAnchor.Position.Y;
}

/// <summary>A mover over content without ends.</summary>
public class RepeatingHorizontalMover : ItemMover
{
    public RepeatingMoverSettings MoverSettings = new();

    protected override MoverSpeeds Speeds => MoverSettings;

    public virtual void ScrollTo(int itemIndex, ScrollDirection direction) => Start(itemIndex, direction, ignoreBounds: true, callback: null);
}
