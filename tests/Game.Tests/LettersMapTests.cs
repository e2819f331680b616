using Pexil.Core;
using static Pexil.Foundation.OrunAppUILang;

namespace Pexil.Game.Tests;

public class LettersMapTests : GamePlay
{
    [Fact]
    public void The_main_character_says_what_fits_the_visit()
    {
        LetterCharacter[] letters = [LetterCharacter.Alligator, LetterCharacter.Tiger, LetterCharacter.Wolf];
        Launcher.Start("MetaLobby");
        Assert.Equal("MetaLobbyIntro", NextWords());
        // Reminders follow for as long as nobody touches the screen, never the same twice in a row.
        var first = NextWords();
        var second = NextWords();
        Assert.StartsWith("MetaLobbyBack", first);
        Assert.StartsWith("MetaLobbyBack", second);
        Assert.NotEqual(first, second);

        Play(null);
        Assert.StartsWith("MetaLobbyBack", NextWords());
        Play(letters[0]);
        Assert.Equal("MetaTask1", NextWords());
        Play(letters[1]);
        Assert.Equal("MetaLobbyPresentTransferFromMeta", NextWords());
        // A hand shows the way.
        var button = Search.First<OpenLobbyButton>()!.Owner.Need<BoxCollider2D>().Bounds;
        Assert.True(button.Contains(Search.First<HelpHand>()!.Transform.Position with { Z = button.Center.Z }));
        Play(letters[2]);
        Assert.Equal("MetaTask3", NextWords());
        Play(null);
        Assert.StartsWith("MetaLobbyBack", NextWords());

        // The first start is over once there was an introduction.
        Get<AppStateMachine>().ChangeState(AppState.MetaIntro);
        Get<AppStateMachine>().ChangeState(AppState.MetaLobby);
        Restart("MetaLobby");
        Assert.StartsWith("MetaLobbyWelcome", NextWords());
    }

    [Theory]
    [InlineData(en, 20, 5, 5, "1 MetaTask1, 3 MetaTask3, 5 MetaTask5, 10 MetaTask10, 15 MetaTask15, 20 MetaTaskAll")]
    [InlineData(fr, 1, 5, 5, "1 MetaTask1, 3 MetaTask3, 5 MetaTask5, 10 MetaTask10, 15 MetaTask15, 20 MetaTaskAll")]
    // Who is gone before the first word hears it later, one praise at each visit, but nothing of a first letter after the second.
    [InlineData(tr, 3, 0.5, 5, "4 MetaTask3, 6 MetaTask5, 10 MetaTask10, 16 MetaTask15, 20 MetaTaskAll")]
    [InlineData(zh, 20, 0.5, 0.5, "20 MetaTask3, 20 MetaTask5, 20 MetaTask10, 20 MetaTask15, 20 MetaTaskAll")]
    public void Twenty_games_with_one_animal_or_many_are_praised_alike(OrunAppUILang language, int animals, double afterOdd, double afterEven, string praise)
    {
        Launcher.Start("MetaLobby");
        Get<Config.AppState>().CurrentLang = language;
        var (letters, heard) = (Get<MetaLettersService>(), new List<string>());
        Mixer.Begun += sound =>
        {
            if (sound.Clip.Address.StartsWith($"{language}/lines/MetaTask", StringComparison.Ordinal)) heard.Add($"{letters.CompletedLetters.Count} {sound.Clip.Name}");
        };
        for (var i = 0; i < 20; i++)
        {
            Play(letters.Characters[i % animals]);
            Seconds(letters.CompletedLetters.Count % 2 == 1 ? afterOdd : afterEven);
        }

        Seconds(5);
        string words;
        do
        {
            Play(null);
            words = NextWords();
        }
        while (words.StartsWith("MetaTask", StringComparison.Ordinal) && heard.Count < 20);
        Assert.Equal("MetaLobbyPresentTransferFromMeta", words);
        Assert.Equal(praise, string.Join(", ", heard));
    }

    /// <summary>Into a story and back, with its letter or without.</summary>
    private static void Play(LetterCharacter? completed)
    {
        Get<AppStateMachine>().ChangeState(AppState.MetaStory);
        WaitForScene("MetaStory");
        if (completed is { } letter) Complete(letter);
        Get<AppStateMachine>().ChangeState(AppState.MetaLobby);
        WaitForScene("MetaLobby");
    }

