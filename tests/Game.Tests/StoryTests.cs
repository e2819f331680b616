using System.Text.RegularExpressions;
using Pexil.Core;
using static Pexil.Foundation.OrunAppUILang;

namespace Pexil.Game.Tests;

/// <summary>The road of a letter, and every way to leave it.</summary>
public class StoryTests : GamePlay
{
    private List<AppState> states = [];

    [Fact]
    public void A_card_leads_over_story_present_and_round_to_the_final_and_back_to_the_map()
    {
        Prepare();
        var road = new RoadPlayer(LetterCharacter.Bear) { PlaysRound = true };
        road.Play();
        Assert.Equal(["Bear1", "Letter", "Bear2", "Bear3"], road.Heard.FindAll(s => s is "Letter" || s.StartsWith("Bear", StringComparison.Ordinal)).Take(4));
        Assert.Equal([LetterCharacter.Bear], Completed);
        Assert.Equal([AppState.MetaLobby, AppState.MetaStory, AppState.MetaMiniGame, AppState.MetaLobby], states);
        Assert.Matches(
            @"firstStageStart Bear\|firstStageFinish Bear finish \d+\|secondStageStart Bear\|.*secondStageFinish Bear box Bug\|.*postGameStart Bear\|postGameFinish Bear \d\|miniGameFinish .* end\|",
            NotedEvents);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1.2)]
    [InlineData(4)]
    [InlineData(9)]
    public void The_introduction_can_be_skipped_at_any_moment_once(double seconds)
    {
        Prepare();
        Open(AppState.MetaIntro);
        Seconds(seconds);
        var skip = Search.First<SkipIntroButton>()!;
        Press(skip);
        Seconds(0.3);
        Press(skip);
        WaitForScene("MetaLobby");
        Seconds(2);
        Assert.Equal([AppState.MetaIntro, AppState.MetaLobby], states);
        Assert.Matches($@"openGuide meetingFirst\|closeGuide close {(int)(seconds + 0.2)}(\||$)", NotedEvents);
        Assert.Single(Regex.Matches(NotedEvents, "closeGuide"));
    }

    [Fact]
    public void In_another_language_the_introduction_begins_anew_and_leads_on_by_itself()
    {
        Prepare();
        Open(AppState.MetaIntro);
        StepUntil(() => Speaks("en/MetaIntro"));
        // Behind the menu all stands still; then it goes on.
        Press(Search.First<OpenSettingsButton>()!);
        StepUntil(() => Get<ViewState>().IsAnyViewOpened);
        var rays = Search.Named("Picture/Sun/RAYS")!.Transform;
        foreach (var isOpen in (bool[])[true, false])
        {
            if (!isOpen) Get<ViewState>().CloseAllViews();
            var before = rays.Rotation;
            Seconds(1);
            Assert.Equal((isOpen, !isOpen), (rays.Rotation == before, Speaks("en/MetaIntro")));
        }

        Get<Config.AppState>().CurrentLang = tr;
        StepUntil(() => Speaks("tr/MetaIntro"), 12);
        Assert.Equal([AppState.MetaIntro, AppState.MetaIntro], states);
        WaitForScene("MetaLobby", 20);
        Assert.Equal(2, Regex.Matches(NotedEvents, "openGuide").Count);
        Assert.Matches(@"closeGuide finish \d\d", NotedEvents);
    }

    /// <summary>Before anybody is there, while it comes in, while it speaks, while the letter grows, and when it stands.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(3)]
    [InlineData(-1)]
    [InlineData(-2)]
    public void A_story_can_be_skipped_at_any_moment_and_has_one_letter(double seconds)
    {
        Prepare();
        Open(AppState.MetaStory);
        var heard = NoteSounds();
        var animator = Search.First<LetterAnimator>()!;
        if (seconds < 0) StepUntil(() => Search.First<StoryLetter>() is not null, 15);
        if (seconds == -2) StepUntil(() => animator.IsLetterFitForFirstStage);
        Seconds(Math.Max(seconds, 0));
        // Skipped by the letter itself, if it is there.
        Press((UIButton?)Search.First<StoryLetter>() ?? Search.First<SkipFirstStageButton>()!);
        StepUntil(() => animator.IsLetterFitForFirstStage);
        // The letter's animal is never seen twice.
        Assert.True(animator.Guest.Owner is { IsActive: false } or { Transform.LocalPosition.Y: < 1 });
        StepUntil(() => Search.All<PresentBox>().Count() == 3, 3, "the presents");
        Seconds(2);
        var letter = Assert.Single(Search.All<StoryLetter>());
        Assert.Equal(animator.SecondStageAnchor.Position, letter.Transform.Position);
        Assert.Null(Search.First<SkipFirstStageButton>());
        // The letter is heard whatever was cut off, and then takes no line away.
        Assert.Equal(1, heard.Count(s => s == "en/letters/A"));
        Assert.True(Speaks("en/Alligator3"));
        for (var tap = 0; tap < 2; tap++)
        {
            Tap(letter.Transform.Position);
            Seconds(0.2);
        }

        Assert.True(Speaks("en/Alligator3"));
        Assert.Equal(1, heard.Count(s => s == "en/letters/A"));
        StepUntil(() => !Speaks("en/Alligator3"), 10);
        Seconds(3);
        Assert.Equal(2, heard.Count(s => s == "en/letters/A"));
        Assert.Single(Regex.Matches(NotedEvents, "firstStageFinish Alligator skip"));

        // Of two presents the first one counts, and nothing leads back any more.
        var boxes = Search.All<PresentBox>().ToList();
        Assert.Equal(Search.Named("/Presents")!.Transform.Position.X, boxes[1].Transform.Position.X, 1f);
        Tap(boxes[0].Transform.Position);
        Tap(boxes[1].Transform.Position);
        Tap(Search.First<CloseMetaStoryButton>()!.Transform.Position);
        WaitForScene("PexilMiniGame");
        Assert.Equal([AppState.MetaStory, AppState.MetaMiniGame], states);
        Assert.Equal(boxes[0].Character, Get<SessionInfoService>().LastSelectedCharacter);
    }

    [Fact]
    public void A_story_speaks_the_language_that_is_chosen_in_its_midst()
    {
        Prepare();
        Open(AppState.MetaStory);
        StepUntil(() => Speaks("en/Alligator1"));
        var guest = Search.First<HillGuest>()!.Transform;
        Seconds(1);
        var height = guest.Position.Y;
        Tap(guest.Position + new Vector3(0, 100, 0));
        Seconds(0.3);
        Assert.True(guest.Position.Y < height - 400);
        StepUntil(() => guest.Position.Y >= height, 2, "the animal again");
        Get<Config.AppState>().CurrentLang = tr;
        StepUntil(() => Speaks("tr/Alligator2"), 15);
        var letter = Search.First<StoryLetter>()!.Owner.Need<LetterAnimal>();
        Assert.Equal("T", letter.Letter.Letter);
        // The shadow is as wide as both that stand on it.
        Assert.InRange(letter.Letter.Bounds.Min.X, letter.Shadow!.Bounds.Min.X, letter.Neighbour!.Transform.Position.X);
        Tap(Search.First<CloseMetaStoryButton>()!.Transform.Position);
        WaitForScene("MetaLobby", 5);
        Assert.Contains("firstStageFinish Alligator home", NotedEvents);
    }

    [Fact]
    public void An_animal_that_stands_on_one_leg_shows_it_over_the_hill()
    {
        Prepare();
        Get<MetaLettersService>().SetPlayedLetter(LetterCharacter.Flamingo);
        Open(AppState.MetaStory);
        StepUntil(() => Speaks("en/Flamingo1"));
        Seconds(1);
        var legs = Search.First<HillGuest>()!.Owner.FindChild("LEGS")!.Need<Renderer>().Bounds;
        var foot = ColourAt(legs.Center with { Y = legs.Min.Y + 10 });
        Assert.True(foot.Red > foot.Green, $"{foot}");
    }

    [Fact]
    public void The_widest_letter_is_whole_in_a_narrow_window_in_its_story_and_at_its_feast()
    {
        Screen.Resize(1024, 768);
        Prepare();
        Get<MetaLettersService>().SetPlayedLetter(LetterCharacter.Wolf);
        Open(AppState.MetaStory);
        StepUntil(() => Search.First<LetterAnimator>()!.IsLetterFitForFirstStage, 15, "the letter");
        IsWhole();
        Press(Search.First<SkipFirstStageButton>()!);
        Seconds(2);
        IsWhole();
        // The game's boxes fill the whole screen: back in the window there is more sky above it, until the feast hides the game.
        Screen.Resize(1280, 720);
        Press(Search.First<PresentBox>()!);
        WaitForScene("PexilMiniGame");
        Frames(3);
        Screen.Resize(1024, 768);
        Assert.Equal(576, Camera.Main!.PixelRect.Height);
        FinishRound();
        StepUntil(() => Search.First<MetaLetterFinal>() is not null, 5, "the feast");
        Assert.Equal(768, Camera.Main!.PixelRect.Height);
        IsWhole();

        static void IsWhole()
        {
            var letter = Search.First<LetterAnimal>()!.Letter;
            // In the colour that the child knows from the card.
            Assert.Equal(("W", Assets.Need<LetterAnimal>("letters/cards/Wolf").Letter.Fill), (letter.Letter, letter.Fill));
            Assert.InRange(letter.Bounds.Min.X, -1024 + 10, 0);
        }
    }

    [Fact]
    public void A_letter_that_changes_with_the_language_after_it_was_named_says_itself()
    {
        Prepare();
        Open(AppState.MetaStory);
        StepUntil(() => Speaks("en/Alligator2"), 15);
        var heard = NoteSounds();
        Get<Config.AppState>().CurrentLang = tr;
        StepUntil(() => Speaks("tr/Alligator3"), 10);
        Assert.Equal("tr/letters/T", Assert.Single(heard, s => s.Contains("/letters/")));
    }

    /// <summary>The line, the letter or the presents are on their way in the frames before.</summary>
    [Theory]
    [InlineData("Alligator1", false)]
    [InlineData("Alligator3", true)]
    public void Nobody_follows_a_child_who_leaves_a_story_while_something_is_loaded(string line, bool isSkipped)
    {
        Prepare();
        Begin();
        var begin = Clock.FrameNumber;
        StepUntil(() => Speaks($"en/{line}"), 20, line);
        var frames = Clock.FrameNumber - begin;
        Open(AppState.MetaLobby);
        for (var before = 8; before >= 0; before--)
        {
            Begin();
            Frames(frames - before);
            Scenes.Load("MetaLobby");
            Seconds(0.2);
            var friend = Assert.Single(Search.All<MainCharacter>());
            Assert.Empty(Search.All<StoryLetter>().Concat<Component>(Search.All<PresentBox>()));
            StepUntil(() => MixerGroups.Find("Sfx")!.Volume == 0, 5, "the greeting");
            Assert.Equal(friend.Voice!.Clip, Assert.Single(Mixer.Playing, s => s.Volume > 0).Clip);
            StepUntil(() => !friend.Voice.IsPlaying, 15);
            Frames(2);
            Assert.All(MixerGroups.All, g => Assert.Equal(1, g.Volume));
        }

        void Begin()
        {
            Get<IAssetProvider>().CleanUpAllHandles();
            Open(AppState.MetaStory);
            if (isSkipped) Press(Search.First<SkipFirstStageButton>()!);
        }
    }

    [Fact]
    public void Nobody_speaks_behind_a_menu_that_opens_while_the_presents_come()
    {
        Prepare();
        for (var frames = 0; frames < 8; frames++)
        {
            Open(AppState.MetaStory);
            Seconds(1);
            Press(Search.First<SkipFirstStageButton>()!);
            Frames(frames);
            Press(Search.First<OpenSettingsButton>()!);
            StepUntil(() => Get<ViewState>().IsAnyViewOpened);
            Seconds(2);
            Assert.False(Speaks("en/Alligator3"));
            Get<ViewState>().CloseAllViews();
            StepUntil(() => Speaks("en/Alligator3"), 3, "the line");
        }
    }

    [Theory]
    [InlineData(0.05)]
    [InlineData(2)]
    public void A_line_that_the_menu_interrupts_is_said_anew_in_the_language_chosen_there(double heard)
    {
        Prepare();
        Open(AppState.MetaStory);
        StepUntil(() => Speaks("en/Alligator1"), 5, "the first line");
        Seconds(heard);
        Press(Search.First<OpenSettingsButton>()!);
        StepUntil(() => Get<ViewState>().IsAnyViewOpened);
        var lines = NoteSounds();
        foreach (var language in (OrunAppUILang[])[tr, de])
        {
            Get<Config.AppState>().CurrentLang = language;
            Seconds(1);
        }

        // The menu stays open behind a view that comes and goes.
        Get<UIViewFactory>().Instantiate(ViewType.ChooseModeView, ViewSource.Info).Forget();
        StepUntil(() => Search.First<ChooseModeView>() is not null);
        Get<ViewState>().CloseCurrentView();
        Seconds(1);
        Assert.Empty(lines);
        Get<ViewState>().CloseAllViews();
        Seconds(8);
        Assert.Equal(["de/lines/Alligator1", "de/lines/Alligator2"], lines.Where(l => l.Contains("/lines/")).Take(2));
        Assert.DoesNotContain(lines, l => l.StartsWith("en/", StringComparison.Ordinal));
    }

    [Fact]
    public void Presents_are_exchanged_with_the_language()
    {
        Prepare();
        Open(AppState.MetaStory);
        Press(Search.First<SkipFirstStageButton>()!);
        // Also while they are just coming.
        StepUntil(() => Search.All<PresentBox>().Any(), 3, "the presents");
        foreach (var language in (OrunAppUILang[])[tr, it])
        {
            Get<Config.AppState>().CurrentLang = language;
            Seconds(2);
            Assert.Equal(Get<MetaLettersService>().GetPresentsFor(LetterCharacter.Alligator), Search.All<PresentBox>().Select(b => b.Character));
            // One sees who waits in them.
            Assert.All(Search.All<PresentBox>(), b => Assert.Equal(
                CharacterPictures.AddressOf(Get<Alphabet.ICharactersData>().GetTemplateName(b.Character)), b.IconParent.Children[0].Need<PictureRenderer>().Picture!.Name));
        }

        StepUntil(() => Search.All<PresentBoxAnimator>().Any(p => p.Owner.GetBelow<Animator>()!.Current().Name is not ("Appear" or "Rest")), 4, "a present that stirs");

        // The letter of the last language says itself, behind no menu, and once.
        var heard = NoteSounds();
        Seconds(10);
        heard.Clear();
        Press(Search.First<OpenSettingsButton>()!);
        StepUntil(() => Get<ViewState>().IsAnyViewOpened);
        Get<Config.AppState>().CurrentLang = de;
        Get<Config.AppState>().CurrentLang = tr;
        Seconds(2);
        Assert.DoesNotContain(heard, s => s.Contains("/letters/"));
        Get<ViewState>().CloseAllViews();
        Seconds(8);
        Assert.Equal("tr/letters/T", Assert.Single(heard, s => s.Contains("/letters/")));
    }

    [Theory]
    [InlineData("voices/en/lines/Alligator1.ogg", "The main character has no voice file 'en/Alligator1'")]
    [InlineData("templates/StoryLetter.json", "Alligator has no story letter")]
    public void A_story_from_which_something_is_missing_still_leads_to_its_presents(string file, string report)
    {
        TakeAway(file);
        ExpectReport(report);
        Prepare();
        Open(AppState.MetaStory);
        StepUntil(() => Search.All<PresentBox>().Count() == 3, 15, "the presents");
        Seconds(2);
        Tap(Search.First<PresentBox>()!.Transform.Position);
        WaitForScene("PexilMiniGame");
    }

    [Theory]
    [InlineData(null, null, true, true)]
    [InlineData("voices/en/lines/Alligator4.ogg", "The main character has no voice file 'en/Alligator4'", true, false)]
    [InlineData("templates/MetaFinal.json", "Alligator has no final", false, false)]
    public void A_finish_counts_once_and_leads_to_the_map_whatever_is_missing(string? file, string? report, bool animalDances, bool characterComes)
    {
        if (file is not null) TakeAway(file);
        if (report is not null) ExpectReport(report);
        var heard = NoteSounds();
        Finish().FinishGame();
        StepUntil(() => states.Contains(AppState.MetaLobby), 15);
        Assert.Equal((animalDances, characterComes), (heard.Exists(s => s.StartsWith("Final/Dance", StringComparison.Ordinal)), heard.Contains("Friend/Appear")));
        WaitForScene("MetaLobby", 5);
        Assert.Equal([LetterCharacter.Alligator], Completed);
        Assert.Equal([AppState.MetaMiniGame, AppState.MetaLobby], states);
    }

    [Theory]
    [InlineData(1)]
    [InlineData(0)]
    public void A_final_can_be_left_and_its_music_goes_with_it(float volume)
    {
        var game = Finish();
        Get<AudioSettingsService>().MusicEnable = volume > 0;
        Seconds(3);
        // A tap anywhere is for the animal, not for the finished game behind it.
        var turn = Search.First<OwnTurn>()!.Player;
        StepUntil(() => !turn.IsPlaying);
        Tap(new Vector3(-300, -300, 0));
        Assert.True(turn.IsPlaying);
        Assert.StartsWith("Feast", Music.Clip!.Name);
        Assert.Equal(volume, Music.Volume);
        // It goes on while the main character congratulates.
        StepUntil(() => Speaks("en/Alligator4"), 3);
        Assert.Equal(1, MixerGroups.Find("Music")!.Volume);
        Tap(Search.First<ExitGameButton>()!.Transform.Position);
        game.CloseGame();
        // One music at a time, also while the scenes change.
        StepUntil(() => Music.Clip!.Name == "Meadow");
        WaitForScene("MetaLobby", 5);
        Seconds(6);
        Assert.Equal([AppState.MetaMiniGame, AppState.MetaLobby], states);
        Assert.Equal([LetterCharacter.Alligator], Completed);
        Assert.Equal(("Meadow", volume), (Music.Clip!.Name, Music.Volume));
        Assert.Single(Regex.Matches(NotedEvents, "postGameFinish"));
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_letter_counts_from_its_last_part_on_whoever_leaves_before_the_final(bool byHome)
    {
        BeginRound();
        new RoundPlayer().PlayUntil("Whole");
        Seconds(0.5);
        if (byHome)
        {
            Press(Search.First<ExitGameButton>()!);
            WaitForScene("MetaLobby", 5);
        }

        End();
        Launcher.Prepare();
        Assert.Equal([LetterCharacter.Alligator], Completed);
        Assert.Equal("MetaTask1", Assert.Single(Get<MetaTaskService>().CompletedTasks).Phrase);
    }

    [Theory]
    [InlineData(LetterCharacter.Iguana)]
    [InlineData(LetterCharacter.Newt)]
    [InlineData(LetterCharacter.Seagull)]
    public void An_animal_with_ground_of_its_own_stands_on_its_present_without_it(LetterCharacter letter)
    {
        Finish(letter);
        StepUntil(() => Search.First<LivingAnimal>() is not null, 5, "the animal");
        // It has come out and not yet begun to dance.
        Seconds(0.88);
        var feet = Search.First<LivingAnimal>()!.Owner.GetAllBelow<Renderer>(inactive: false).Min(part => part.Bounds.Min.Y);
        var rim = Search.First<AnimalBox>()!.Front.Bounds.Max.Y;
        Assert.InRange(feet, rim - 70, rim);
    }

    private static AudioSource Music => Search.All<AudioSource>().Single(s => s.IsPlaying && s.Clip!.Address.Contains("Music"));

    private static IEnumerable<LetterCharacter> Completed => Get<MetaLettersService>().CompletedLetters.Select(l => l.Character);

    private static bool Speaks(string line) => SpokenLine == line.Replace("/", "/lines/");

    /// <summary>Also while the scene still appears and takes no touch.</summary>
    private static void Press(UIButton button) => button.OnMouseUpAsButtonMT().Forget();

    private void Prepare()
    {
        Launcher.Prepare();
        NoteEvents();
        states = NoteStates();
    }

    private static void Open(AppState state)
    {
        Get<AppStateMachine>().ChangeState(state);
        WaitForScene(state.ToString());
        Frames();
    }

    /// <summary>A letter's round.</summary>
    private void BeginRound(LetterCharacter letter = LetterCharacter.Alligator)
    {
        Prepare();
        Get<MetaLettersService>().SetPlayedLetter(letter);
        Get<GameSelectService>().SelectCharacter(Alphabet.CharacterType.Airplane, AppState.MetaMiniGame);
        WaitForScene("PexilMiniGame");
        Frames(3);
    }

    /// <summary>One that has just been finished.</summary>
    private MiniGameLifecycle Finish(LetterCharacter letter = LetterCharacter.Alligator)
    {
        BeginRound(letter);
        var game = GameplayServiceLocator.ServiceFor<MiniGameLifecycle>()!;
        game.FinishGame();
        return game;
    }
}
