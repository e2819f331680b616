namespace Pexil.Core;

/// <summary>
/// For a television's remote control. An arrow that leads into the row from above or below selects the item at the anchor, once the row has come to
/// rest. When the last item in sight is selected, it is brought to the anchor, and more come into sight.
/// </summary>
public sealed class SelectionFollower : ScrollerModule
{
    private SceneObject? selected, followed;

    // The object from which an arrow has led into the row. It stays selected until the item at the anchor can be.
    private SceneObject? entrance;

    /// <summary>
    /// Objects below the row, from left to right. Down leads from every item to the first of them that has a button, Left and Right from one to the
    /// next, and Up to the item at the anchor, even if others are nearer.
    /// </summary>
    public SceneObject[] Below = [];

    [NotStored] public ItemMover Mover = null!;

    private List<Transform> Items => Mover.Content.Settings.Items;

    private string AxisAlong => Mover.Axis == 0 ? MenuNavigator.HorizontalAxisName : MenuNavigator.VerticalAxisName;

    private string AxisAcross => Mover.Axis == 0 ? MenuNavigator.VerticalAxisName : MenuNavigator.HorizontalAxisName;

    public override void Execute()
    {
        if (HasSlippedOut())
        {
            RemoteControl.GoTo(selected!);
            // By now this is the last item in sight, which it may not have been when it was selected: it is looked at again below.
            followed = null;
        }

        if (HasEntered())
        {
            entrance = selected;
            RemoteControl.GoTo(entrance!);
        }

        selected = RemoteControl.Selected;
        if (Mover.IsScrolling) return;
        if (entrance != selected) entrance = null;
        else if (entrance is not null && ItemAtAnchor() is { } atAnchor)
        {
            entrance = null;
            RemoteControl.GoTo(selected = atAnchor);
        }

        if (selected is not null && Below.Length > 0) Connect(selected);
        if (selected == followed) return;
        followed = selected;
        if (ItemOf(selected) is { } item && IsLastInSight(item)) Mover.BringToAnchor(Items.IndexOf(item));
    }

    private bool HasEntered() =>
        RemoteControl.Selected is { } current && current != selected && selected.IsLive() && Keys.Axis(AxisAcross) != 0
        && ItemOf(current) is not null && ItemOf(selected) is null && (Mover.IsScrolling || ItemAtAnchor() is not null);

    /// <summary>
    /// Whether an arrow has led out of the row because the row does not scroll as fast as the selection moves. The selection goes back then, as long
    /// as more items follow. At the row's end only a new press leads on.
    /// </summary>
    private bool HasSlippedOut() =>
        RemoteControl.Selected is { } current && current != selected && Keys.Axis(AxisAlong) is var direction && direction != 0
        && ItemOf(current) is null && ItemOf(selected) is { } item && RemoteControl.Reachable.Contains(selected)
        && (HasMore(item, direction, inSight: false) || !Keys.AnyWentDown);

    private void Connect(SceneObject selected)
    {
        var button = selected.GetOrAdd<InputMTButton>();
        if (ItemOf(selected) is not null) button.TransitionDown = ButtonBelow(0, 1);
        for (var i = 0; i < Below.Length; i++)
            if (selected.Transform.HasParent(Below[i].Transform))
                (button.TransitionUp, button.TransitionLeft, button.TransitionRight) = (ItemAtAnchor(), ButtonBelow(i - 1, -1), ButtonBelow(i + 1, 1));
    }

    /// <summary>The first one that can be selected, from one of the objects below the row on.</summary>
    private SceneObject? ButtonBelow(int start, int step)
    {
        for (var i = start; i >= 0 && i < Below.Length; i += step)
            if (ReachableIn(Below[i].Transform) is { } button) return button;
        return null;
    }

    /// <summary>The item at the anchor; none while it cannot be selected.</summary>
    private SceneObject? ItemAtAnchor() => Mover.Content.ClosestToAnchorItem is { } item ? ReachableIn(item) : null;

    private static SceneObject? ReachableIn(Transform place)
    {
        // Asked in each frame: an enumerator would be made anew each time.
        var reachable = RemoteControl.Reachable;
        for (var i = 0; i < reachable.Count; i++)
            if (reachable[i].IsLive() && reachable[i].Transform.HasParent(place, checkSelf: true)) return reachable[i];
        return null;
    }

    private Transform? ItemOf(SceneObject? o)
    {
        var part = o?.Transform;
        while (part is not null && !Items.Contains(part)) part = part.Parent;
        return part;
    }

    private bool IsLastInSight(Transform item) => !HasMore(item, -1, inSight: true) || !HasMore(item, 1, inSight: true);

    private bool HasMore(Transform item, float direction, bool inSight)
    {
        foreach (var other in Items)
            if ((other.Position[Mover.Axis] - item.Position[Mover.Axis]) * direction > 0 && (!inSight || RemoteControl.Reachable.Contains(other.Owner))) return true;
        return false;
    }
}
