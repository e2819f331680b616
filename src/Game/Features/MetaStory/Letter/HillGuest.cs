namespace Pexil.Game;

/// <summary>The letter's animal looks over the hill while the main character tells about it. Touched, it ducks and looks again.</summary>
public sealed class HillGuest : NarvoSceneComponent
{
    public const float HideDuration = 0.3f;

    private Tween? rise;

    // Only what is seen can be touched.
    private Collider touch = null!;
    private bool isGone;

    public float Height = 500, Delay = 1.5f;

    [Inject]
    public void Construct(LetterAnimalsData data, MetaLettersService metaLettersService) => Height += data.Animals[metaLettersService.CurrentLetter.Character].Climb;

    /// <summary>The animal goes down behind the hill for good.</summary>
    public void Duck()
    {
        isGone = true;
        Hide();
    }

    public void OnMouseDownMT()
    {
        if (isGone || rise is { IsActive: true }) return;
        Hide();
        Rise(0.6f);
    }

    protected override void Wake()
    {
        touch = Owner.Need<Collider>();
        touch.IsEnabled = false;
    }

    protected override void FirstFrame() => Rise(Delay);

    private void Rise(float delay) =>
        rise = Tween.MoveLocal(Transform, new(0, Height, 0), 0.6f).After(delay).With(Ease.OutBack).Then(() => touch.IsEnabled = !isGone);

    private void Hide()
    {
        touch.IsEnabled = false;
        rise?.Stop();
        Tween.MoveLocal(Transform, Vector3.Zero, HideDuration).With(Ease.InQuad);
    }
}
