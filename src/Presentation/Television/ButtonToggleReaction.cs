namespace Pexil.Presentation;

/// <summary>Each press switches between two objects.</summary>
public sealed class ButtonToggleReaction : Component
{
    public bool isOn;
    public SceneObject? objOn, objOff;

    /// <summary>Switches only what is seen of them.</summary>
    public bool toggleRenderer;

    public void SetState(bool state)
    {
        isOn = state;
        Show(objOn, state);
        Show(objOff, !state);
    }

    public void OnMouseDownMT() => SetState(!isOn);

    protected override void Enabled() => SetState(isOn);

    private void Show(SceneObject? o, bool isShown)
    {
        if (!o.IsLive()) return;
        if (!toggleRenderer) o.IsOn = isShown;
        else if (o.Get<Renderer>() is { } renderer) renderer.IsEnabled = isShown;
    }
}
