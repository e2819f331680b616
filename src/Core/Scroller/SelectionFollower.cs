namespace Pexil.Core;

/// <summary>
/// On a television: who comes into the row from above or below comes to the item in front, once the row stands. When the remote control
/// has come to the last item in sight, that item is brought to the anchor, and more come into sight.
/// </summary>
public sealed class SelectionFollower : ScrollerModule
{
    private SceneObject? selected, followed;

    // Whence the arrow led into the row. The selection waits there until the item in front can be reached.
    private SceneObject? entrance;

    /// <summary>From what belongs to these, Up leads to the item in front whatever lies nearer.</summary>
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
            // Now it is the last in sight, whatever it was when the arrow came to it.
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
        else if (entrance is not null && Front() is { } front)
        {
            entrance = null;
            RemoteControl.GoTo(selected = front);
        }

        foreach (var place in Below)
            if (selected is not null && selected.Transform.HasParent(place.Transform)) selected.GetOrAdd<InputMTButton>().TransitionUp = Front();

        if (selected == followed) return;
        followed = selected;
        if (ItemOf(selected) is { } item && IsLastInSight(item)) Mover.BringToAnchor(Items.IndexOf(item));
    }

    private bool HasEntered() =>
        RemoteControl.Selected is { } now && now != selected && selected.IsLive() && Keys.Axis(AxisAcross) != 0
        && ItemOf(now) is not null && ItemOf(selected) is null && (Mover.IsScrolling || Front() is not null);

    /// <summary>
    /// Whoever rides along the row faster than it can follow stays in it as long as more comes. At its end only a new press leads on.
    /// </summary>
    private bool HasSlippedOut() =>
        RemoteControl.Selected is { } now && now != selected && Keys.Axis(AxisAlong) is var way && way != 0
        && ItemOf(now) is null && ItemOf(selected) is { } item && RemoteControl.Reachable.Contains(selected)
        && (HasMore(item, way, inSight: false) || !Keys.AnyWentDown);

    /// <summary>None while it cannot be reached.</summary>
    private SceneObject? Front()
    {
        if (Mover.Content.ClosestToAnchorItem is not { } item) return null;
        // Asked in each frame: an enumerator would be made anew each time.
        var reachable = RemoteControl.Reachable;
        for (var i = 0; i < reachable.Count; i++)
            if (reachable[i].IsLive() && reachable[i].Transform.HasParent(item, checkSelf: true)) return reachable[i];
        return null;
    }

    private Transform? ItemOf(SceneObject? o)
    {
        var part = o?.Transform;
        while (part is not null && !Items.Contains(part)) part = part.Parent;
        return part;
    }

    private bool IsLastInSight(Transform item) => !HasMore(item, -1, inSight: true) || !HasMore(item, 1, inSight: true);

    private bool HasMore(Transform item, float way, bool inSight)
    {
        foreach (var other in Items)
            if ((other.Position[Mover.Axis] - item.Position[Mover.Axis]) * way > 0 && (!inSight || RemoteControl.Reachable.Contains(other.Owner))) return true;
        return false;
    }
}
