namespace Pexil.Core;

/// <summary>A button: a short effect, then its action, then the click and the word that it was clicked.</summary>
public abstract class UIButton : Component
{
    /// <summary>If a scene names none, the one beside the button.</summary>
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
