using System.Runtime.InteropServices;
using Pexil.Alphabet;
using Pexil.ParentMenus;

namespace Pexil.Game.Tests;

/// <summary>The game on a television: four arrows, Enter and Back.</summary>
public class TelevisionTests : GamePlay
{
    public TelevisionTests() => Device.IsTelevision = true;

    private static void Choose<T>(Func<T, bool>? which = null) where T : Component =>
        RemotePlayer.Choose(Search.All<T>().First(c => which?.Invoke(c) ?? true).Owner);

    private static void CheckWays(string where)
    {
        StepUntil(() => RemoteControl.Selected is not null, 5, $"a selection {where}");
        var gaps = RemotePlayer.Gaps();
        Assert.True(gaps.Count == 0, $"{where}: {string.Join(", ", gaps)}");
    }

    [Theory]
    [InlineData("MetaLobby", 8, "MetaLobby")]
    [InlineData("PexilLobby", 4, "MetaLobby")]
    [InlineData("MetaIntro", 4, "MetaLobby")]
    [InlineData("MetaStory", 4, "MetaLobby")]
    [InlineData("MetaStory", 25, "MetaLobby")]
    [InlineData("PexilMiniGame", 8, "PexilLobby")]
    public void Everything_can_be_reached_from_everywhere_and_there_is_a_way_back(string scene, double seconds, string back)
    {
        Launcher.Start(scene);
        Seconds(seconds);
        if (RemoteControl.Selected is null) RemotePlayer.Press(RemoteKey.Right);
        CheckWays(scene);
        // Who plays comes to the parents' menu over the map alone.
        Assert.Equal(scene.EndsWith("Lobby"), RemoteControl.Reachable.Any(o => o.Get<OpenSettingsButton>() is not null));
        // Back is held when something else takes the focus: nobody has wished to leave.
        Keys.Press(RemoteKey.Back);
        Frames(2);
        Keys.CancelAll();
        Seconds(3);
        Assert.Equal(scene, Scenes.Active.Name);
        RemotePlayer.Press(RemoteKey.Back);
        Seconds(1);
        WaitForScene(back);
        Frames();
        // No line is left where something was selected.
        Assert.Equal(RemoteControl.Selected is not null, RemotePlayer.Remote.Mark.Owner.IsActive);
    }

    [Fact]
    public void The_first_start_and_a_whole_round_can_be_played_by_keys_alone()
    {
        var opened = NotePages();
        Launcher.Start();
        Seconds(1.5);
        RemotePlayer.Press(RemoteKey.Submit);

        // The window for parents asks a grown-up before its links open.
        var welcome = Await<WelcomeParentsWindow>();
        Assert.Same(welcome.OkButton.Owner, RemoteControl.Selected);
        CheckWays("welcome");
        RemotePlayer.Choose(welcome.Owner.Find("Content/Terms")!);
        var gate = Await<ParentalGateUIView>();
        CheckWays("gate");
        Assert.All(RemoteControl.Reachable, o => Assert.StartsWith(gate.Owner.Path, o.Path));
        RemotePlayer.Press(RemoteKey.Back);
        Seconds(1);
        Assert.Empty(Search.All<ParentalGateUIView>());
        // A child who only presses Enter goes on into the game.
        Assert.Same(welcome.OkButton.Owner, RemoteControl.Selected);
        RemotePlayer.Choose(welcome.Owner.Find("Content/Terms")!);
        AnswerByKeys();
        Assert.Single(opened);
        RemotePlayer.Choose(welcome.OkButton.Owner);

        var modes = Await<ChooseModeView>();
        Assert.Equal(ModeType.Letters, RemoteControl.Selected?.Get<ModeBlock>()?.Mode);
        CheckWays("modes");
        // Letters are chosen already: Enter leads on all the same.
        RemotePlayer.Press(RemoteKey.Submit);
        Seconds(0.5);
        Assert.Same(modes.Owner.Find("Panel/Play"), RemoteControl.Selected);
        RemotePlayer.Press(RemoteKey.Submit);
        WaitForScene("MetaIntro");
        Seconds(2);
        RemotePlayer.Press(RemoteKey.Back);
        WaitForScene("MetaLobby");

        // A card out of sight comes when the arrows go there.
        StepUntil(() => Search.First<LetterCardContainer>()?.LetterCards.Count > 0 && RemoteControl.Selected is not null, 15, "a card");
        Seconds(4);
        Choose<LetterCard>(c => c.Character == LetterCharacter.Kitten);
        WaitForScene("MetaStory");
        Await<PresentBox>(60);
        Seconds(3);
        Assert.NotNull(RemoteControl.Selected?.Get<PresentBox>());
        RemotePlayer.Press(RemoteKey.Submit);
        WaitForScene("PexilMiniGame");

        // Enter sends home what is selected, and the next thing is selected by itself.
        var isWhole = false;
        GameplayServiceLocator.ServiceFor<MiniGameLifecycle>()!.OnCharacterAssembled += () => isWhole = true;
        StepUntil(() =>
        {
            if (RemoteControl.Selected is not null && !isWhole) RemotePlayer.Press(RemoteKey.Submit);
            return isWhole;
        }, 300, "a whole picture");
        // It answers Enter, and so does the feast's animal, but the next line is seen around the friend, once that has appeared.
        StepUntil(() => RemotePlayer.Remote.Mark.Owner.IsActive, 40, "a line");
        Assert.NotNull(RemoteControl.Selected!.Get<MainCharacter>());
        Assert.True(RemoteControl.Selected!.Find("FIGURE")!.IsActive);
        WaitForScene("MetaLobby");
    }

