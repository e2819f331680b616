namespace Pexil.Game;

/// <summary>Moves the mouth during gestures that don't do so themselves.</summary>
public interface IMainCharacterLipSyncPlayer
{
    bool MayPlayWithLipSync(MainCharacterAnimation animation);

    /// <summary>Ends with the animation.</summary>
    Task PlayWithLipSync(MainCharacterAnimation animation, Animator animator, CancellationToken cancellationToken);

    Task Stop(Animator animator);
}

public sealed class MainCharacterLipSyncPlayer : IMainCharacterLipSyncPlayer
{
    private const string LipSyncParameter = MainCharacterAnimationCommandMapFactory.TalkingParameter;
    private const int DefaultParameterValue = 0;

    private readonly List<int> parameterValues = [1, 2, 3, 4];
    private int lastParameterValue;
    private MainCharacterAnimation? currentAnimation;

    /// <summary>The gesture that the mouth goes with now. One that was stopped lasts on, and must not end the next.</summary>
    private Task? currentPlay;

    public bool MayPlayWithLipSync(MainCharacterAnimation animation) => animation.AnimationParameter != LipSyncParameter;

    public async Task PlayWithLipSync(MainCharacterAnimation animation, Animator animator, CancellationToken cancellationToken)
    {
        currentAnimation = animation;
        var play = currentPlay = animation.PLay(animator, cancellationToken);
        await animation.WaitAnimationStart();
        // A gesture that was cut off before it began must not leave the mouth moving.
        if (currentPlay == play && !cancellationToken.IsCancellationRequested && animator.Get<int>(LipSyncParameter) == DefaultParameterValue)
        {
            lastParameterValue = parameterValues.RandomOther(lastParameterValue);
            animator.Set(LipSyncParameter, lastParameterValue);
        }

        await play;
        if (currentPlay == play) await Stop(animator);
    }

    public Task Stop(Animator animator)
    {
        currentPlay = null;
        currentAnimation?.Stop();
        animator.Set(LipSyncParameter, DefaultParameterValue);
        return Task.CompletedTask;
    }
}
