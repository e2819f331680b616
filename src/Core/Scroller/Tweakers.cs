namespace Pexil.Core;

/// <summary>Eases the content until an item rests on the anchor.</summary>
public abstract class ItemTweaker : ScrollerModule
{
    // A distance in units that nobody sees: the content makes it in one step. As long as it moves, its pictures are less sharp.
    private const float Unseen = 0.05f;

    public ContentContainer Content = null!;
    public TouchInput Input = null!;

    protected abstract ItemMover Moves { get; }
    protected abstract float Speed { get; }
    protected abstract Transform Target { get; }
    protected virtual ScrollerType Type => ScrollerType.Horizontal;

    public override void Execute()
    {
        // On a television the pointer lies on what is selected, which may have left the row while that still runs.
        if ((Moves.IsScrolling || Input.IsTouched || Input.IsSwiping) && (Input.IsSwipeZone || SystemUtilitiesProxy.IsTV)) return;
        var axis = (int)Type;
        var shift = Content.Settings.Anchor.Position[axis] - Target.Position[axis];
        if (shift == 0) return;
        if (MathF.Abs(shift) > Unseen) shift *= Math.Clamp(Speed * Clock.Delta, 0, 1);
        foreach (var item in Content.Settings.Items) item.Shift(axis, shift);
    }
}

/// <summary>Keeps some items beyond the anchor at the end of the row, and can be switched off.</summary>
public abstract class BoundedTweaker : ItemTweaker
{
    public TweakerSettings Settings = new();

    public void Enable() => IsEnabled = true;
    public void Disable() => IsEnabled = false;

    public override void Execute()
    {
        if (IsEnabled) base.Execute();
    }

    protected override float Speed => Settings.ScrollSpeed;

    protected override Transform Target
    {
        get
        {
            var axis = (int)Type;
            var (items, anchor, beyond) = (Content.Settings.Items, Content.Settings.Anchor.Position[axis], 0);
            foreach (var item in items)
                if (item.Position[axis] > anchor) beyond++;
            return beyond >= Settings.MaxItemsRightToAnchor
                ? Content.ClosestToAnchorItem!
                : InOrder(items, axis, items.Count - Settings.MaxItemsRightToAnchor);
        }
    }

    // Asked in every frame: it sorts nothing. Of equals the first listed comes first.
    private static Transform InOrder(List<Transform> items, int axis, int index)
    {
        for (var i = 0; i < items.Count; i++)
        {
            var (position, rank) = (items[i].Position[axis], 0);
            for (var j = 0; j < items.Count; j++)
                if (items[j].Position[axis] is var other && (other < position || other == position && j < i)) rank++;
            if (rank == index) return items[i];
        }

        throw new InvalidOperationException("There are fewer items than are to stay beyond the anchor");
    }
}

public sealed class HorizontalTweaker : BoundedTweaker
{
    public HorizontalMover Mover = null!;
    protected override ItemMover Moves => Mover;
}

public sealed class VerticalTweaker : BoundedTweaker
{
    public VerticalMover Mover = null!;
    protected override ItemMover Moves => Mover;
    protected override ScrollerType Type => ScrollerType.Vertical;
}

/// <summary>For content without ends: every item may rest on the anchor.</summary>
public class RepeatingItemsTweaker : ItemTweaker
{
    public RepeatingHorizontalMover Mover = null!;
    public RepeatingItemsTweakerSettings Settings = new();

    protected override ItemMover Moves => Mover;
    protected override float Speed => Settings.ScrollSpeed;
    protected override Transform Target => Content.ClosestToAnchorItem!;
}
