namespace Pexil.Game;

/// <summary>Moves the strip by one card. At the strip's end there is none.</summary>
public sealed class ArrowButton : ScrollableButton, IHasOwnKey
{
    private static readonly Vector3 hideScale = Vector3.UnitZ;

    public ScrollDirection ScrollDirection;
    public HorizontalMover HorizontalMover = null!;
    public ContentContainer ContentContainer = null!;
    public TweakCallback TweakCallback = null!;
    public HorizontalTweaker HorizontalTweaker = null!;
    public float HideShowDuration = 0.5f;

    private Vector3 defaultScale;
    private BoxCollider2D collider = null!;

    /// <summary>The arrow is hidden, or on its way there.</summary>
    public bool IsHidden { get; private set; }

    public void CheckHideOrShowButton(object? sender, Transform itemClosestToAnchor)
    {
        var items = ContentContainer.Settings.Items;
        var index = items.IndexOf(itemClosestToAnchor);
        var isLast = ScrollDirection switch
        {
            ScrollDirection.Left => index == 0,
            ScrollDirection.Right => index >= items.Count - HorizontalTweaker.Settings.MaxItemsRightToAnchor,
            _ => IsHidden,
        };
        if (isLast) Hide();
        else Show();
    }

    public void Hide() => SetHidden(hidden: true, hideScale);

    public void Show() => SetHidden(hidden: false, defaultScale);

    protected override void FirstFrame()
    {
        (collider, defaultScale) = (Owner.Need<BoxCollider2D>(), Transform.LocalScale);
        TweakCallback.OnEndedTweak += CheckHideOrShowButton;
        if (ContentContainer.ClosestToAnchorItem is { } item) CheckHideOrShowButton(this, item);
    }

    protected override Task ButtonAction()
    {
        HorizontalMover.ScrollOneItem(ScrollDirection);
        return Task.CompletedTask;
    }

    // Asked in every frame of rest: only a change begins a movement.
    private void SetHidden(bool hidden, Vector3 scale)
    {
        if (IsHidden == hidden) return;
        IsHidden = hidden;
        collider.IsEnabled = !hidden;
        Tween.Scale(Transform, scale, HideShowDuration).With(Ease.OutQuad);
    }
}
