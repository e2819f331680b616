namespace Pexil.Game;

/// <summary>A tapped character that stands idle purrs, laughs or jumps, never the same twice in a row.</summary>
public sealed class MainCharacterTapReaction(MainCharacterTapReactionData data)
{
    private MainCharacterAnimationName currentAnimation;

    /// <summary>Draws the next one.</summary>
    public MainCharacterAnimationName RandomAnimation =>
        currentAnimation = data.Animations.RandomOther(currentAnimation);

    public Task Execute(MainCharacter mainCharacter)
    {
        if (!mainCharacter.Animator.IsCurrentAnimation(MainCharacterAnimationName.Idle)) return Task.CompletedTask;
        var animation = RandomAnimation;
        mainCharacter.Stop();
        mainCharacter.PlayAnimation(animation, withLypSync: false).Forget();
        return Task.CompletedTask;
    }
}
