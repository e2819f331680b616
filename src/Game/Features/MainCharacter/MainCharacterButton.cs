namespace Pexil.Game;

/// <summary>What a tap on the character does in its scene. One reaction at a time.</summary>
public abstract class MainCharacterButton : NarvoSceneComponent
{
    public TouchReaction BounceTouch = null!;

    /// <summary>After every tap, also one that came during the last reaction.</summary>
    public event EventHandler? OnClicked;

    protected abstract Task OnClick();

    public async Task OnMouseUpAsButtonMT()
    {
        await BounceTouch.ClickEffect(OnClick);
        OnClicked?.Invoke(this, EventArgs.Empty);
    }
}
