namespace Pexil.OlderScenes;

/// <summary>Says a line with one long gesture.</summary>
public sealed class LongSpeakCommand(MainCharacterAudioClip clip, MainCharacterAudioProvider audioProvider) : IMainCharacterCommand
{
    public async Task Execute(MainCharacter character)
    {
        var line = await audioProvider.LoadClip(clip);
        character.PlayAnimation(MainCharacterAnimationName.LongSpeak, withLypSync: false).Forget();
        await character.PlayAudio(line, muteOther: true);
    }
}
