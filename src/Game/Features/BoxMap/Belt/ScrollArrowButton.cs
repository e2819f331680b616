namespace Pexil.Game;

/// <summary>Moves the belt by one box.</summary>
public sealed class ScrollArrowButton : UIButton, IHasOwnKey
{
    private ConveyorScroller scroller = null!;

    public ScrollDirection ScrollDirection;

    [Inject]
    public void Construct(ConveyorScroller scroller) => this.scroller = scroller;

    protected override Task OnClick()
    {
        scroller.ScrollOneItem(ScrollDirection);
        return Task.CompletedTask;
    }
}
