namespace Pexil.Game;

/// <summary>Plays the character's animations by name, one after the other.</summary>
public sealed class MainCharacterAnimator : NarvoSceneComponent
{
    public Animator Animator = null!;

    private readonly NarvoCancellationTokenSource cancellationTokenSource = new();

    // The token of the running flow. All that the flow awaits sees it, and nothing else does.
    private readonly AsyncLocal<CancellationToken?> flow = new();

    private IReadOnlyDictionary<MainCharacterAnimationName, MainCharacterAnimation> animationCommands = null!;
    private IMainCharacterLipSyncPlayer lipSyncPlayer = null!;
    private MainCharacterAnimationName currentAnimationName;

    /// <summary>
    /// Another one after every stop. A flow keeps the one with which it began: once stopped, it neither moves nor speaks again,
    /// whatever it waited for.
    /// </summary>
    public CancellationToken CancellationToken => IsDestroyed ? new(true) : flow.Value ?? cancellationTokenSource.Token;

    private MainCharacterAnimation? CurrentAnimation => GetAnimation(currentAnimationName);

    [Inject]
    public void Construct(IReadOnlyDictionary<MainCharacterAnimationName, MainCharacterAnimation> animationCommands, IMainCharacterLipSyncPlayer lipSyncPlayer) =>
        (this.animationCommands, this.lipSyncPlayer) = (animationCommands, lipSyncPlayer);

    public MainCharacterAnimation? GetAnimation(MainCharacterAnimationName name) => animationCommands.GetValueOrDefault(name);

    /// <summary>Whether the figure is in that animation's state right now.</summary>
    public bool IsCurrentAnimation(MainCharacterAnimationName name) => Animator.IsTag(animationCommands[name].AnimationStateName, 0);

    /// <summary>All that the calling method does from now on is one flow.</summary>
    public void BeginFlow() => flow.Value = cancellationTokenSource.Token;

    public async Task PlayAnimation(MainCharacterAnimationName animationName, bool withLipSync)
    {
        var next = animationCommands[animationName];
        var cancellationToken = CancellationToken;
        cancellationToken.ThrowIfCancellationRequested();
        Animator.Speed = 1;
        // Animations that share a parameter overwrite each other.
        if (CurrentAnimation is { } current && current.AnimationParameter != next.AnimationParameter)
        {
            current.Stop();
            await current.WaitAnimationEnd();
            cancellationToken.ThrowIfCancellationRequested();
        }

        currentAnimationName = animationName;
        if (withLipSync && lipSyncPlayer.MayPlayWithLipSync(next)) await lipSyncPlayer.PlayWithLipSync(next, Animator, cancellationToken);
        else await next.PLay(Animator, cancellationToken);
    }

    public void StopCurrentAnimation()
    {
        CurrentAnimation?.Stop();
        lipSyncPlayer.Stop(Animator);
    }

    public void Stop()
    {
        cancellationTokenSource.Cancel();
        StopCurrentAnimation();
        ResetParameters();
    }

    public void Pause()
    {
        Animator.Speed = 0;
        CurrentAnimation?.Pause();
    }

    public void Resume()
    {
        Animator.Speed = 1;
        CurrentAnimation?.Resume();
    }

    public void ResetParameters() => Animator.ResetParameters();

    protected override void Destroyed() => Stop();
}
