namespace Pexil.Core;

/// <summary>A button on an item of a scroller: a drag that begins on it moves the content and does not press it.</summary>
public class ScrollableButton : UIButton
{
    private Camera? camera;
    private Vector2 pressPoint;

    /// <summary>The longest way between press and release that still is a click.</summary>
    public float ValidSwipeDistance;

    public void OnMouseDownMT() => pressPoint = Pointer;

    public override Task OnMouseUpAsButtonMT() => Vector2.Distance(pressPoint, Pointer) > ValidSwipeDistance ? Task.CompletedTask : base.OnMouseUpAsButtonMT();

    protected override Task OnClick() => ButtonAction();

    protected virtual Task ButtonAction() => Task.CompletedTask;

    protected override void Wake() => camera = Camera.Main;

    private Vector2 Pointer
    {
        get
        {
            var world = InputMT.PointerIn((camera ?? Camera.Main)!);
            return world.To2D();
        }
    }
}

/// <summary>Runs one action for each click that it accepts.</summary>
public abstract class LockUIScrollableButton : ScrollableButton
{
    protected sealed override Task ButtonAction() => OnUnlockedClick();

    protected virtual Task OnUnlockedClick() => Task.CompletedTask;
}
