namespace Pexil.Game;

/// <summary>
/// One animation of one character: sets a parameter of the animator, waits until the figure is in the animation's state,
/// and holds it for a time.
/// </summary>
public abstract class MainCharacterAnimation(string animationStateName, string animationParameter, float duration)
{
    private Countdown? timer;

    /// <summary>The tag of the states in which the figure does this.</summary>
    public string AnimationStateName => animationStateName;

    public string AnimationParameter => animationParameter;
    public float Duration => duration;

    protected Animator Animator { get; private set; } = null!;
    public CancellationToken CancellationToken { get; private set; }
    public bool IsStopped { get; private set; }
    public bool IsPaused { get; private set; }

    private bool IsInState => Animator.IsTag(AnimationStateName, 0);

    protected abstract Task Execute();

    public Task PLay(Animator animator, CancellationToken cancellationToken)
    {
        (Animator, CancellationToken, IsStopped, IsPaused) = (animator, cancellationToken, false, false);
        return Execute();
    }

    public virtual void Stop() => IsStopped = true;

    public void Pause()
    {
        IsPaused = true;
        timer?.Pause();
    }

    public void Resume()
    {
        IsPaused = false;
        timer?.Resume();
    }

    /// <summary>Ends too if the animation is stopped before the figure is in its state.</summary>
    public Task WaitAnimationStart() => WaitCalmly(() => (IsStopped || IsInState) && !IsPaused);

    public Task WaitAnimationEnd() => WaitCalmly(() => (IsStopped || !IsInState) && !IsPaused);

    /// <summary>Throws an <see cref="OperationCanceledException"/> when it is cancelled.</summary>
    protected Task WaitDelay(float seconds) => (timer = new(seconds)).Run(CancellationToken);

    // When they are cancelled, these waits end without an exception. What their callers do next throws it.
    private async Task WaitCalmly(Func<bool> condition)
    {
        try
        {
            await Wait.UntilLater(condition, CancellationToken);
        }
        catch (OperationCanceledException)
        {
        }
    }
}

/// <summary>Held as long as a parameter is true.</summary>
public sealed class BoolAnimation(string animationStateName, string animationParameter, float duration)
    : MainCharacterAnimation(animationStateName, animationParameter, duration)
{
    protected override async Task Execute()
    {
        Animator.Set(AnimationParameter, true);
        await WaitAnimationStart();
        await WaitDelay(Duration);
        Animator.Set(AnimationParameter, false);
    }

    public override void Stop()
    {
        base.Stop();
        Animator?.Set(AnimationParameter, false);
    }
}

/// <summary>One of several that share a parameter. It goes on until another value is set.</summary>
public sealed class IntegerAnimation(string animationStateName, string animationParameter, float duration, int value, int defaultValue)
    : MainCharacterAnimation(animationStateName, animationParameter, duration)
{
    protected override async Task Execute()
    {
        Animator.Set(AnimationParameter, value);
        await WaitAnimationStart();
        await WaitDelay(Duration);
    }

    public override void Stop()
    {
        base.Stop();
        Animator?.Set(AnimationParameter, defaultValue);
    }
}

/// <summary>Runs through once and ends by itself.</summary>
public sealed class TriggerAnimation(string animationStateName, string animationParameter, float duration)
    : MainCharacterAnimation(animationStateName, animationParameter, duration)
{
    protected override Task Execute()
    {
        Animator.Trigger(AnimationParameter);
        return WaitDelay(Duration);
    }
}
