namespace Pexil.Game;

/// <summary>Says a line with changing gestures, which end with it.</summary>
public sealed class SpeakWithAnimationsCommand(
    List<MainCharacterAnimationName> startAnimations, List<MainCharacterAnimationName> talkingAnimations, MainCharacterAudioClip audioClip,
    MainCharacterAudioProvider audioProvider, MainCharacterTalkAnimationsPlayer talkAnimationsPlayer) : IMainCharacterCommand
{
    public async Task Execute(MainCharacter character) =>
        await talkAnimationsPlayer.Speak(character, () => audioProvider.LoadClip(audioClip), startAnimations, talkingAnimations);
}
