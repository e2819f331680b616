using static Pexil.Game.MainCharacterAnimationName;

namespace Pexil.Game;

/// <summary>The character introduces itself and the game, and jumps for joy.</summary>
public sealed class PlayIntroCommand(MainCharacterAudioProvider audioProvider, MainCharacterTalkAnimationsPlayer talkAnimationsPlayer) : IMainCharacterCommand
{
    public async Task Execute(MainCharacter character)
    {
        // It is read while the character comes in.
        var line = audioProvider.LoadClip(MainCharacterAudioClip.MetaIntro);
        await character.PlayAnimation(Appear, withLypSync: false);
        await character.PlayAnimation(Wave, withLypSync: false);
        await talkAnimationsPlayer.Speak(character, () => line, [SurpriseSpeak], [MiddleSpeak, ShortSpeak, LongSpeak]);
        await character.PlayAnimation(JumpHappy, withLypSync: false);
        character.ResetAnimator();
    }
}

/// <summary>The character congratulates at a letter's final, while its music goes on.</summary>
public sealed class FinishMiniGameSpeak(
    MetaLettersService metaLettersService, MainCharacterAudioProvider audioProvider, TalkingAnimationsData talkingAnimationsData,
    MainCharacterTalkAnimationsPlayer talkAnimationsPlayer) : IMainCharacterCommand
{
    private const float DelayBeforeAppear = 0.6f;

    public async Task Execute(MainCharacter character)
    {
        // Loaded first: if the line is missing, the character does not appear at all.
        var line = await audioProvider.LoadClip($"{metaLettersService.CurrentLetter.Character}{(int)StoryPhrase.Final}");
        await Wait.Seconds(DelayBeforeAppear, character.CancellationToken);
        await character.PlayAnimation(Appear, withLypSync: false);
        await talkAnimationsPlayer.Speak(character, () => Task.FromResult(line), [LookLeft, PointLeftLong, LookMeows], talkingAnimationsData.TalkingAnimations, muteOther: false);
        character.PlayAnimation(Idle, withLypSync: false).Forget();
    }
}
