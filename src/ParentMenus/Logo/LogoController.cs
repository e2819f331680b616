using System.Collections;

namespace Pexil.ParentMenus;

/// <summary>Goes along with a logo's film. At its end, or at a touch, picture and sound fade out, and the next scene comes.</summary>
public sealed class LogoController : Component
{
    private static readonly ILog Log = LogFactory.CreateFor<LogoController>();
    private static readonly Rect WholeScreen = new(0, 0, 1, 1);

    private double startTime;
    private bool isFading;
    private Material fadeMaterialCopy = null!;

    /// <summary>What the fade waits for: a task, a condition or steps of a routine. Afterwards it waits at least a frame.</summary>
    [NotStored] public object? WaitBeforeFade, WaitAfterFade;

    /// <summary>Touches count after so many seconds.</summary>
    public float CanSkipAfter = 0.5f;

    /// <summary>From the touch to the fade.</summary>
    public float SkipDelay = 0.05f;

    public float FadeDuration = 0.125f;
    public Color FadeColor = Color.White;

    /// <summary>How much of the colour, and of the silence, is there at a part of the fade.</summary>
    public Curve FadeColorCurve = Curve.Linear(0, 0, 1, 1), FadeVolumeCurve = Curve.Linear(0, 0, 1, 1);

    /// <summary>The next scene by its place in the list of scenes; below 0 its name counts. Without either the colour stays.</summary>
    public int NextSceneIndex = -1;

    public string NextSceneName = "";

    /// <summary>Without a film only a touch leads on.</summary>
    public ClipPlayer? sequencePlayer;

    public AudioSource? audioSource;
    public Material fadeMaterial = new("Sprites/Default");

    public event Action? LogoStarted;

    // Only one of these two comes.
    public event Action? LogoSkipped;
    public event Action? LogoFinished;

    public event Action? LogoFaded;
    public event Action? LogoClosed;

    public void Fade(float delay)
    {
        isFading = true;
        StartRoutine(FadeOut(delay));
    }

    protected override void Wake() => fadeMaterialCopy = new(fadeMaterial);

    protected override void Enabled()
    {
        if (sequencePlayer.IsLive()) sequencePlayer.Stopped += OnAnimationStopped;
    }

    protected override void FirstFrame()
    {
        startTime = Clock.Time;
        LogoStarted?.Invoke();
    }

    protected override void Frame()
    {
        if (IsSkipTriggered()) OnSkip();
    }

    protected override void Disabled()
    {
        if (sequencePlayer is not null) sequencePlayer.Stopped -= OnAnimationStopped;
    }

    protected override void Destroyed()
    {
        fadeMaterialCopy.Destroy();
        LogoClosed?.Invoke();
    }

    private bool IsSkipTriggered() => Clock.Time > startTime + CanSkipAfter && InputMT.HasBegun;

    private void OnSkip()
    {
        if (isFading) return;
        Fade(SkipDelay);
        LogoSkipped?.Invoke();
    }

    private void OnAnimationStopped(ClipState film)
    {
        if (!IsRunning || isFading) return;
        Fade(0);
        LogoFinished?.Invoke();
    }

    private IEnumerator FadeOut(float delay)
    {
        if (delay > 0) yield return Wait.Seconds(delay);
        if (WaitBeforeFade is not null) yield return WaitBeforeFade;
        var start = Clock.Time;
        var volume = audioSource.Live()?.Volume ?? 0;
        StartRoutine(DrawFade());
        for (float progress = 0; progress < 1;)
        {
            progress = FadeDuration > 0 ? Math.Clamp((float)(Clock.Time - start) / FadeDuration, 0, 1) : 1;
            if (audioSource.IsLive()) audioSource.Volume = Maths.Lerp(volume, 0, FadeVolumeCurve.At(progress));
            fadeMaterialCopy.Color = Color.Lerp(FadeColor.WithAlpha(0), FadeColor, FadeColorCurve.At(progress));
            yield return null;
        }

        yield return WaitAfterFade;
        // Whatever a listener does, the next scene comes.
        LogoFaded.Raise(Log);
        if (NextSceneIndex >= 0) Scenes.Load(SceneSettings.GetSceneSettings().scenes[NextSceneIndex]);
        else if (NextSceneName != "") Scenes.Load(NextSceneName);
    }

    private IEnumerator DrawFade()
    {
        while (true)
        {
            yield return Wait.EndOfFrame();
            Immediate.Quad(WholeScreen, fadeMaterialCopy, WholeScreen);
        }
    }
}
