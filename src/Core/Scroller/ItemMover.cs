using System.Collections;

namespace Pexil.Core;

/// <summary>Moves a row or a column of items by the finger, by flings and by code. Its kinds differ only in axis and ends.</summary>
public abstract class ItemMover : ScrollerModule
{
    private Vector3 dragStart, dragPrevious;
    private float dragTime;
    private Routine? move;
    private Transform? goal;

    public ContentContainer Content = null!;
    public TouchInput Input = null!;
    public FastScrollSettings FastScrollSettings = new();

    /// <summary>A move by code is under way.</summary>
    public bool IsScrolling => Goal is not null;

    /// <summary>The item that such a move brings to the anchor.</summary>
    public Transform? Goal => move is { IsRunning: true } ? goal : null;

    protected abstract MoverSpeeds Speeds { get; }

    protected virtual ScrollerType Type => ScrollerType.Horizontal;

    /// <summary>The content has left its bounds: bounded steps are refused until it is back.</summary>
    protected virtual bool IsBeyondEdge => false;

    internal int Axis => (int)Type;

    /// <summary>The scroll that moves the items towards greater coordinates.</summary>
    private ScrollDirection ToGreater => Type == ScrollerType.Horizontal ? ScrollDirection.Left : ScrollDirection.Up;

    /// <summary>The scroll that moves the items towards lesser coordinates.</summary>
    private ScrollDirection ToLesser => Type == ScrollerType.Horizontal ? ScrollDirection.Right : ScrollDirection.Down;

    /// <summary>The scroll that brings the item before the present one.</summary>
    private ScrollDirection ToPrevious => Type == ScrollerType.Horizontal ? ScrollDirection.Left : ScrollDirection.Down;

    public override void Execute()
    {
        var (swipes, inZone) = (Input.IsSwiping, Input.IsSwipeZone);
        if (Input.IsTouched && inZone || swipes && !inZone)
        {
            dragTime = 0;
            dragStart = dragPrevious = Input.TouchWorldPosition;
        }
        else if (swipes)
        {
            dragTime += Clock.Delta;
            var position = Input.TouchWorldPosition;
            Step(position[Axis] - dragPrevious[Axis], respectBounds: true);
            dragPrevious = position;
        }
        else if (Input.IsTouchEnded) Fling();
    }

    /// <summary>Brings the neighbour to the anchor.</summary>
    public void ScrollOneItem(ScrollDirection direction) => ScrollBy(1, direction);

    /// <summary>The shorter way, whichever that is.</summary>
    public void BringToAnchor(int itemIndex)
    {
        if (itemIndex == Content.CurrentItemIndex) return;
        var isAhead = Content.Settings.Items[itemIndex].Position[Axis] > Content.Settings.Anchor.Position[Axis];
        Start(itemIndex, isAhead ? ToLesser : ToGreater, ignoreBounds: false, callback: null);
    }

    protected virtual void Start(int itemIndex, ScrollDirection direction, bool ignoreBounds, Action? callback)
    {
        if (IsScrolling) return;
        goal = Content.Settings.Items[itemIndex];
        move = StartRoutine(Move(goal, direction == ToGreater ? 1 : -1, ignoreBounds, callback));
    }

    /// <summary>Ends a move by code where it is.</summary>
    public void Cancel()
    {
        move?.Stop();
        goal = null;
    }

    private void ScrollBy(int items, ScrollDirection direction)
    {
        var count = Content.Settings.Items.Count;
        var index = Content.CurrentItemIndex + (direction == ToPrevious ? -items : items);
        Start((index % count + count) % count, direction, ignoreBounds: false, callback: null);
    }

    private void Fling()
    {
        var (distance, time) = (Vector3.Distance(dragStart, dragPrevious), dragTime);
        dragTime = 0;
        if (distance < Speeds.MinFastScrollDistance || time > FastScrollSettings.MaxTiming) return;
        var items = distance / FastScrollSettings.ItemSkipDistance;
        // A distance of 0 for each item asks for endlessly many, which no whole number holds.
        var skipped = items < int.MaxValue ? (int)items : int.MinValue;
        skipped = Math.Max(FastScrollSettings.MinSkippedItemsCount, Math.Min(skipped, FastScrollSettings.MaxSkippedItemsCount));
        ScrollBy(skipped, dragStart[Axis] > dragPrevious[Axis] ? ToLesser : ToGreater);
    }

    private IEnumerator Move(Transform target, int sign, bool ignoreBounds, Action? callback)
    {
        do
        {
            yield return null;
            if (!target.IsLive()) break;
            // A step longer than a gap can carry the target past the anchor without its ever being the closest item.
            var before = SideOf(target);
            Step(sign * Speeds.ClickScrollSpeed, !ignoreBounds);
            if (SideOf(target) != before) break;
        }
        while (Content.ClosestToAnchorItem != target && (ignoreBounds || !IsBeyondEdge));

        goal = null;
        callback?.Invoke();
    }

    private int SideOf(Transform item) => MathF.Sign(item.Position[Axis] - Content.Settings.Anchor.Position[Axis]);

    private void Step(float shift, bool respectBounds)
    {
        if (respectBounds && IsBeyondEdge) return;
        shift *= Math.Clamp(Speeds.SwipeScrollSpeed * Clock.Delta, 0, 1);
        if (shift == 0) return;
        foreach (var item in Content.Settings.Items) item.Shift(Axis, shift);
    }
}

internal static class ItemShift
{
    /// <summary>Moves along one axis of the world.</summary>
    public static void Shift(this Transform item, int axis, float by)
    {
        var place = item.Position;
        place[axis] += by;
        item.Position = place;
    }
}
