namespace Pexil.Game;

/// <summary>A tapped character that stands idle and has nothing to say purrs, laughs or jumps, never the same twice in a row.</summary>
public sealed class MainCharacterTapReaction(MainCharacterTapReactionData data)
{
    private MainCharacterAnimationName currentAnimation;

    /// <summary>Draws the next one.</summary>
    public MainCharacterAnimationName RandomAnimation =>
        currentAnimation = data.Animations.RandomOther(currentAnimation);

    public Task Execute(MainCharacter mainCharacter)
    {
        if (mainCharacter.IsWaitingForChild && mainCharacter.Animator.IsCurrentAnimation(MainCharacterAnimationName.Idle))
            mainCharacter.PlayAnimation(RandomAnimation, withLypSync: false).Forget();
        return Task.CompletedTask;
    }
}