    [Fact]
    public void The_parents_menu_can_be_used_by_keys_alone()
    {
        Launcher.Start("MetaLobby");
        Seconds(8);
        Choose<OpenSettingsButton>();
        var settings = Await<SettingsView>();
        CheckWays("settings");
        Choose<OpenLanguageViewButton>();
        Seconds(0.5);
        Assert.NotNull(RemoteControl.Selected?.Get<OpenLanguageViewButton>());
        CheckWays("languages");
        RemotePlayer.Choose(settings.LanguageView.Find("Keys/uk")!);
        Seconds(0.5);
        Assert.Equal(OrunAppUILang.uk, Get<Config.AppState>().CurrentLang);

        // The map begins anew in that language.
        Seconds(8);
        Choose<OpenSettingsButton>();
        Await<SettingsView>();
        var music = Get<AudioSettingsService>();
        music.MusicEnable = false;
        Choose<SwitchMusicEnableButton>();
        Seconds(0.5);
        Assert.True(music.MusicEnable);
        RemotePlayer.Press(RemoteKey.Submit);
        Seconds(0.5);
        Assert.False(music.MusicEnable);
        Choose<OpenChooseModeViewButton>();
        Await<ChooseModeView>();
        RemotePlayer.Press(RemoteKey.Back);
        Seconds(0.5);

        // A grown-up goes on where they were.
        var opened = NotePages();
        Choose<RateButton>();
        AnswerByKeys();
        Assert.Single(opened);
        Assert.Equal("Rate", RemoteControl.Selected?.Name);
        RemotePlayer.Press(RemoteKey.Back);
        Seconds(0.5);
        Assert.Null(Search.First<SettingsView>());
    }

    [Theory]
    [InlineData("MetaLobby", 5)]
    [InlineData("PexilLobby", 5)]
    [InlineData("MetaStory", 25)]
    public void From_wherever_an_arrow_has_gone_Enter_alone_leads_on(string scene, double seconds)
    {
        Launcher.Prepare();
        CompleteLetters(2);
        string[] starts = [];
        for (var i = 0; i == 0 || i < starts.Length; i++)
        {
            Load(scene);
            Seconds(seconds);
            var reachable = RemoteControl.Reachable;
            if (i == 0) starts = [.. reachable.Select(o => o.Name).Distinct()];
            RemotePlayer.Remote.Menu.Selected = reachable.First(o => o.Name == starts[i]);
            Seconds(0.5);
            Assert.Equal(starts[i], RemoteControl.Selected?.Name);
            StepUntil(() =>
            {
                RemotePlayer.Press(RemoteKey.Submit);
                Seconds(0.2);
                return Scenes.Active.Name != scene;
            }, 5, $"the way on from {starts[i]}");
        }
    }

