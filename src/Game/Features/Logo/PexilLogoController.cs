namespace Pexil.Game;

/// <summary>Plays the logo and tells how it goes. After a short while a touch may end it.</summary>
public sealed class PexilLogoController : Component
{
    private double startTime;

    public float CanSkipAfter = 0.5f;

    /// <summary>The film. Without one only a touch leads on.</summary>
    public ClipPlayer? playableDirector;

    public event Action? LogoStarted;
    public event Action? LogoSkipped;
    public event Action? LogoFinished;
    public event Action? LogoClosed;

    /// <summary>Ends the film early, with everything where it stands at its end. LogoLifecycle calls it when a touch may skip the logo.</summary>
    public void Stop()
    {
        if (!playableDirector.IsLive()) return;
        playableDirector.Stop();
        if (playableDirector.DefaultClip is { } film) film.Sample(playableDirector.Owner, film.Length);
    }

    /// <summary>Called by the film.</summary>
    public void PlaySound(string name) => Audio.PlaySound(name);

    protected override void Enabled()
    {
        if (playableDirector is not null) playableDirector.Stopped += Finish;
    }

    protected override void FirstFrame()
    {
        startTime = Clock.Time;
        LogoStarted?.Invoke();
    }

    protected override void Frame()
    {
        if (IsSkipTriggered()) LogoSkipped?.Invoke();
    }

    protected override void Disabled()
    {
        if (playableDirector is not null) playableDirector.Stopped -= Finish;
    }

    protected override void Destroyed() => LogoClosed?.Invoke();

    private bool IsSkipTriggered() => Clock.Time > startTime + CanSkipAfter && InputMT.HasBegun;

    private void Finish(ClipState film)
    {
        if (IsRunning) LogoFinished?.Invoke();
    }
}
