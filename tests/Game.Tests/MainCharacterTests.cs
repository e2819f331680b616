using Pexil.Core;
using Pexil.OlderScenes;
using static Pexil.Game.MainCharacterAnimationName;

namespace Pexil.Game.Tests;

public class MainCharacterTests : GamePlay
{
    private MainCharacter character = null!;
    private MainCharacterService service = null!;

    [Fact]
    public void A_list_of_commands_is_paused_stopped_and_started_again()
    {
        Come();
        var finished = 0;
        service.OnFlowFinished += (_, _) => finished++;
        var length = Assets.Need<AudioClip>("en/LobbyChooseBox1").Length;

        var flow = service.StartFlow(character, [new AppearCommand(), Speech(), new PlayAnimationCommand(Idle)]);
        StepUntil(() => IsSaying("LobbyChooseBox1"));
        Seconds(1);
        Assert.Equal(0, MixerGroups.Find("Background")!.Volume);
        Assert.Contains(Enumerable.Range(0, 60), _ =>
        {
            Frames();
            return character.Owner.Find("FIGURE/BODY/HEAD/MOUTH/MOUTH_WIDE")!.IsOn;
        });

        service.PauseFlow(character);
        var (place, state) = (character.Voice!.Sample, Figure.Current());
        Seconds(length + 3);
        Assert.Equal(place, character.Voice.Sample);
        Assert.Equal(state, Figure.Current());
        Assert.Equal(1, MixerGroups.Find("Background")!.Volume);
        service.ResumeFlow(character);
        Assert.Equal(0, MixerGroups.Find("Background")!.Volume);
        Seconds(length - 2.5);
        Assert.True(IsSaying("LobbyChooseBox1"));

        service.StopFlow(character);
        Assert.False(character.Voice.IsLive());
        Assert.Equal(1, MixerGroups.Find("Background")!.Volume);
        Seconds(4);
        Assert.True(flow.IsCanceled);
        Assert.True(character.Animator.IsCurrentAnimation(Idle));
        Assert.Equal((true, 0), (service.IsPlaying, finished));

        flow = service.StartFlow(character, [Speech(), new PlayAnimationCommand(Wave)]);
        Seconds(length + 1);
        Assert.True(character.Animator.IsCurrentAnimation(Wave));
        StepUntil(() => flow.IsCompletedSuccessfully);
        Assert.Equal((false, 1), (service.IsPlaying, finished));
        StepUntil(() => character.Animator.IsCurrentAnimation(Idle), 0.5);
    }

    [Fact]
    public void A_flow_that_was_stopped_says_nothing_more_whatever_it_waited_for()
    {
        Come();
        var heard = NoteSounds();
        for (var frames = 0; frames < 6; frames++)
        {
            heard.Clear();
            var stopped = service.StartFlow(character, [Speech(), new PlayAnimationCommand(Wave)]);
            Frames(frames);
            service.StopFlow(character);
            heard.Clear();
            var next = service.StartFlow(character, [new PlayAnimationCommand(Purr)]);
            StepUntil(() => next.IsCompleted, 5);
            Assert.True(stopped.IsCanceled);
            Assert.Equal(["Friend/Purr"], heard);
        }
    }

    [Fact]
    public void Paused_and_stopped_the_main_character_does_the_same_anew()
    {
        Come();
        service.StartFlow(character, [new PlayAnimationCommand(Purr)]).Forget();
        Seconds(0.5);
        service.PauseFlow(character);
        service.StopFlow(character);
        var again = service.StartFlow(character, [new PlayAnimationCommand(Purr)]);
        StepUntil(() => again.IsCompletedSuccessfully, 5);
    }

    [Fact]
    public void A_line_that_is_loaded_while_a_view_opens_waits_and_speaks_the_language_chosen_there()
    {
        Come();
        service.StartFlow(character, [Speech()]).Forget();
        Frames();
        service.PauseFlow(character);
        Seconds(1);
        Assert.Null(character.Voice);
        Get<Config.AppState>().CurrentLang = OrunAppUILang.de;
        service.ResumeFlow(character);
        StepUntil(() => IsSaying("LobbyChooseBox1"), 1);
        Assert.StartsWith("de/", character.Voice!.Clip!.Address);
    }

    [Fact]
    public void Two_who_speak_at_once_leave_music_and_effects_as_they_were()
    {
        Come();
        var (first, line) = (character, Assets.Need<AudioClip>("en/LobbyChooseBox1"));
        MixerGroups.Find("Music")!.Volume = 0.4f;
        first.PlayAudio(line, muteOther: true).Forget();
        character = Another();
        character.PlayAudio(line, muteOther: true).Forget();
        first.Owner.Destroy();
        Frames(2);
        Assert.Equal((0, 0), (MixerGroups.Find("Music")!.Volume, MixerGroups.Find("Sfx")!.Volume));
        // Whoever has gone speaks no more.
        Assert.True(first.PlayAudio(line, muteOther: true).IsCanceled);
        character.Owner.Destroy();
        Frames(2);
        Assert.Equal((0.4f, 1), (MixerGroups.Find("Music")!.Volume, MixerGroups.Find("Sfx")!.Volume));
        Assert.Empty(Mixer.Playing);
    }

