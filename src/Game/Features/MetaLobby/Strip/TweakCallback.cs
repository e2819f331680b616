namespace Pexil.Game;

/// <summary>Tells which card has come to rest in the middle.</summary>
public sealed class TweakCallback : ScrollerModule
{
    public ContentContainer ContentContainer = null!;
    public TouchInput TouchInput = null!;
    public HorizontalMover HorizontalMover = null!;
    public float MinDistanceToAnchor = 0.1f;
    public ScrollerType ScrollerType;

    private Transform? selectedItem;

    /// <summary>Once for each new item.</summary>
    public event EventHandler<Transform>? OnSelectCenterItem;

    /// <summary>In every frame of rest.</summary>
    public event EventHandler<Transform>? OnEndedTweak;

    private bool NoInput => !TouchInput.IsTouched && !TouchInput.IsSwiping;

    private bool IsAnchored(Transform item)
    {
        var way = ContentContainer.Settings.Anchor.Position - item.Position;
        return MathF.Abs(ScrollerType == ScrollerType.Horizontal ? way.X : way.Y) < MinDistanceToAnchor;
    }

    public override void Execute()
    {
        if (!NoInput || HorizontalMover.IsScrolling) return;
        if (ContentContainer.ClosestToAnchorItem is not { } item || !IsAnchored(item)) return;
        OnEndedTweak?.Invoke(this, item);
        if (selectedItem == item) return;
        selectedItem = item;
        OnSelectCenterItem?.Invoke(this, item);
    }
}
