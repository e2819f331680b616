namespace Pexil.Core;

/// <summary>On a television the item to which the remote control has come is brought to the anchor, and its neighbours into sight.</summary>
public sealed class SelectionFollower : ScrollerModule
{
    private SceneObject? followed;

    [NotStored] public ItemMover Mover = null!;

    public override void Execute()
    {
        var selected = RemoteControl.Selected;
        if (selected == followed || Mover.IsScrolling) return;
        followed = selected;
        for (var part = selected?.Transform; part is not null; part = part.Parent)
            if (Mover.Content.Settings.Items.IndexOf(part) is >= 0 and var item) Mover.BringToAnchor(item);
    }
}