    [Fact]
    public void Enter_alone_leads_through_the_alphabet_and_then_to_the_boxes()
    {
        Launcher.Prepare();
        var letters = Get<MetaLettersService>().Characters;
        foreach (var completed in (int[])[0, 1, 2, letters.Count])
        {
            CompleteLetters(completed);
            Load("MetaLobby");
            // The map runs back to the last letter. Until the next one is there Enter opens no other.
            StepUntil(() => RemoteControl.Selected is not null, 6, "a selection");
            if (completed < letters.Count) Assert.Equal(letters[completed], RemoteControl.Selected!.Get<LetterCard>()?.Character);
            else Assert.NotNull(RemoteControl.Selected!.Get<OpenLobbyButton>());
        }
    }

    [Fact]
    public void Enter_does_what_the_main_character_asks_for_and_the_alphabet_goes_on_after_that()
    {
        Launcher.Start("MetaLobby");
        CompleteLetters(2);
        Get<MetaTaskService>().CompletedButNotPhrasePlayedTasks.ForEach(praise => praise.IsPhasePlayed = true);
        Get<AppStateMachine>().ChangeState(AppState.MetaStory);
        Await<PresentBox>(60);
        RemotePlayer.Remote.Menu.Selected = Search.First<MainCharacter>()!.Owner;
        Asked<PresentBox>("MetaStoryChooseBox");

        // A child who waits is reminded of the letters.
        Get<AppStateMachine>().ChangeState(AppState.MetaLobby);
        Asked<OpenLobbyButton>("MetaLobbyPresentTransferFromMeta");
        StepUntil(() => SpokenLine is null);
        Seconds(5);
        Assert.NotNull(RemoteControl.Selected?.Get<OpenLobbyButton>());
        Assert.Equal(LetterCharacter.Wolf, Asked<LetterCard>("MetaLobbyBack").Character);

        Get<AppStateMachine>().ChangeState(AppState.Lobby);
        Await<Box>();
        StepUntil(() => RemoteControl.Selected is not null, 5, "a selection on the box map");
        RemotePlayer.Remote.Menu.Selected = Search.First<OpenSettingsButton>()!.Owner;
        Asked<Box>("");

        // One who does as it is told, and knows no other key, sees the boxes, plays another picture than before, and comes back.
        (Get<SessionInfoService>().LastSelectedCharacter, Get<SessionInfoService>().IsLastCharacterWhole) = (CharacterType.Cat, true);
        Get<MetaStatusInfoService>().TransferFromMetaPresented = false;
        Get<AppStateMachine>().ChangeState(AppState.MetaLobby);
        Asked<OpenLobbyButton>("MetaLobbyPresentTransferFromMeta");
        var states = NoteStates();
        StepUntil(() =>
        {
            RemotePlayer.Press(RemoteKey.Submit);
            Seconds(0.3);
            return State == AppState.MetaStory;
        }, 100, "the next letter");
        Assert.Equal([AppState.Lobby, AppState.MiniGame, AppState.MetaLobby, AppState.MetaStory], states);
        Assert.Equal((LetterCharacter.Wolf, CharacterType.Car), (Get<MetaLettersService>().CurrentLetter.Character, Get<SessionInfoService>().LastSelectedCharacter));

        // While that is said, the hand comes to what is selected.
        static T Asked<T>(string line) where T : Component
        {
            StepUntil(() => (SpokenLine ?? "").Contains(line) && Search.First<Core.HelpHand>() is not null, 60, line);
            Seconds(0.3);
            var (selected, hand) = (RemoteControl.Selected!, Search.First<Core.HelpHand>()!.Transform.Position);
            var area = selected.Need<BoxCollider2D>().Bounds;
            Assert.True(area.Contains(hand with { Z = area.Center.Z }), $"{line}: the hand is not on {selected.Path}");
            return selected.Need<T>();
        }
    }

