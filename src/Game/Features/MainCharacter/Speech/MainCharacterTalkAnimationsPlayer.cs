namespace Pexil.Game;

/// <summary>Gestures that go with speech, one after the other until they are stopped. One speech at a time in the whole game.</summary>
public sealed class MainCharacterTalkAnimationsPlayer
{
    /// <summary>The speech that goes on now. A loop that is still in its last gesture ends when another one has taken over.</summary>
    private object? speech;

    private MainCharacterAnimationName lastAnimationName;
    private bool beginsAnew;

    /// <summary>The character says a line, while all else is silent unless told otherwise. Gestures go with it and end with it.</summary>
    public async Task Speak(
        MainCharacter character, Func<Task<AudioClip>> loadLine, List<MainCharacterAnimationName> startAnimations, List<MainCharacterAnimationName> talkAnimations,
        bool muteOther = true)
    {
        var line = await LoadWhenFree();
        Play(character, startAnimations, talkAnimations).Forget();
        await character.PlayAudio(line, muteOther);
        while (beginsAnew) await character.PlayAudio(await LoadWhenFree(), muteOther);
        await Stop(character);

        async Task<AudioClip> LoadWhenFree()
        {
            var line = await loadLine();
            // A view may have opened meanwhile, and another language may be chosen there.
            while (character.IsPaused)
            {
                await Wait.Until(() => !character.IsPaused, character.CancellationToken);
                line = await loadLine();
            }

            character.CancellationToken.ThrowIfCancellationRequested();
            beginsAnew = false;
            return line;
        }
    }

    /// <summary>Another language has been chosen in the middle of a line: it is said in that one, from its beginning.</summary>
    public void BeginAnew(MainCharacter? character)
    {
        beginsAnew = true;
        character.Live()?.EndLine();
    }

    /// <summary>Ends after <see cref="Stop"/>, with the gesture then playing.</summary>
    /// <param name="startAnimations">One of them opens the speech; there may be none.</param>
    public async Task Play(MainCharacter character, List<MainCharacterAnimationName>? startAnimations, List<MainCharacterAnimationName> talkAnimations)
    {
        var thisSpeech = speech = new();
        if (startAnimations is { Count: > 0 }) await character.PlayAnimation(startAnimations.RandomItem(), withLypSync: true);
        while (speech == thisSpeech)
        {
            await Wait.UntilLater(() => !character.IsPaused, character.CancellationToken);
            if (speech != thisSpeech) return;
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