    /// <summary>A busy computer lets the device pull sounds more slowly than time passes; a broken one stops it.</summary>
    [Theory]
    [InlineData(0.7)]
    [InlineData(0)]
    public void A_late_device_cuts_no_word_and_a_stopped_one_keeps_nobody_waiting(double speed)
    {
        Come();
        var cut = NoteCutSounds();
        Mixer.HasDevice = true;
        try
        {
            var clip = AudioClip.FromSamples("Line", new float[3000], 1000);
            var effect = Get<AudioService>().PlaySound(clip);
            var speech = character.PlayAudio(clip, muteOther: true);
            var pulled = new float[(int)(speed * Mixer.Rate / 60) * 2];
            var passed = 0.0;
            for (; !speech.IsCompleted && passed < 20; passed += 1 / 60.0)
            {
                Frames();
                Mixer.Mix(pulled);
            }

            Assert.Equal(speed > 0 ? clip.Length / speed : 5, passed, 0.1);
            Assert.False(effect.IsLive());
            Assert.Empty(cut);
        }
        finally
        {
            Mixer.HasDevice = false;
        }
    }

    [Fact]
    public void A_missing_voice_file_is_named_in_the_log_and_the_character_lives_on()
    {
        Come();
        Get<MainCharacterAudioPathData>().AudioPathMap[MainCharacterAudioClip.LobbyChooseBox1] = "Lost";
        ExpectReport("There is no voice");
        var log = new List<string>();
        Tasks.OnFailure = (e, _) => log.Add(e.Message);
        service.StartFlow(character, [new AppearCommand(), Speech(), new PlayAnimationCommand(Wave)]).Forget();
        Seconds(3);
        Assert.Contains("en/Lost", Assert.Single(log));
        Assert.True(character.Animator.IsCurrentAnimation(Idle));
        // It has nothing more to say, and a tap makes it play.
        Get<MainCharacterTapReaction>().Execute(character).Forget();
        Seconds(0.5);
        Assert.Contains(Figure.Current().Name, (string[])["Purr", "Laughter", "JumpHappy"]);

        // A flow that was stopped before it missed its line leaves taps to the next.
        service.StartFlow(character, [Speech()]).Forget();
        Frames();
        service.StopFlow(character);
        service.StartFlow(character, [new PlayAnimationCommand(Wave)]).Forget();
        Frames(3);
        Assert.False(character.IsWaitingForChild);
    }

    [Fact]
    public void The_last_gesture_of_a_line_does_not_close_the_mouth_in_the_next()
    {
        Come();
        var player = Get<MainCharacterTalkAnimationsPlayer>();
        var line = Assets.Need<AudioClip>("en/LobbyChooseBox1");
        var first = player.Speak(character, () => Task.FromResult(Assets.Need<AudioClip>("en/MetaLobbyBack3")), [LookMeows], [LongSpeak, ShortSpeak]);
        StepUntil(() => first.IsCompleted);
        player.Speak(character, () => Task.FromResult(line), [ThinkingLeft], [LongSpeak, ShortSpeak]).Forget();
        Seconds(0.2);
        for (var left = Math.Min(line.Length, 2) - 0.3; left > 0; left -= 1 / 60f)
        {
            Frames();
            Assert.NotEqual(0, Figure.Get<int>("Talking_Mouth"));
        }
    }

    [Fact]
    public void Every_animation_follows_every_other_and_ends_by_itself()
    {
        Come();
        var sounds = Get<MainCharacterAnimationSoundsData>().Sounds;
        var all = Enum.GetValues<MainCharacterAnimationName>().Where(n => n is not (None or Hide)).ToArray();
        foreach (var first in all)
        {
            var animation = character.Animator.GetAnimation(first)!;
            if (sounds.TryGetValue(first, out var sound)) Assert.InRange(sound.Length, 0, animation.Duration);
            foreach (var second in all)
            {
                character.PlayAnimation(first, withLypSync: false).Forget();
                Seconds(0.1);
                var play = character.PlayAnimation(second, withLypSync: second != first);
                StepUntil(() => character.Animator.IsCurrentAnimation(second), 3, $"{second} after {first}");
                StepUntil(() => play.IsCompleted, 4, $"the end of {second} after {first}");
                character.StopCurrentAnimation();
                StepUntil(() => character.Animator.IsCurrentAnimation(Idle), 3, $"Idle after {second}");
            }
        }
    }

