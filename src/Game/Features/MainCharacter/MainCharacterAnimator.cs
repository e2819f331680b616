namespace Pexil.Game;

/// <summary>Plays the character's animations by name, one after the other.</summary>
public sealed class MainCharacterAnimator : NarvoSceneComponent
{
    public Animator Animator = null!;

    private readonly NarvoCancellationTokenSource cancellationTokenSource = new();
    private IReadOnlyDictionary<MainCharacterAnimationName, MainCharacterAnimation> animationCommands = null!;
    private IMainCharacterLipSyncPlayer lipSyncPlayer = null!;
    private MainCharacterAnimationName currentAnimationName;

    public CancellationToken CancellationToken => cancellationTokenSource.Token;

    private MainCharacterAnimation? CurrentAnimation => GetAnimation(currentAnimationName);

    [Inject]
    public void Construct(IReadOnlyDictionary<MainCharacterAnimationName, MainCharacterAnimation> animationCommands, IMainCharacterLipSyncPlayer lipSyncPlayer) =>
        (this.animationCommands, this.lipSyncPlayer) = (animationCommands, lipSyncPlayer);

    public MainCharacterAnimation? GetAnimation(MainCharacterAnimationName name) => animationCommands.GetValueOrDefault(name);

    /// <summary>Whether the figure is in that animation's state right now.</summary>
    public bool IsCurrentAnimation(MainCharacterAnimationName name) => Animator.IsTag(animationCommands[name].AnimationStateName, 0);

    public async Task PlayAnimation(MainCharacterAnimationName animationName, bool withLipSync)
    {
        var next = animationCommands[animationName];
        Animator.Speed = 1;
        // Animations that share a parameter overwrite each other.
        if (CurrentAnimation is { } current && current.AnimationParameter != next.AnimationParameter)
        {
            current.Stop();
            await current.WaitAnimationEnd();
        }

        currentAnimationName = animationName;
        if (withLipSync && lipSyncPlayer.MayPlayWithLipSync(next)) await lipSyncPlayer.PlayWithLipSync(next, Animator, CancellationToken);
        else await next.PLay(Animator, CancellationToken);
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
