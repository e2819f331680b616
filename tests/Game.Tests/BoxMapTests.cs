using Pexil.Alphabet;
using Pexil.Core;

namespace Pexil.Game.Tests;

public class BoxMapTests : GamePlay
{
    private ConveyorScrollerModules modules = null!;

    [Theory]
    [InlineData(OrunAppUILang.ru, 33, 1280, 720)]
    [InlineData(OrunAppUILang.en, 26, 1024, 768)]
    [InlineData(OrunAppUILang.tr, 29, 1280, 720)]
    public void Every_letter_leads_to_its_boxes(OrunAppUILang language, int letters, int width, int height)
    {
        Screen.Resize(width, height);
        Open(language);
        var buttons = Search.All<LetterButton>().OrderBy(b => b.Position.X).ToList();
        Assert.Equal(letters, buttons.Count);

        // The row goes from edge to edge, with the same gap everywhere.
        var half = Camera.Main!.HalfSize.X;
        Assert.InRange(buttons[0].Position.X, -half, -half * 0.9f);
        Assert.InRange(buttons[^1].Position.X, half * 0.9f, half);
        var gaps = buttons.Zip(buttons.Skip(1), (a, b) => b.Position.X - a.Position.X - (a.Width + b.Width) / 2).ToList();
        Assert.InRange(gaps.Max() - gaps.Min(), 0, 25);
        Assert.InRange(gaps.Min(), 4, 1000);

        // A letter has one colour, on its key and on its boxes. The key of the one in front is marked.
        Assert.All(Boxes.Where(b => b.Letter != Front.Letter), box =>
            Assert.Equal(buttons.Find(b => b.Letter == box.Letter)!.LetterTextField.Color, box.LetterIconContainer.Owner.GetBelow<GlyphRenderer>()!.Fill));

        var (speed, pointer) = (modules.Mover.MoverSettings.ClickScrollSpeed, Search.Named("Map/Letters/Row/Pointer")!.Transform);
        foreach (var button in buttons)
        {
            var hasBoxes = Boxes.Any(b => b.Letter == button.Letter);
            var before = Front;
            Tap(button.Position);
            StepUntil(() => hasBoxes ? Front.Letter == button.Letter && IsAtRest : Clock.Time > 0, 10, $"the way to {button.Letter}");
            Assert.Equal(hasBoxes ? button.Letter : before.Letter, Front.Letter);
            Assert.Equal((hasBoxes, hasBoxes), (button.IsSelectLetter, MathF.Abs(pointer.Position.X - button.Position.X) < 1));
            Assert.Equal(speed, modules.Mover.MoverSettings.ClickScrollSpeed);
            Assert.False(modules.TouchInput.IsLocked || modules.Tweaker.IsLock);
        }
    }