    [Theory]
    [InlineData(en, "ATWRUBKDEFGHIKMNSBZO")]
    [InlineData(tr, "TKKTTAYKFFZSİKMSMBZD")]
    [InlineData(fr, "ATLLLOCCEFGHIKSTMBZA")]
    [InlineData(uk, "АТВЗЄВКССФЖБІКМТЧБЗС")]
    [InlineData(zh, "ATWRUBKDEFGHIKMNSBZO")]
    [InlineData(pt, "JTLCUUGCEFGHICMSGBZA")]
    public void Each_card_shows_the_letter_with_which_its_animal_begins(OrunAppUILang language, string letters)
    {
        Launcher.Prepare();
        Get<Config.AppState>().CurrentLang = language;
        Open();
        Assert.Equal(letters, string.Concat(Cards.Select(c => c.Animal.Letter.Letter)));
        // Whoever changes the language finds the map begun anew.
        var before = Cards[0];
        Get<Config.AppState>().CurrentLang = de;
        StepUntil(() => !before.IsLive(), 3);
        StepUntil(() => Search.First<LetterCard>() is not null);
        Assert.Equal("ATWHEBKHEFGNLKAMMBZS", string.Concat(Cards.Select(c => c.Animal.Letter.Letter)));
    }

    [Fact]
    public void Every_card_can_stand_in_the_middle_and_the_strip_has_two_ends()
    {
        Launcher.Prepare();
        Open();
        var (left, right) = (Arrow(ScrollDirection.Left), Arrow(ScrollDirection.Right));
        Assert.Equal((true, false), (left.IsHidden, right.IsHidden));
        var heard = NoteSounds();
        for (var i = 0; i < Cards.Count; i++)
        {
            Assert.Equal((i, 1.5f), (Cards.IndexOf(Middle), MathF.Round(Middle.Transform.LocalScale.X, 2)));
            Assert.Equal(i == Cards.Count - 1, right.IsHidden);
            if (right.IsHidden) break;
            Tap(right.Owner.Need<BoxCollider2D>().Bounds.Center);
            Rest();
        }

        // Each card is heard once as it passes.
        Assert.Equal(Cards.Count - 1, heard.Count(s => s.StartsWith("Letters/Card", StringComparison.Ordinal)));

        // Flings past both ends come back.
        Fling(1000, 200);
        Assert.Equal(Cards[^1], Middle);
        for (var i = 0; i < 8; i++) Fling(200, 1200);
        Assert.Equal(Cards[0], Middle);
        Assert.True(left.IsHidden);
        // The arrow that was hidden at the other end is back, and works.
        Tap(right.Owner.Need<BoxCollider2D>().Bounds.Center);
        Rest();
        Assert.Equal(Cards[1], Middle);
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    public void The_main_character_covers_no_card(int width, int height)
    {
        Screen.Resize(width, height);
        Launcher.Prepare();
        Open();
        var character = Search.First<MainCharacter>()!.Owner;
        var top = Math.Max(character.Need<BoxCollider2D>().Bounds.Max.Y, character.GetAllBelow<Renderer>().Max(part => part.Bounds.Max.Y));
        Assert.All(Cards.Where(card => card != Middle), card => Assert.True(card.Owner.Need<BoxCollider2D>().Bounds.Min.Y > top));
    }

    [Fact]
    public void An_arrow_tapped_before_the_opening_run_holds_nothing_up()
    {
        Launcher.Prepare();
        Load("MetaLobby");
        StepUntil(() => Search.First<LetterCard>() is not null);
        var (mover, tweaker) = (Search.First<HorizontalMover>()!, Search.First<HorizontalTweaker>()!);
        var (speed, isOpen) = (mover.MoverSettings.ClickScrollSpeed, false);
        Search.First<StartBroach>()!.OnSetup += (_, _) => isOpen = true;
        Seconds(0.96);
        mover.ScrollOneItem(ScrollDirection.Right);
        Seconds(4);
        Assert.Equal((true, speed, false, true), (tweaker.IsEnabled, mover.MoverSettings.ClickScrollSpeed, mover.IsScrolling, isOpen));
        Rest();
    }

    [Theory]
    [InlineData(0.9)]
    [InlineData(1.2)]
    public void A_card_tapped_before_or_while_the_strip_runs_by_itself_stays_in_the_middle(double after)
    {
        Launcher.Prepare();
        Load("MetaLobby");
        StepUntil(() => Search.First<LetterCard>() is not null);
        Seconds(after);
        var (card, seen) = (Middle, Middle);
        Tap(card.Owner.Need<BoxCollider2D>().Bounds.Center);
        StepUntil(() =>
        {
            if (card.IsLive()) seen = Middle;
            return !card.IsLive();
        });
        Assert.Same(card, seen);
        Assert.Equal(card.Character, Get<MetaLettersService>().CurrentLetter.Character);
    }

    [Fact]
    public void A_hand_shows_a_card_to_a_child_who_waits_and_goes_at_a_touch()
    {
        Launcher.Prepare();
        Open();
        StepUntil(() => Search.First<HelpHand>() is not null, 15);
        var hand = Search.First<HelpHand>()!;
        Assert.Equal((true, true), (hand.HandAnimation!.IsPlaying, hand.HandParticles!.IsAlive));
        var place = hand.Transform.Position;
        Assert.True(Middle.Owner.Need<BoxCollider2D>().Bounds.Contains(place with { Z = Middle.Transform.Position.Z }));
        Tap(new Vector3(-1300, 700, 0));
        Assert.Null(Search.First<HelpHand>());
        // Small fingers slip.
        var card = Middle.Owner.Need<BoxCollider2D>().Bounds.Center;
        Tap(card, slipsTo: card + new Vector3(-85, 30, 0));
        WaitForScene("MetaStory");
    }

    [Fact]
    public void Of_two_cards_tapped_at_once_the_second_ones_story_begins_and_only_once()
    {
        Launcher.Prepare();
        Open();
        var (second, stories) = (Cards[1].Character, 0);
        Scenes.SceneLoaded += (_, _) => stories++;
        Tap(Cards[0].Owner.Need<BoxCollider2D>().Bounds.Center);
        Frames(6);
        Tap(Cards[1].Owner.Need<BoxCollider2D>().Bounds.Center);
        WaitForScene("MetaStory");
        Seconds(2);
        Assert.Equal((1, second), (stories, Get<MetaLettersService>().CurrentLetter.Character));
    }

    private static List<LetterCard> Cards => Search.First<LetterCardContainer>()!.LetterCards;

    private static LetterCard Middle => Search.First<ContentContainer>()!.ClosestToAnchorItem!.Owner.Need<LetterCard>();

    private static ArrowButton Arrow(ScrollDirection direction) => Search.All<ArrowButton>(inactive: true).Single(a => a.ScrollDirection == direction);

    private static void Open()
    {
        Load("MetaLobby");
        StepUntil(() => Search.First<LetterCard>() is not null);
        Seconds(4);
        Rest();
    }

    private static void Rest()
    {
        Seconds(0.3);
        StepUntil(() => MathF.Abs(Middle.Transform.Position.X) < 0.1f && !Search.First<HorizontalMover>()!.IsScrolling, 5, "rest");
        Seconds(0.6);
    }

    private static void Fling(int from, int to)
    {
        Touches.Press(1, new(from, 360));
        for (var i = 0; i <= 6; i++)
        {
            Touches.Move(1, new(from + (to - from) * i / 6, 360));
            Frames();
        }

        Touches.Release(1);
        Frames();
        Rest();
    }

    /// <summary>Waits until the main character says something new, and then has said it.</summary>
    private static string NextWords()
    {
        AudioSource? Speaking() => Search.First<MainCharacter>()?.Voice is { IsPlaying: true } voice && voice.Clip!.Address.Contains('/') && voice.Clip.Name.StartsWith("Meta", StringComparison.Ordinal) ? voice : null;
        StepUntil(() => Speaking() is not null, 20, "words");
        var words = Speaking()!;
        StepUntil(() => !words.IsLive() || !words.IsPlaying, 20, "the end of the words");
        return words.Clip!.Name;
    }
}
