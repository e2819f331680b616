using Gestures = System.Collections.Generic.List<Pexil.Game.MainCharacterAnimationName>;

namespace Pexil.Game;

/// <summary>The numbers are those of the lines: Bear2 is the bear's second.</summary>
public enum StoryPhrase { First = 1, Second = 2, Third = 3, Final = 4 }

/// <summary>Says one of the lines about the present letter's animal.</summary>
public sealed class SayStoryPhrase(
    StoryPhrase storyPhrase, Gestures startAnimations, Gestures talkAnimations,
    MetaLettersService metaLettersService, MainCharacterAudioProvider audioProvider, MainCharacterTalkAnimationsPlayer talkAnimationsPlayer) : IMainCharacterCommand
{
    public async Task Execute(MainCharacter character) =>
        await talkAnimationsPlayer.Speak(character, () => audioProvider.LoadClip(GetClipName()), startAnimations, talkAnimations);

    private string GetClipName() => $"{metaLettersService.CurrentLetter.Character}{(int)storyPhrase}";
}

/// <summary>The big letter grows; the character watches.</summary>
public sealed class WaitAppearLetterCommand(StoryLetterFactory storyLetterFactory, LetterAnimator letterAnimator) : IMainCharacterCommand
{
    public async Task Execute(MainCharacter character) =>
        await letterAnimator.AppearLetter(await storyLetterFactory.CreateCurrentLetter(), character.CancellationToken);
}

/// <summary>The letter says itself. A child who has skipped the story hears it too.</summary>
public sealed class HearLetterCommand(StoryLetterFactory storyLetterFactory) : IMainCharacterCommand
{
    public async Task Execute(MainCharacter character) => await (await storyLetterFactory.CreateCurrentLetter()).Say();
}

/// <summary>Invites a child who waits to tap a present, and a hand shows how: again and again, for as long as the scene lasts.</summary>
public sealed class TeachClickOnBoxCommand(
    Gestures startAnimations, Gestures talkAnimations, List<MainCharacterAudioClip> audioClips,
    MainCharacterAudioProvider audioProvider, HelpHandService helpHandService, UserAfkTimerService userAfkTimerService,
    PresentBoxFitter presentBoxFitter, MainCharacterTalkAnimationsPlayer talkAnimationsPlayer) : IMainCharacterCommand
{
    private const float DelayBeforeHand = 1, HandLifeTime = 1, DelayBeforeRestart = 8;

    private bool userInAFK;

    public async Task Execute(MainCharacter character)
    {
        while (true)
        {
            ResetTimer();
            await character.WaitForChild(Wait.Until(() => userInAFK && !character.IsPaused, character.WhileAlive));
            var line = talkAnimationsPlayer.Speak(character, () => audioProvider.LoadClip(audioClips.RandomItem()), startAnimations, talkAnimations);
            await Wait.Seconds(DelayBeforeHand, character.CancellationToken);
            helpHandService.ExecuteCommands(null, new ClickCommand(PlaceToTap(), HandLifeTime)).Forget();
            await line;
            await character.WaitForChild(Wait.Seconds(DelayBeforeRestart, character.CancellationToken));
        }
    }

    /// <summary>The middle of the row. On a television the selected present; if something else is selected, the first one, which Enter opens then.</summary>
    private Vector3 PlaceToTap()
    {
        var present = SystemUtilitiesProxy.IsTV ? RemoteControl.Selected?.Get<PresentBox>() ?? Search.First<PresentBox>() : null;
        if (present is null) return presentBoxFitter.PresentBoxContainer.Position;
        RemoteControl.Suggest(present.Owner);
        return present.Transform.Position;
    }

    private void ResetTimer()
    {
        userInAFK = false;
        userAfkTimerService.Stop();
        userAfkTimerService.StartWithCallback(() => userInAFK = true, loop: false);
    }
}