    [Fact]
    public void The_letters_follow_the_shape_of_the_window()
    {
        Open(OrunAppUILang.ru);
        foreach (var (width, height) in new[] { (1024, 768), (1152, 720), (1280, 720) })
        {
            Screen.Resize(width, height);
            Frames(5);
            var edge = Camera.Main!.HalfSize.X;
            var places = Search.All<LetterButton>().Select(b => b.Position.X).ToList();
            Assert.InRange(places.Max(), edge * 0.9f, edge - 20);
            Assert.InRange(places.Min(), 20 - edge, -edge * 0.9f);
            Assert.Equal(Front.Letter, Search.All<LetterButton>().Single(b => b.IsSelectLetter).Letter);
        }
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    public void The_main_character_looks_over_the_roofs(int width, int height)
    {
        Screen.Resize(width, height);
        Open(OrunAppUILang.en);
        Seconds(3);
        var figure = Search.First<MainCharacter>()!.Owner.Find("FIGURE")!;
        var (roof, wheel) = (Front.Owner.Need<BoxCollider2D>().Bounds.Max.Y, Search.Named("Settings/Picture")!.Need<Renderer>().Bounds.Min.X);
        foreach (var part in new[] { "BODY/HEAD", "TAIL/TAIL_TIP" })
        {
            var seen = figure.Find(part)!.Need<Renderer>().Bounds;
            Assert.InRange(seen.Min.Y, roof, Camera.Main!.Shown.YMax - seen.Size.Y);
            Assert.True(seen.Max.X < wheel, $"{part} lies behind the wheel");
        }
    }

    [Fact]
    public void A_language_change_while_the_belt_moves_ends_well()
    {
        Open(OrunAppUILang.ru);
        var speed = modules.Mover.MoverSettings.ClickScrollSpeed;
        Tap(Search.All<LetterButton>().First(b => b.Letter == "М").Position);
        Seconds(0.5);
        Assert.True(modules.Mover.IsScrolling);

        Get<Config.AppState>().CurrentLang = OrunAppUILang.tr;
        Frames(2);
        Assert.Equal(Get<IAlphabetsData>().GetCharactersCount(OrunAppUILang.tr), Boxes.Count());
        Assert.Equal(Boxes.Count(), modules.ContentContainer.Settings.Items.Count);
        Assert.Equal((false, false, false, speed),
            (modules.Mover.IsScrolling, modules.TouchInput.IsLocked, modules.Tweaker.IsLock, modules.Mover.MoverSettings.ClickScrollSpeed));
        Tap(Search.All<LetterButton>().First(b => b.Letter == "Ç").Position);
        StepUntil(() => Front.Letter == "Ç" && IsAtRest);
        Tap(Search.Named("Map/Right")!.Transform.Position + new Vector3(140, 0, 0));
        StepUntil(() => IsAtRest && Front.Letter != "Ç" || Front != Boxes.First(b => b.Letter == "Ç"));
    }

    [Fact]
    public void The_belt_follows_the_finger_is_flung_and_comes_to_rest()
    {
        Open(OrunAppUILang.en);
        var first = Front;
        var rolling = Search.All<AudioSource>().Single(s => s.Clip!.Name.EndsWith("Rolling"));
        Assert.Equal(0, rolling.Volume);

        // Slowly: the box stays under the finger with the belt below it, which has a seam every 300 units, and then returns.
        Drag(0, -200, frames: 40);
        Assert.Equal(-200, first.Transform.Position.X, 15f);
        Assert.Equal(0, MathF.IEEERemainder(Search.Named("Map/Belt/Track/SEAMS")!.Transform.Position.X - first.Transform.Position.X, 300), 0.5f);
        Assert.InRange(rolling.Volume, 0.2f, 1);
        Touches.Release(1);
        StepUntil(() => IsAtRest);
        Assert.Equal(first, Front);
        StepUntil(() => rolling.Volume == 0, 2);

        // Fast: it runs on by itself, past the end of the alphabet.
        Drag(-300, 500, frames: 8);
        Touches.Release(1);
        Frames(2);
        Assert.True(modules.Mover.IsScrolling);
        StepUntil(() => IsAtRest);
        // One box by the finger, two more by the fling.
        Assert.Equal(Boxes.Count() - 3, modules.ContentContainer.CurrentItemIndex);
        Assert.Equal(AppState.Undefine, State);
    }

    [Fact]
    public void A_whole_hand_opens_one_game_and_its_character_is_in_front_afterwards()
    {
        Open(OrunAppUILang.en);
        var states = NoteStates();
        Tap(Search.All<LetterButton>().First(b => b.Letter == "F").Position);
        StepUntil(() => Front.Letter == "F" && IsAtRest);
        var box = Front;
        for (var finger = 1; finger <= 5; finger++) Touches.Press(finger, Pixel(new(-700 + 250 * finger, 60 * (finger % 3), 0)));
        Frames(3);
        for (var finger = 1; finger <= 5; finger++) Touches.Release(finger);
        Frames(20);
        // And once more while the lid opens.
        Tap();
        Tap(new Vector3(600, 0, 0));
        Tap(new Vector3(-600, 0, 0));
        Tap(MainCharacterPlace);
        StepUntil(() => states.Count > 0);
        var played = Get<SessionInfoService>().LastSelectedCharacter;
        Assert.Contains(played, Boxes.Select(b => b.Character));
        WaitForScene("PexilMiniGame");
        Seconds(2);
        Assert.Equal([AppState.MiniGame], states);

        Get<AppStateMachine>().ChangeState(AppState.Lobby);
        WaitForScene("PexilLobby");
        modules = Search.First<ConveyorScrollerModules>()!;
        StepUntil(() => Front.Character == played && IsAtRest);
        Assert.NotEqual(default, box.Character);
    }

    [Theory]
    [InlineData(OrunAppUILang.en, ModeType.Letters, CharacterType.Zebra, 4.5)] // five letters
    [InlineData(OrunAppUILang.tr, ModeType.Syllables, CharacterType.Car, 4.5)] // five letters in three syllables
    [InlineData(OrunAppUILang.ru, ModeType.Letters, CharacterType.Crane, 5.5)] // the longest of all
    public void Nobody_waits_long_for_the_boxes_or_for_the_first_letter(OrunAppUILang language, ModeType mode, CharacterType character, double seconds)
    {
        Launcher.Prepare();
        Get<Config.AppState>().CurrentLang = language;
        Get<ReadingModeService>().CurrentMode = mode;
        Get<SessionInfoService>().LastSelectedCharacter = character;
        Load("PexilLobby");
        // The white fades away for a second, and the lid takes its own time.
        var (opens, tapped) = (Clock.Time + 1.7, 0.0);
        StepUntil(() =>
        {
            if (Clock.FrameNumber % 20 == 0)
            {
                tapped = Clock.Time;
                Tap();
            }

            return Boxes.Any(b => b.IsOpened);
        }, 5);
        Assert.InRange(Clock.Time, 0, opens);
        Assert.Equal(character, Boxes.Single(b => b.IsOpened).Character);

        StepUntil(() => Search.Named("/Letters")?.GetAllBelow<StateMachine>().Any(m => m.State == "Hop") ?? false, 12);
        Assert.InRange(Clock.Time - tapped, 2, seconds);
    }

    [Fact]
    public void The_main_character_hides_no_box_and_a_tap_on_it_leads_to_the_letters_map()
    {
        Open(OrunAppUILang.en);
        var character = Search.First<MainCharacter>()!;
        Assert.All(Boxes, box => Assert.True(box.Transform.Position.Z < character.Transform.Position.Z));
        StepUntil(() => character.Voice is { IsPlaying: true }, 20);
        Tap(MainCharacterPlace);
        WaitForScene("MetaLobby");
    }

    [Theory]
    [InlineData(600)]
    [InlineData(1200)]
    public void No_lid_opens_before_the_face_of_the_main_character(float place)
    {
        Open(OrunAppUILang.en);
        Seconds(2);
        var box = Boxes.Single(b => MathF.Abs(b.Transform.Position.X - place) < 1);
        Tap(box.Transform.Position with { X = place - 100 });
        Seconds(0.4);
        var (lid, head) = (box.Owner.Find("GRAPHIC/HOP/BOX/LID")!.Need<Renderer>().Bounds, Search.First<MainCharacter>()!.Owner.Find("FIGURE/BODY/HEAD")!.Need<Renderer>().Bounds);
        Assert.True(lid.Max.Y > head.Center.Y);
        Assert.NotInRange(head.Center.X, lid.Min.X, lid.Max.X);
    }

    [Fact]
    public void Whoever_leaves_while_a_lid_opens_lands_in_no_round()
    {
        Open(OrunAppUILang.en);
        // Small fingers slip.
        Tap(slipsTo: new(85, -30, 0));
        StepUntil(() => Boxes.Any(b => b.IsOpened));
        Tap("Letters map");
        WaitForScene("MetaLobby");
    }

    [Fact]
    public void Boxes_jump_and_a_hand_points_when_nobody_plays()
    {
        Open(OrunAppUILang.en);
        Animator? jumping = null;
        StepUntil(() => (jumping = Boxes.Select(b => b.BoxAnimator.Animator).FirstOrDefault(a => a.Current().Name.StartsWith("Jump"))) is not null, 5, "a jump");
        // Once, and then it stands.
        StepUntil(() => jumping!.Current().Name == "Stand", 1);
        Frames(3);
        Assert.Equal("Stand", jumping!.Current().Name);
        StepUntil(() => Search.First<HelpHand>() is not null, 9);
        Touches.Press(1, Pixel(new(0, 500, 0)));
        Frames(2);
        Assert.Null(Search.First<HelpHand>());
        Seconds(10);
        Assert.Null(Search.First<HelpHand>());
    }

    [Theory]
    [InlineData("PexilLobby")]
    [InlineData("MetaLobby")]
    public void No_hand_taps_behind_an_open_window_or_as_soon_as_that_has_closed(string map)
    {
        Launcher.Start(map);
        StepUntil(() => Search.First<HelpHand>() is not null, 25, "a hand");
        // On the letters' map the friend speaks meanwhile, and then waits for the child.
        Seconds(1);
        StepUntil(() => SpokenLine is null);
        Tap("Settings");
        StepUntil(() => Search.First<SettingsView>() is not null);
        CheckNoHand(20);
        Get<ViewState>().CloseCurrentView();
        CheckNoHand(4);
        StepUntil(() => Search.First<HelpHand>() is not null, 10, "the next hand");

        static void CheckNoHand(int seconds)
        {
            for (var i = 0; i < 4 * seconds; i++)
            {
                Seconds(0.25);
                Assert.Null(Search.First<HelpHand>());
            }
        }
    }

    [Fact]
    public void The_belt_does_not_follow_a_finger_that_plays_on_a_view_before_it()
    {
        Open(OrunAppUILang.en);
        var opening = Get<UIViewFactory>().Instantiate(ViewType.ChooseModeView, ViewSource.Info);
        StepUntil(() => opening.IsCompleted);
        Frames(2);
        var front = Front;
        Drag(-300, 500, frames: 8);
        Assert.InRange(front.Transform.Position.X, -1, 1);
        Touches.Release(1);
        Seconds(0.5);
        Assert.Same(front, Front);
    }

    [Fact]
    public void A_frame_at_rest_takes_no_memory()
    {
        Open(OrunAppUILang.en);
        Seconds(3);
        Assert.Equal(0, MemoryOfFrame());
    }

    private static IEnumerable<Box> Boxes => Search.All<Box>().Where(b => b.IsLive());

    private Box Front => modules.ContentContainer.ClosestToAnchorItem!.Owner.Need<Box>();

    private bool IsAtRest => !modules.Mover.IsScrolling && MathF.Abs(Front.Transform.Position.X) < 1;

    private void Open(OrunAppUILang language)
    {
        Launcher.Prepare();
        Get<Config.AppState>().CurrentLang = language;
        Load("PexilLobby");
        Seconds(1.5);
        modules = Search.First<ConveyorScrollerModules>()!;
    }
}
