using Gestures = System.Collections.Generic.List<Pexil.Game.MainCharacterAnimationName>;

namespace Pexil.Game;

/// <summary>Greets a child who comes back to the letters map.</summary>
public sealed class BackToLobbyFlowCommand(
    Gestures startAnimations, Gestures talkAnimations,
    MainCharacterAudioProvider audioProvider, LobbyPhrasesData lobbyPhrasesData, MainCharacterTalkAnimationsPlayer talkAnimationsPlayer) : IMainCharacterCommand
{
    public async Task Execute(MainCharacter character) =>
        await talkAnimationsPlayer.Speak(character, () => audioProvider.LoadClip(lobbyPhrasesData.RandomBackToLobbyPhrase), startAnimations, talkAnimations);
}

/// <summary>Greets a child who has started the game again.</summary>
public sealed class WelcomeFlowCommand(
    Gestures startAnimations, Gestures talkAnimations,
    MainCharacterAudioProvider audioProvider, LobbyPhrasesData lobbyPhrasesData, MainCharacterTalkAnimationsPlayer talkAnimationsPlayer) : IMainCharacterCommand
{
    public async Task Execute(MainCharacter character) =>
        await talkAnimationsPlayer.Speak(character, () => audioProvider.LoadClip(lobbyPhrasesData.RandomWelcomePhrase), startAnimations, talkAnimations);
}

/// <summary>A milestone is praised, one at each visit.</summary>
public sealed class CompleteMetaTaskCommand(
    Gestures startAnimations, Gestures talkAnimations,
    MainCharacterAudioProvider audioProvider, MainCharacterTalkAnimationsPlayer talkAnimationsPlayer, MetaTaskService metaTaskService) : IMainCharacterCommand
{
    public async Task Execute(MainCharacter character)
    {
        var task = metaTaskService.CompletedButNotPhrasePlayedTasks[0];
        // Praise that is cut off has been given too.
        task.IsPhasePlayed = true;
        metaTaskService.Save();
        await talkAnimationsPlayer.Speak(character, () => audioProvider.LoadClip(task.Phrase), startAnimations, talkAnimations);
    }
}

/// <summary>Explains the cards at the very first visit.</summary>
public sealed class IntroFlowCommand(
    Gestures startAnimations, Gestures talkAnimations, MainCharacterAudioClip audioClip,
    MainCharacterAudioProvider audioProvider, LetterCardsAdder letterCardsAdder, MainCharacterTalkAnimationsPlayer talkAnimationsPlayer) : IMainCharacterCommand
{
    public async Task Execute(MainCharacter character)
    {
        await Wait.Until(() => letterCardsAdder.LettersIsAdded, character.WhileAlive);
        await talkAnimationsPlayer.Speak(character, () => audioProvider.LoadClip(audioClip), startAnimations, talkAnimations);
    }
}

/// <summary>Tells the child that it may go to the box map now, while a hand shows the button.</summary>
public sealed class PresentTransferFromMetaButtonCommand(
    Gestures startAnimations, Gestures talkAnimations,
    MainCharacterAudioProvider audioProvider, TransferFromMetaHelpHand transferFromMetaHelpHand, MainCharacterTalkAnimationsPlayer talkAnimationsPlayer,
    MetaStatusInfoService metaStatusInfoService) : IMainCharacterCommand
{
    public async Task Execute(MainCharacter character)
    {
        metaStatusInfoService.IsInvitedToBoxes = true;
        transferFromMetaHelpHand.ClickOnTransferButton().Forget();
        await talkAnimationsPlayer.Speak(
            character, () => audioProvider.LoadClip(MainCharacterAudioClip.MetaLobbyPresentTransferFromMeta), startAnimations, talkAnimations);
        metaStatusInfoService.TransferFromMetaPresented = true;
    }
}

/// <summary>Reminds a child who waits, again and again, for as long as the scene lasts.</summary>
public sealed class TeachClickOnLetterCardCommand(
    Gestures startAnimations, Gestures talkAnimations,
    MainCharacterAudioProvider audioProvider, LobbyPhrasesData lobbyPhrasesData, MainCharacterTalkAnimationsPlayer talkAnimationsPlayer,
    PostScrollerHelpHand postScrollerHelpHand, UserAfkTimerService userAfkTimerService) : IMainCharacterCommand
{
    public async Task Execute(MainCharacter character)
    {
        while (true)
        {
            var userInAFK = false;
            userAfkTimerService.StartWithCallback(() => userInAFK = true, loop: false);
            await character.WaitForChild(Wait.Until(() => userInAFK && !character.IsPaused, character.WhileAlive));
            postScrollerHelpHand.ShowHelpHand();
            await PlaySpekWithAnimations(character);
        }
    }

    private async Task PlaySpekWithAnimations(MainCharacter character) =>
        await talkAnimationsPlayer.Speak(character, () => audioProvider.LoadClip(lobbyPhrasesData.RandomBackToLobbyPhrase), startAnimations, talkAnimations);
}
