namespace Pexil.Core;

/// <summary>
/// For a television's remote control. When the last item in sight is selected, it is brought to the anchor, and more come into sight. An arrow that
/// leads into the row from above or below comes back to the item that was selected there, or, if the row has moved since then, to the one at the anchor.
/// </summary>
public sealed class SelectionFollower : ScrollerModule
{
    // The selection that the row has followed, and the item that was selected last since the row stands.
    private SceneObject? followed, last;

    /// <summary>
    /// Objects below the row, from left to right. Down leads from every item to the first of them that has a button, Left and Right from one to the
    /// next, and Up into the row, even if others are nearer.
    /// </summary>
    public SceneObject[] Below = [];

    [NotStored] public ItemMover Mover = null!;

    private List<Transform> Items => Mover.Content.Settings.Items;

    private string AxisAlong => Mover.Axis == 0 ? MenuNavigator.HorizontalAxisName : MenuNavigator.VerticalAxisName;

    private string AxisAcross => Mover.Axis == 0 ? MenuNavigator.VerticalAxisName : MenuNavigator.HorizontalAxisName;

    public override void Execute()
    {
        if (Mover.IsScrolling) last = null;
        else if (RemoteControl.Selected is var selected && selected != followed)
        {
            followed = selected;
            if (ItemOf(selected) is not { } item) return;
            last = selected;
            if (IsLastInSight(item)) Mover.BringToAnchor(Items.IndexOf(item));
        }
    }

    protected override void Prepare()
    {
        // A row is set up again when it gets new items.
        RemoteControl.Guides -= Guide;
        RemoteControl.Guides += Guide;
    }

    protected override void Destroyed() => RemoteControl.Guides -= Guide;

    private void Guide(SceneObject from, ref SceneObject? to)
    {
        var (along, across) = (Math.Sign(Keys.Axis(AxisAlong)), Math.Sign(Keys.Axis(AxisAcross)));
        if (ItemOf(from) is { } item)
        {
            if (across < 0) to = ButtonBelow(0, 1) ?? to;
            // The row may scroll more slowly than the selection moves, which waits then, as long as more items follow. At the row's end only a new press leads on.
            if (along != 0 && ItemOf(to) is null && (HasMore(item, along, inSight: false) || !Keys.AnyWentDown)) (to, followed) = (from, null);
            return;
        }

        var place = Array.FindIndex(Below, o => from.Transform.HasParent(o.Transform));
        var leadsIn = across != 0 && ItemOf(to) is not null || across > 0 && place >= 0;
        if (leadsIn) to = Entrance(from) ?? to;
        else if (along != 0 && place >= 0) to = ButtonBelow(place + along, along) ?? to;
    }

    private SceneObject? Entrance(SceneObject from)
    {
        if (Mover.Goal is not { } coming) return RemoteControl.Reachable.Contains(last) ? last : ReachableIn(Mover.Content.ClosestToAnchorItem);
        // Another item would be selected while the row runs past.
        RemoteControl.Suggest(coming.Owner);
        return from;
    }

    /// <summary>The first one that can be selected, from one of the objects below the row on.</summary>
    private SceneObject? ButtonBelow(int start, int step)
    {
        for (var i = start; i >= 0 && i < Below.Length; i += step)
            if (ReachableIn(Below[i].Transform) is { } button) return button;
        return null;
    }

    private static SceneObject? ReachableIn(Transform? place) =>
        place is null ? null : RemoteControl.Reachable.FirstOrDefault(o => o.IsLive() && o.Transform.HasParent(place, checkSelf: true));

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
