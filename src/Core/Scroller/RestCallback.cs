namespace Pexil.Core;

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
