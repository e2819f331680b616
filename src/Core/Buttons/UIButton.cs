namespace Pexil.Core;

/// <summary>A button. A click plays a short effect, runs the button's action, makes a sound and raises <see cref="OnClicked"/>.</summary>
public abstract class UIButton : Component
{
    /// <summary>The effect of a click. If the scene names none, it is the one on the button's own object.</summary>
    public TouchReaction BounceTouch = null!;

    public event EventHandler? OnClicked;

    /// <summary>The button's action.</summary>
    protected abstract Task OnClick();

    /// <summary>Sent when a press that began on this object ends on it.</summary>
    public virtual async Task OnMouseUpAsButtonMT()
    {
        BounceTouch ??= Owner.Need<TouchReaction>();
        await BounceTouch.ClickEffect(OnClick);
        Audio.PlayClick(1);
        OnClicked?.Invoke(this, EventArgs.Empty);
    }
}

/// <summary>For buttons whose only work is done by those who listen.</summary>
public sealed class EmptyButton : UIButton
{
    protected override Task OnClick() => Task.CompletedTask;
}
