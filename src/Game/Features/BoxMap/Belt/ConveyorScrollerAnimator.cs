namespace Pexil.Game;

/// <summary>Turns the rollers and moves the belt's seams with the boxes: the clip runs once through over two gaps, forwards or backwards.</summary>
public sealed class ConveyorScrollerAnimator : NarvoSceneComponent
{
    private const string AnimationName = "KONVEER";

    private ConveyorScrollerModules conveyorScrollerModules = null!;
    private ConveyorScroller scroller = null!;
    private ClipState animationState = null!;
    private Transform? trackBox;
    private float leftBoxOnScreenX, rightBoxOnScreenX, length;

    public ClipPlayer Animation = null!;

    [Inject]
    public void Construct(ConveyorScrollerModules conveyorScrollerModules, ConveyorScroller scroller)
    {
        (this.conveyorScrollerModules, this.scroller) = (conveyorScrollerModules, scroller);
        animationState = Animation[AnimationName] ?? throw new InvalidOperationException($"{this} has no clip '{AnimationName}'");
        scroller.OnSetup += Setup;
        if (scroller.IsSetup) Setup(this, EventArgs.Empty);
    }

    // All boxes have moved by then: the belt is never a frame behind them.
    protected override void Late()
    {
        if (!trackBox.IsLive()) return;
        var x = (trackBox.Position.X - leftBoxOnScreenX) % length;
        if (x < 0) x += length;
        animationState.Time = x / length;
        animationState.IsEnabled = true;
        Animation.Sample();
        animationState.IsEnabled = false;
    }

    protected override void Destroyed() => scroller.OnSetup -= Setup;

    private void Setup(object? sender, EventArgs args)
    {
        Animation.Play(AnimationName);
        var items = conveyorScrollerModules.ContentContainer.Settings.Items;
        // A language that is still being added may have only a box or two: its belt stands still.
        if (items.Count < 3) return;
        trackBox = items[0];
        (leftBoxOnScreenX, rightBoxOnScreenX) = (items[0].Position.X, items[2].Position.X);
        length = rightBoxOnScreenX - leftBoxOnScreenX;
    }
}
