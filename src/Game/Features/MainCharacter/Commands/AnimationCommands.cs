namespace Pexil.Game;

/// <summary>The character comes in.</summary>
public sealed class AppearCommand : IMainCharacterCommand
{
    public Task Execute(MainCharacter character) => character.PlayAnimation(MainCharacterAnimationName.Appear, withLypSync: false);
}

/// <summary>Plays an animation to its end.</summary>
public sealed class PlayAnimationCommand(MainCharacterAnimationName animationName, bool reset = true) : IMainCharacterCommand
{
    public MainCharacterAnimationName AnimationName => animationName;
    public bool Reset => reset;

    public Task Execute(MainCharacter character)
    {
        if (reset) character.ResetAnimator();
        return character.PlayAnimation(animationName, withLypSync: false);
    }
}

/// <summary>Changes to an animation and goes on at once.</summary>
public sealed class ChangeAnimationCommand(MainCharacterAnimationName animationName, bool reset = true) : IMainCharacterCommand
{
    public MainCharacterAnimationName AnimationName => animationName;
    public bool Reset => reset;

    public Task Execute(MainCharacter character)
    {
        if (reset) character.ResetAnimator();
        character.PlayAnimation(animationName, withLypSync: false).Forget();
        return Task.CompletedTask;
    }
}
