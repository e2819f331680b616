namespace Pexil.Game;

/// <summary>
/// Keeps in sight what was laid out for a wider window: when the window gets narrower, its picture gets lower, and above it there is more sky.
/// Otherwise a round's outer boxes would be out of reach. A width for which nothing was laid out is forgotten.
/// </summary>
public sealed class WidestView : Component
{
    private float aspect;
    private Camera? above;

    protected override void Wake() => Keep();

    // What is dragged or flies out of the picture is seen in the sky above it, too. Not only a new window size moves the picture, a banner does, too.
    protected override void Late()
    {
        var main = Owner.Need<Camera>();
        var (picture, room) = (main.PixelRect, Screen.Height - main.PixelRect.YMax);
        if (room < 1 && above is null) return;
        above ??= new SceneObject("Above", Transform).Add<Camera>();
        above.IsEnabled = room >= 1;
        (above.Depth, above.Mask, above.Background) = (main.Depth, main.Mask, main.Background);
        above.FrameRect = new(0, picture.YMax / Screen.Height, 1, room / Screen.Height);
        above.HalfHeight = main.HalfHeight * room / picture.Height;
        above.Transform.LocalPosition = new(0, main.HalfHeight + above.HalfHeight, 0);
    }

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