    [Fact]
    public void On_the_box_map_the_box_that_was_left_is_selected_also_behind_the_parents_menu_and_the_next_one_after_a_whole_picture()
    {
        Launcher.Prepare();
        RoundPlayer.Begin(CharacterType.Cat);
        Assert.Equal(CharacterType.Cat, LeaveForBoxMap());
        // The way to the wheel leads past the friend, and that leads to the letters.
        Choose<OpenSettingsButton>();
        Await<SettingsView>();
        RemotePlayer.Press(RemoteKey.Back);
        Seconds(1);
        Assert.Equal(CharacterType.Cat, RemoteControl.Selected?.Get<Box>()?.Character);

        RoundPlayer.Begin(CharacterType.Cat).PlayUntil("Word");
        Assert.Equal(CharacterType.Car, LeaveForBoxMap());

        static CharacterType? LeaveForBoxMap()
        {
            Seconds(1);
            RemotePlayer.Press(RemoteKey.Back);
            WaitForScene("PexilLobby");
            StepUntil(() => RemoteControl.Selected is not null, 5, "a selection");
            Seconds(1);
            return RemoteControl.Selected!.Get<Box>()?.Character;
        }
    }

    [Fact]
    public void Enter_alone_leads_out_of_the_parents_menu_also_from_what_opens_there()
    {
        Launcher.Start("MetaLobby");
        Seconds(8);
        foreach (var opener in (Type?[])[null, typeof(RateButton), typeof(OpenChooseModeViewButton), typeof(OpenLanguageViewButton), typeof(SwitchMusicEnableButton)])
        {
            Choose<OpenSettingsButton>();
            Await<SettingsView>();
            if (opener is not null) Choose<Core.UIButton>(b => b.GetType() == opener);
            StepUntil(() =>
            {
                RemotePlayer.Press(RemoteKey.Submit);
                return Search.First<SettingsView>() is null;
            }, 10, $"the way out after {opener?.Name}");
            Seconds(1);
        }
    }

    [Fact]
    public void Enter_alone_comes_to_the_gate_and_back_into_the_game()
    {
        Launcher.Start("MetaLobby");
        Seconds(8);
        var hasAsked = false;
        var opened = NotePages();
        Assert.True(Open("rate"));
        Seconds(0.5);
        StepUntil(() =>
        {
            RemotePlayer.Press(RemoteKey.Submit);
            hasAsked |= Search.First<ParentalGateUIView>() is not null;
            return !Get<Config.AppState>().IsShowUIView;
        }, 10, "the way back");
        Assert.Equal((true, 0), (hasAsked, opened.Count));
    }

    [Fact]
    public void Enter_alone_leads_out_of_the_gate_from_each_of_its_keys()
    {
        Launcher.Start("MetaLobby");
        Seconds(8);
        string[] keys = [];
        for (var i = 0; i == 0 || i < keys.Length; i++)
        {
            Assert.True(Open("gate"));
            Seconds(1);
            if (i == 0) keys = [.. RemoteControl.Reachable.Select(o => o.Name)];
            RemotePlayer.Remote.Menu.Selected = RemoteControl.Reachable.First(o => o.Name == keys[i]);
            Seconds(0.2);
            Assert.Equal(keys[i], RemoteControl.Selected?.Name);
            StepUntil(() =>
            {
                RemotePlayer.Press(RemoteKey.Submit);
                Seconds(0.3);
                return !Get<Config.AppState>().IsShowUIView;
            }, 20, $"the way out from {keys[i]}");
        }
    }

    [Fact]
    public void Enter_skips_no_story_in_a_narrow_window_either()
    {
        Launcher.Prepare();
        Screen.Resize(1024, 768);
        Load("MetaStory");
        StepUntil(() =>
        {
            RemotePlayer.Press(RemoteKey.Submit);
            Assert.NotEqual("Skip", RemoteControl.Selected?.Name);
            return RemoteControl.Selected?.Get<PresentBox>() is not null;
        }, 30, "the presents");
    }

