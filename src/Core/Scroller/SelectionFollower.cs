namespace Pexil.Core;

/// <summary>On a television: when the remote control has come to the last item in sight, that item is brought to the anchor, and more come into sight.</summary>
public sealed class SelectionFollower : ScrollerModule
{
    private SceneObject? followed;

    [NotStored] public ItemMover Mover = null!;

    private List<Transform> Items => Mover.Content.Settings.Items;

    public override void Execute()
    {
        var selected = RemoteControl.Selected;
        if (selected == followed || Mover.IsScrolling) return;
        followed = selected;
        for (var part = selected?.Transform; part is not null; part = part.Parent)
            if (Items.IndexOf(part) is >= 0 and var item && IsLastInSight(part)) Mover.BringToAnchor(item);
    }

    private bool IsLastInSight(Transform item)
    {
        var (axis, isAnyBefore, isAnyBehind) = (Mover.Axis, false, false);
        foreach (var other in Items)
        {
            if (!RemoteControl.Reachable.Contains(other.Owner)) continue;
            isAnyBefore |= other.Position[axis] < item.Position[axis];
            isAnyBehind |= other.Position[axis] > item.Position[axis];
        }

        return !isAnyBefore || !isAnyBehind;
    }
}
