namespace Pexil.Core;

/// <summary>
/// For a television's remote control. An arrow that leads into the row from above or below selects the item at the anchor, once the row has come to
/// rest. When the last item in sight is selected, it is brought to the anchor, and more come into sight.
/// </summary>
public sealed class SelectionFollower : ScrollerModule
{
    // The selection that the row has followed, and the object from which an arrow has led into the row while that scrolled.
    private SceneObject? followed, entrance;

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
        if (Mover.IsScrolling) return;
        var selected = RemoteControl.Selected;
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

    protected override void Prepare()
    {
        // A row is set up again when it gets new items.
        RemoteControl.Guides -= Guide;
        RemoteControl.Guides += Guide;
    }

    protected override void Destroyed() => RemoteControl.Guides -= Guide;

    private void Guide(SceneObject from, ref SceneObject to)
    {
        var (item, next) = (ItemOf(from), ItemOf(to));
        if (item is null && next is not null && Keys.Axis(AxisAcross) != 0) to = Mover.IsScrolling ? entrance = from : ItemAtAnchor() ?? to;
        // The row may scroll more slowly than the selection moves, which waits then, as long as more items follow. At the row's end only a new press leads on.
        if (item is not null && next is null && Keys.Axis(AxisAlong) is not 0 and var direction && (HasMore(item, direction, inSight: false) || !Keys.AnyWentDown))
            (to, followed) = (from, null);
    }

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
