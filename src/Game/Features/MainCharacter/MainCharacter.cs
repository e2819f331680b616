namespace Pexil.Game;

/// <summary>The talking guide of the game: what commands and scenes ask it to do.</summary>
public sealed class MainCharacter : NarvoSceneComponent
{
    public MainCharacterAnimator Animator = null!;

    private MainCharacterAudioPlayer audioPlayer = null!;
    private MainCharacterAnimationSoundsData animationSoundsData = null!;

    [NotStored] public bool IsPaused;

    public event EventHandler? OnPaused;
    public event EventHandler? OnResumed;

    /// <summary>It has said all it had to, and the child is next. A tap may make it play then; at any other time it would take a line away.</summary>
    public bool IsWaitingForChild { get; internal set; }

    /// <summary>A stop cancels it, and the next flow gets a new one. The flow that was stopped keeps the cancelled one.</summary>
    public CancellationToken CancellationToken => Animator.CancellationToken;

    /// <summary>What it says now, or said last.</summary>
    public AudioSource? Voice => audioPlayer.CurrentSource.Live();

    [Inject]
    public void Construct(MainCharacterAudioPlayer audioPlayer, MainCharacterAnimationSoundsData animationSoundsData) =>
        (this.audioPlayer, this.animationSoundsData) = (audioPlayer, animationSoundsData);

    /// <summary>Ends with the animation, not with its sound.</summary>
    public Task PlayAnimation(MainCharacterAnimationName animationName, bool withLypSync)
    {
        if (animationSoundsData.Sounds.TryGetValue(animationName, out var sound)) PlayAudio(sound, muteOther: false).Forget();
        return Animator.PlayAnimation(animationName, withLypSync);
    }

    /// <summary>One sound at a time: a new one cuts the old.</summary>
    public Task PlayAudio(AudioClip clip, bool muteOther) => audioPlayer.Play(clip, CancellationToken, muteOther);

    /// <summary>Cuts the present line short. The code that awaits it goes on as if it had been heard.</summary>
    public void EndLine() => audioPlayer.EndLine();

    /// <summary>Awaits something that is up to the child. Meanwhile <see cref="IsWaitingForChild"/> is true.</summary>
    public async Task WaitForChild(Task wait)
    {
        IsWaitingForChild = true;
        try
        {
            await wait;
        }
        finally
        {
            IsWaitingForChild = false;
        }
    }

    public void StopCurrentAnimation() => Animator.StopCurrentAnimation();

    public void ResetAnimator() => Animator.ResetParameters();

    public void Pause()
    {
        audioPlayer.Pause();
        Animator.Pause();
        IsPaused = true;
        OnPaused?.Invoke(this, EventArgs.Empty);
    }

    public void Resume()
    {
        audioPlayer.Resume();
        Animator.Resume();
        IsPaused = false;
        OnResumed?.Invoke(this, EventArgs.Empty);
    }

    /// <summary>Ends whatever it does and says, and with that the flow that asked for it.</summary>
    public void Stop()
    {
        audioPlayer.Stop();
        Animator.Stop();
        ResetAnimator();
    }

    protected override void Destroyed()
    {
        audioPlayer.Stop();
        Animator.Stop();
    }
}