    [Fact]
    public void Enter_sends_home_what_the_hand_shows_in_a_round()
    {
        Launcher.Start("PexilMiniGame");
        var hand = Search.Named("/Hand")!;
        for (var i = 0; i < 3; i++)
        {
            StepUntil(() => hand.Transform.ChildCount > 0, 40, "the hand");
            var shown = hand.Transform.Children[0].Name.Replace("(Clone)", "");
            StepUntil(() => RemoteControl.Selected?.Name == shown, 4, shown);
            RemotePlayer.Press(RemoteKey.Submit);
        }
    }

    [Fact]
    public void A_click_can_come_as_soon_as_a_dialog_opens()
    {
        Launcher.Start("PexilMiniGame");
        Seconds(2);
        // The remote control looks around in some frames only.
        for (var frame = 0; frame < 6; frame++)
        {
            RateAppEngine.ForceShow();
            Frames(60 + frame);
            Tap(Search.First<StandardMenuView>()!.Owner.Find("Content/Yes")!.Transform.Position);
            StepUntil(() => Search.First<ParentalGateUIView>() is not null);
            Type("8");
            Search.First<ParentalGateUIView>()!.Close();
            Seconds(0.5);
        }
    }

    [Fact]
    public void A_key_of_the_menu_pressed_while_it_closes_does_nothing()
    {
        Launcher.Start("MetaLobby");
        Seconds(8);
        Choose<OpenSettingsButton>();
        Await<SettingsView>();
        RemotePlayer.Press(RemoteKey.Back);
        var click = Search.First<OpenLanguageViewButton>()!.OnMouseUpAsButtonMT();
        Seconds(1);
        Assert.Equal((true, null), (click.IsCompletedSuccessfully, Search.First<SettingsView>()));
    }

    [Theory]
    [InlineData("gate")]
    [InlineData("Sum")]
    [InlineData("Age")]
    [InlineData("rate")]
    [InlineData("contact")]
    [InlineData("share")]
    [InlineData("older question")]
    public void A_dialog_is_walked_through_and_closed_and_the_scene_behind_stands_still(string dialog)
    {
        Launcher.Start("MetaLobby");
        Seconds(8);
        Assert.True(Open(dialog));
        StepUntil(() => Get<Config.AppState>().IsShowUIView, 3, dialog);
        Seconds(1);
        CheckWays(dialog);
        if (Search.First<ParentalGateUIView>() is { } gate) Assert.Same(gate.CloseButton!.Owner, RemoteControl.Selected);
        var places = Search.All<LetterCard>().Select(c => MathF.Round(c.Transform.Position.X)).ToArray();
        foreach (var key in (RemoteKey[])[RemoteKey.Right, RemoteKey.Right, RemoteKey.Up, RemoteKey.Left, RemoteKey.Left, RemoteKey.Down])
        {
            RemotePlayer.Press(key);
            Seconds(0.3);
            Assert.DoesNotContain("Octopus", RemoteControl.Selected!.Path);
        }

        Assert.Equal(places, Search.All<LetterCard>().Select(c => MathF.Round(c.Transform.Position.X)));
        RemotePlayer.Press(RemoteKey.Back);
        Seconds(1);
        Assert.False(Get<Config.AppState>().IsShowUIView);
        Assert.StartsWith("Octopus", RemoteControl.Selected?.Path);
    }