    [Fact]
    public void A_tap_counts_while_the_character_stands_idle_and_never_brings_the_same_twice()
    {
        Launcher.Start("MetaLobby");
        StepUntil(() => Search.First<MainCharacter>() is not null);
        character = Search.First<MainCharacter>()!;
        Pat();
        Assert.True(character.Animator.IsCurrentAnimation(Appear));

        StepUntil(() => IsSaying("MetaLobbyIntro"));
        StepUntil(() => !IsSaying("MetaLobbyIntro"), 20);
        var before = "";
        for (var i = 0; i < 6; i++)
        {
            StepUntil(() => character.Animator.IsCurrentAnimation(Idle));
            Pat();
            var now = Figure.Current().Name;
            Assert.Contains(now, (string[])["Purr", "Laughter", "JumpHappy"]);
            Assert.NotEqual(before, now);
            Pat();
            Assert.Equal(now, Figure.Current().Name);
            before = now;
        }
    }

    [Fact]
    public void A_child_who_keeps_tapping_the_main_character_misses_no_word_and_no_laugh_breaks_off()
    {
        Launcher.Prepare();
        var letters = Get<MetaLettersService>();
        List<string> heard = NoteSounds(), cut = NoteCutSounds();
        foreach (var (letter, greeting) in ((LetterCharacter, string)[])[
            (LetterCharacter.Alligator, "MetaTask1"), (LetterCharacter.Kitten, "MetaLobbyPresentTransferFromMeta"), (LetterCharacter.Tiger, "MetaTask3")])
        {
            letters.SetPlayedLetter(letter);
            Visit(AppState.MetaStory, "MetaStoryChooseBox");
            var line = $"en/lines/{letter}";
            Assert.Equal([line + 1, "Story/Letter", line + 2, line + 3], heard.FindAll(s => s == "Story/Letter" || s.StartsWith(line, StringComparison.Ordinal)));
            letters.MarkLetterAsComplete();
            Visit(AppState.MetaLobby, "MetaLobbyBack");
            Assert.Contains("en/lines/" + greeting, heard);
        }

        Assert.DoesNotContain(cut, sound => sound.StartsWith("en/", StringComparison.Ordinal) || sound.StartsWith("Friend/", StringComparison.Ordinal));

        // A tap every 0.4 seconds, and then nothing but waiting.
        void Visit(AppState state, string reminder)
        {
            heard.Clear();
            Get<AppStateMachine>().ChangeState(state);
            StepUntil(() => Scenes.Active.Name == state.ToString() && Search.First<MainCharacter>() is not null);
            character = Search.First<MainCharacter>()!;
            for (var tap = 0; tap < 36; tap++)
            {
                Pat();
                Frames(16);
            }

            StepUntil(() => Reminders() == 2 && !character.Voice!.IsPlaying, 60, reminder);
            // Nobody reminds a child who plays with something else.
            for (var tap = 0; tap < 12; tap++)
            {
                Tap(new Vector3(-1300, 700, 0));
                Seconds(1);
            }

            Assert.Equal(2, Reminders());

            int Reminders() => heard.Count(s => s.StartsWith("en/lines/" + reminder, StringComparison.Ordinal));
        }
    }

    [Theory]
    [InlineData(OrunAppUILang.en)]
    [InlineData(OrunAppUILang.uk)]
    [InlineData(OrunAppUILang.zh)]
    public void On_the_box_map_the_main_character_speaks_the_childs_language(OrunAppUILang language)
    {
        Launcher.Prepare();
        Get<Config.AppState>().CurrentLang = language;
        Load("PexilLobby");
        StepUntil(() => Search.First<MainCharacter>() is not null);
        character = Search.First<MainCharacter>()!;
        StepUntil(() => character.Voice is { IsPlaying: true } voice && voice.Clip!.Address.StartsWith($"{language}/", StringComparison.Ordinal));
        Assert.StartsWith("LobbyChooseBox", character.Voice!.Clip!.Name);
    }

    private Animator Figure => character.Animator.Animator;

    private void Come()
    {
        Launcher.Prepare();
        Get<Config.AppState>().CurrentLang = OrunAppUILang.en;
        service = Get<MainCharacterService>();
        character = Another();
    }

    private MainCharacter Another()
    {
        var creation = service.CreateCharacter<NullMainCharacterButton>(new SceneObject("Place").Add<MainCharacterParent>());
        StepUntil(() => creation.IsCompleted);
        return creation.Result;
    }

    private static SpeakWithAnimationsCommand Speech() => Context.Project!.Make<SpeakWithAnimationsCommand>(
        new List<MainCharacterAnimationName> { SurpriseSpeak }, Get<TalkingAnimationsData>().TalkingAnimations, MainCharacterAudioClip.LobbyChooseBox1);

    private bool IsSaying(string clip) => character.Voice is { IsPlaying: true } voice && voice.Clip!.Name == clip;

    private static void Pat()
    {
        Tap(MainCharacterPlace);
        Frames(4);
    }
}
