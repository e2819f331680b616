namespace Pexil.Game;

/// <summary>Stands in for the stories until they are there: the main character says how a tapped animal's story begins.</summary>
public sealed class AnimalGreeting(
    MainCharacterShowInMetaLobby show, MainCharacterAudioProvider audioProvider, MainCharacterTalkAnimationsPlayer talkAnimationsPlayer, TalkingAnimationsData data)
{
    public static bool IsNeeded => !SceneFiles.Exists(nameof(PexilSceneName.MetaStory));

    public async Task Say(LetterCharacter letter)
    {
        if (show.MainCharacter is { } character)
            await talkAnimationsPlayer.Speak(character, await audioProvider.LoadClip($"{letter}1"), [], data.TalkingAnimations);
    }
}