    [Theory]
    [InlineData(OrunAppUILang.de)]
    [InlineData(OrunAppUILang.ru)]
    [InlineData(OrunAppUILang.zh)]
    public void From_each_letter_of_the_box_map_up_leads_to_its_box_and_down_back(OrunAppUILang language)
    {
        Launcher.Prepare();
        Load("PexilLobby");
        StepUntil(() => RemoteControl.Selected?.Get<Box>() is not null, 5, "a box");
        Get<Config.AppState>().CurrentLang = language;
        StepUntil(() => RemoteControl.Selected?.Get<Box>() is not null, 5, "a box in that language");
        var (belt, letters) = (Search.First<ConveyorScrollerModules>()!, Search.All<LetterButton>().OrderBy(b => b.Position.X).ToArray());
        RemotePlayer.Choose(letters[0].Owner);
        Seconds(1);
        RemotePlayer.Press(RemoteKey.Down);
        foreach (var letter in letters)
        {
            Assert.Same(letter.Owner, RemoteControl.Selected);
            if (Search.All<Box>().Any(b => b.Letter == letter.Letter))
            {
                // A child who knows the way does not wait for the belt.
                RemotePlayer.Press(RemoteKey.Submit);
                RemotePlayer.Press(RemoteKey.Up);
                StepUntil(() => RemoteControl.Selected?.Get<Box>() is not null, 5, $"a box of {letter.Letter}");
                Assert.Equal((letter.Letter, belt.ContentContainer.ClosestToAnchorItem), (RemoteControl.Selected!.Get<Box>()!.Letter, RemoteControl.Selected.Transform));
                RemotePlayer.Press(RemoteKey.Down);
                Assert.Same(letter.Owner, RemoteControl.Selected);
            }

            RemotePlayer.Press(RemoteKey.Right);
        }

        RemotePlayer.Press(RemoteKey.Up);
        RemotePlayer.Press(RemoteKey.Submit);
        StepUntil(() => Search.All<Box>().Any(b => b.IsOpened), 2, "an open box");
        Assert.Equal(letters[^1].Letter, Search.All<Box>().Single(b => b.IsOpened).Letter);
        WaitForScene("PexilMiniGame");
        Assert.Null(RemoteControl.Guides);
    }

    [Fact]
    public void On_the_box_map_up_leads_from_any_letter_to_a_box_and_from_the_middle_one_to_what_stands_above()
    {
        Launcher.Start("PexilLobby");
        StepUntil(() => RemoteControl.Selected?.Get<Box>() is not null, 5, "a box");
        var (middle, map, up) = (RemoteControl.Selected!, RemotePlayer.Map(), Array.IndexOf(RemotePlayer.Arrows, RemoteKey.Up));
        Assert.All(Search.All<LetterButton>(), letter => Assert.NotNull(map[letter.Owner][up].Get<Box>()));
        Assert.NotNull(map[middle][up].Get<MainCharacter>());

        // Whoever has gone down from another box comes back to that, until the belt has moved.
        RemotePlayer.Press(RemoteKey.Right);
        Seconds(0.5);
        var beside = RemoteControl.Selected;
        Assert.NotSame(middle, beside);
        Assert.Same(beside, DownAndUp());
        var belt = Search.First<ConveyorScrollerModules>()!;
        belt.Mover.ScrollOneItem(Core.ScrollDirection.Left);
        Seconds(1);
        var front = belt.ContentContainer.ClosestToAnchorItem!.Owner;
        Assert.Same(front, DownAndUp());

        // The marked letter's box is in front already: the next Enter opens it.
        RemotePlayer.Press(RemoteKey.Down);
        RemotePlayer.Press(RemoteKey.Submit);
        Seconds(0.5);
        Assert.Same(front, RemoteControl.Selected);

        static SceneObject? DownAndUp()
        {
            var box = RemoteControl.Selected!.Need<Box>();
            RemotePlayer.Press(RemoteKey.Down);
            Assert.Equal(box.Letter, RemoteControl.Selected?.Get<LetterButton>()?.Letter);
            RemotePlayer.Press(RemoteKey.Right);
            RemotePlayer.Press(RemoteKey.Up);
            return RemoteControl.Selected;
        }
    }

    [Fact]
    public void On_the_letters_map_up_leads_to_the_card_in_the_middle_if_that_can_be_reached_and_down_to_the_boxes()
    {
        Launcher.Prepare();
        // From the second game on there is a way to the box map.
        CompleteLetters(2);
        Load("MetaLobby");
        Seconds(8);
        var cards = Search.First<LetterCardContainer>()!.LetterCards;
        var (boxMap, character) = (Search.First<OpenLobbyButton>()!.Owner, Search.First<MainCharacter>()!.Owner);
        for (var i = 0; i < cards.Count; i++)
        {
            Search.First<Core.HorizontalMover>()!.BringToAnchor(i);
            Seconds(1);
            Assert.All((SceneObject[])[boxMap, character], start => Assert.Equal(cards[i].Owner, UpFrom(start)));
            Seconds(0.1);
            RemotePlayer.Press(RemoteKey.Down);
            Assert.Same(boxMap, RemoteControl.Selected);
            RemotePlayer.Press(RemoteKey.Right);
            Assert.Same(character, RemoteControl.Selected);
        }

        cards[^1].Owner.Need<Collider>().IsEnabled = false;
        Seconds(0.5);
        Assert.Contains(UpFrom(boxMap), cards.SkipLast(1).Select(card => card.Owner));

        static SceneObject? UpFrom(SceneObject start)
        {
            RemotePlayer.Remote.Menu.Selected = start;
            Seconds(0.5);
            Assert.Same(start, RemoteControl.Selected);
            RemotePlayer.Press(RemoteKey.Up);
            return RemoteControl.Selected;
        }
    }

