namespace Pexil.Game;

/// <summary>Gestures that go with speech, one after the other until they are stopped. One speech at a time in the whole game.</summary>
public sealed class MainCharacterTalkAnimationsPlayer
{
    /// <summary>The speech that goes on now. A loop that is still in its last gesture ends when another one has taken over.</summary>
    private object? speech;

    private MainCharacterAnimationName lastAnimationName;

    /// <summary>The character says a line, while all else is silent unless told otherwise. Gestures go with it and end with it.</summary>
    public async Task Speak(
        MainCharacter character, Func<Task<AudioClip>> loadLine, List<MainCharacterAnimationName> startAnimations, List<MainCharacterAnimationName> talkAnimations,
        bool muteOther = true)
    {
        var line = await loadLine();
        // A view may have opened meanwhile, and another language may be chosen there.
        while (character.IsPaused)
        {
            await Wait.Until(() => !character.IsPaused, character.CancellationToken);
            line = await loadLine();
        }

        character.CancellationToken.ThrowIfCancellationRequested();
        Play(character, startAnimations, talkAnimations).Forget();
        await character.PlayAudio(line, muteOther);
        await Stop(character);
    }

    /// <summary>Ends after <see cref="Stop"/>, with the gesture then playing.</summary>
    /// <param name="startAnimations">One of them opens the speech; there may be none.</param>
    public async Task Play(MainCharacter character, List<MainCharacterAnimationName>? startAnimations, List<MainCharacterAnimationName> talkAnimations)
    {
        var own = speech = new();
        if (startAnimations is { Count: > 0 }) await character.PlayAnimation(startAnimations.RandomItem(), withLypSync: true);
        while (speech == own)
        {
            await Wait.UntilLater(() => !character.IsPaused, character.CancellationToken);
            if (speech != own) return;
            lastAnimationName = talkAnimations.RandomOther(lastAnimationName);
            await character.PlayAnimation(lastAnimationName, withLypSync: true);
        }
    }

    public Task Stop(MainCharacter character)
    {
        if (speech is not null) character.StopCurrentAnimation();
        speech = null;
        return Task.CompletedTask;
    }
}
