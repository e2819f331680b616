namespace Pexil.Game;

/// <summary>
/// Keeps in sight what was laid out for a wider window: when the window gets narrower, its camera leaves bars above and below.
/// Otherwise a round's outer boxes would be out of reach.
/// </summary>
public sealed class WidestView : Component
{
    private float aspect;

    protected override void Wake() => Fit();

    public void Fit()
    {
        aspect = Math.Max(aspect, Screen.Aspect);
        var height = Screen.Aspect / aspect;
        Owner.Need<Camera>().FrameRect = new(0, (1 - height) / 2, 1, height);
    }
}