    [Theory]
    [InlineData("PexilLobby", RemoteKey.Left)]
    [InlineData("PexilLobby", RemoteKey.Right)]
    [InlineData("MetaLobby", RemoteKey.Left)]
    [InlineData("MetaLobby", RemoteKey.Right)]
    public void Whoever_holds_an_arrow_rides_along_the_row_and_stays_in_it(string scene, RemoteKey arrow)
    {
        Launcher.Start(scene);
        Seconds(5);
        var (row, mover) = (Search.First<Core.ContentContainer>()!.Settings.Items, Search.First<Core.ItemMover>()!);
        if (arrow == RemoteKey.Left) mover.BringToAnchor(row.Count - 1);
        StepUntil(() => !mover.IsScrolling && RemoteControl.Selected is not null, 5, "a selected item");
        var visited = new HashSet<SceneObject>();
        Keys.Press(arrow);
        for (var i = 0; i < 240; i++)
        {
            // On a slow television the row falls behind the sooner.
            Frames(1, 1 / 30.0);
            Assert.Contains(RemoteControl.Selected?.Transform, row);
            visited.Add(RemoteControl.Selected!);
        }

        Keys.Release(arrow);
        Assert.True(visited.Count > 15, $"only {visited.Count} were visited");
    }

    [Fact]
    public void A_row_comes_to_rest_on_a_slow_television_also_when_the_selection_has_left_it()
    {
        Launcher.Start("MetaLobby");
        Seconds(8);
        RemotePlayer.Press(RemoteKey.Up);
        var mover = Search.First<Core.ItemMover>()!;
        mover.BringToAnchor(8);
        Frames(100, 1 / 20.0);
        Assert.False(mover.IsScrolling);
    }

    [Fact]
    public void A_child_who_presses_Enter_and_sometimes_any_arrow_finishes_each_round()
    {
        Launcher.Prepare();
        Chance.Seed(1);
        var keys = new Random(1);
        foreach (var character in (CharacterType[])[CharacterType.Cat, CharacterType.Apple, CharacterType.Zebra])
        {
            var round = RoundPlayer.Begin(character);
            StepUntil(() =>
            {
                RemotePlayer.Press(keys.Next(3) < 2 ? RemoteKey.Submit : RemotePlayer.Arrows[keys.Next(4)]);
                Frames(keys.Next(5, 50));
                return round.IsFinished || round.IsClosed;
            }, 60, "the round's end");
            Assert.True(round.IsFinished, $"the round of {character} was left");
        }

        // A finger comes home all the same.
        var last = RoundPlayer.Begin(CharacterType.Cat);
        Seconds(1);
        Tap("Buttons/Exit");
        Seconds(1);
        Assert.True(last.IsClosed);
    }

    [Fact]
    public void The_line_around_what_is_selected_ends_below_the_sky_that_a_narrower_window_brings()
    {
        Launcher.Start("PexilMiniGame");
        Screen.Resize(1024, 768);
        Frames();
        var part = new SceneObject("part") { Transform = { Position = new(0, 690, 0) } };
        part.Add<BoxCollider>().Size = new(100, 100, 0);
        var mark = RemotePlayer.Remote.Mark;
        // It breathes.
        for (var frame = 0; frame < 80; frame++)
        {
            mark.Follow(part);
            Assert.InRange(mark.Lines.Max(line => line.Bounds.Max.Y), 740, 768);
            Frames();
        }
    }

