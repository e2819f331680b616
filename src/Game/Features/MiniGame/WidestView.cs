namespace Pexil.Game;

/// <summary>
/// Keeps in sight what was laid out for a wider window: when the window gets narrower, its picture gets lower, and above it there is more sky.
/// Otherwise a round's outer boxes would be out of reach. A width for which nothing was laid out is forgotten.
/// </summary>
public sealed class WidestView : Component
{
    private float aspect;

    protected override void Wake() => Keep();

    /// <summary>Something is laid out for the present width, and stays where it is.</summary>
    public void Keep() => aspect = Math.Max(aspect, Screen.Aspect);

    /// <summary>All that was laid out is hidden from now on, by something that fits any window.</summary>
    public void Forget()
    {
        aspect = 0;
        Fit();
    }

    public void Fit()
    {
        var height = Math.Min(Screen.Aspect / aspect, 1);
        Owner.Need<Camera>().FrameRect = new(0, 0, 1, height);
    }
}
