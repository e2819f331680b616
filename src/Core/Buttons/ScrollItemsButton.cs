namespace Pexil.Core;

/// <summary>Scrolls a row by one item.</summary>
public sealed class ScrollItemsButton : UIButton
{
    public HorizontalMover Mover = null!;
    public ScrollDirection Direction;

    protected override Task OnClick()
    {
        Mover.ScrollOneItem(Direction);
        return Task.CompletedTask;
    }
}