    [Theory]
    [InlineData("MetaLobby", 8, null)]
    [InlineData("MetaLobby", 8, "gate")]
    [InlineData("MetaStory", 25, null)]
    [InlineData("PexilLobby", 5, null)]
    public void The_line_around_what_is_selected_does_not_cut_through_it(string scene, double seconds, string? dialog)
    {
        Launcher.Start(scene);
        Seconds(seconds);
        if (dialog is not null) Open(dialog);
        Seconds(1);
        foreach (var o in RemoteControl.Reachable.DistinctBy(o => o.Name).ToArray())
        {
            RemotePlayer.Remote.Menu.Selected = o;
            Seconds(1);
            if (RemoteControl.Selected != o) continue;
            var (mark, parts) = (RemotePlayer.Remote.Mark, RenderersOf(o));
            var lines = RenderersOf(mark.Owner);
            var whole = Pixels();
            Array.ForEach(lines, r => r.IsEnabled = false);
            var withoutLine = Pixels();
            Array.ForEach(parts, r => r.IsEnabled = false);
            var withoutBoth = Pixels();
            Array.ForEach([.. lines, .. parts], r => r.IsEnabled = true);
            var seen = Enumerable.Range(0, whole.Length).Where(i => withoutLine[i] != withoutBoth[i]).ToArray();
            var cut = seen.Count(i => whole[i] != withoutLine[i]) / (double)seen.Length;
            // Between keys that touch each other the line lies on their edges.
            Assert.True(cut < (mark.InRow.Owner.IsActive ? 0.25 : 0.06), $"{o.Path}: {cut:P1} of it are covered");
        }

        static Renderer[] RenderersOf(SceneObject o) => [.. o.GetAllBelow<Renderer>().Where(r => r.IsRunning)];

        static int[] Pixels()
        {
            using var picture = Picture();
            return MemoryMarshal.Cast<byte, int>(picture.GetPixelSpan()).ToArray();
        }
    }

    [Fact]
    public void The_line_stands_straight_around_a_present_that_was_selected_while_it_landed()
    {
        Launcher.Start("MetaStory");
        StepUntil(() => RemoteControl.Selected?.Get<PresentBox>() is not null, 60, "a present");
        Seconds(1);
        var present = InputMTButton.CalcBounds(RemoteControl.Selected).Center.To2D();
        Assert.InRange(Vector2.Distance(Pixel(RemotePlayer.Remote.Mark.Transform.Position), present), 0, 6);
    }

    [Fact]
    public void Only_a_television_answers_a_remote_control()
    {
        Device.IsTelevision = false;
        Launcher.Start("PexilLobby");
        Seconds(3);
        var boxes = Search.All<Box>().Select(b => b.Transform.Position).ToArray();
        RemotePlayer.Press(RemoteKey.Right);
        RemotePlayer.Press(RemoteKey.Submit);
        Seconds(1);
        Assert.Equal(boxes, Search.All<Box>().Select(b => b.Transform.Position));
        Assert.DoesNotContain(Search.All<Component>(inactive: true), c => c is RemoteControl or InputMTMenu or InputMTButton or SelectionFrame or Core.SelectionFollower);
    }

    private static void AnswerByKeys()
    {
        var gate = Await<ParentalGateUIView>();
        foreach (var digit in WantedDigits) RemotePlayer.Choose(gate.Owner.Find($"Content/Digit{digit}")!);
        Seconds(1);
    }

    private static void CompleteLetters(int count)
    {
        foreach (var letter in Get<MetaLettersService>().Characters.Take(count)) Complete(letter);
    }

    private static bool Open(string dialog)
    {
        switch (dialog)
        {
            case "Sum" or "Age":
                LetGateAsk(Enum.Parse<ParentalGateLogic>(dialog));
                goto case "gate";
            case "gate": return ParentalGate.GateService.CreateUIView(_ => { });
            case "rate": return RateAppEngine.ForceShow();
            case "contact": return new ContactUsMenu().Show("contact_now_rabbit", null, null);
            case "share": return new ShareMenu().Show("share_panda", null, null);
            default: return ReviewRequestController.instance!.RequestReview() == ReviewRequestController.RequestResult.Showed;
        }
    }
}
