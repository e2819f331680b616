namespace Pexil.Core;

/// <summary>Moves on by an item when nobody has touched for a while.</summary>
public sealed class AutoScroll : ScrollerModule
{
    private float idle;

    public TouchInput Input = null!;
    public HorizontalMover Mover = null!;
    public AutoScrollSettings Settings = new();

    public override void Execute()
    {
        if (!Settings.Enabled) return;
        idle = Mover.IsScrolling || Input.IsTouched || Input.IsSwiping ? 0 : idle + Clock.Delta;
        if (idle < Settings.Timeout) return;
        Mover.ScrollOneItem(Settings.Direction);
        idle = 0;
    }
}

/// <summary>Tells of the item that rests on the anchor.</summary>
public abstract class RestCallback : ScrollerModule
{
    private Transform? selectedItem;

    public ContentContainer ContentContainer = null!;
    public TouchInput TouchInput = null!;
    public float MinDistanceToAnchor = 0.1f;
    public ScrollerType ScrollerType;

    /// <summary>Once for each new item that comes to rest.</summary>
    public event EventHandler<Transform>? OnSelectCenterItem;

    /// <summary>In every frame of rest.</summary>
    public event EventHandler<Transform>? OnEndedTweak;

    protected abstract ItemMover Moves { get; }

    public override void Execute()
    {
        if (TouchInput.IsSwiping || TouchInput.IsTouched || Moves.IsScrolling) return;
        if (ScrollerType is not (ScrollerType.Horizontal or ScrollerType.Vertical)) throw new InvalidOperationException($"{ScrollerType} is no kind of scroller");
        var item = ContentContainer.ClosestToAnchorItem!;
        var axis = (int)ScrollerType;
        if (MathF.Abs(ContentContainer.Settings.Anchor.Position[axis] - item.Position[axis]) >= MinDistanceToAnchor) return;
        OnEndedTweak?.Invoke(this, item);
        if (selectedItem == item) return;
        selectedItem = item;
        OnSelectCenterItem?.Invoke(this, item);
    }
}

/// <summary>Tells of an item that has come to rest, in content without ends.</summary>
public sealed class TweakCallback : RestCallback
{
    public RepeatingHorizontalMover RepeatingHorizontalMover = null!;
    protected override ItemMover Moves => RepeatingHorizontalMover;
}

/// <summary>Drops items that the game has destroyed; stands before what reads their places.</summary>
public sealed class RemoveDestroyedItemsFromContainer : ScrollerModule
{
    public ContentContainer Container = null!;

    public override void Execute()
    {
        if (Container.Settings.Items.Exists(static i => !i.IsLive()))
            Container.Settings.Items = Container.Settings.Items.FindAll(static i => i.IsLive());
    }
}
