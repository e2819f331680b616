using Pexil.Game;

namespace Pexil.ParentMenus.Tests;

/// <summary>The gate before everything that is meant for grown-ups, over the running box map.</summary>
public class GateTests : GamePlay
{
    private int passed, rejected, closed;

    private static ParentalGateUIView? Gate => Search.First<ParentalGateUIView>();

    private bool Ask() => ParentalGate.GateService.CreateUIView(_ => passed++, _ => rejected++, _ => closed++);

    private string Endings => $"{passed} {rejected} {closed}";

    private void StartOnMap(ParentalGateLogic? logic = null)
    {
        Launcher.Start("PexilLobby");
        Seconds(3);
        if (logic is { } other) LetGateAsk(other);
        Assert.True(Ask());
        Seconds(0.5);
    }

    [Theory]
    [InlineData(null)]
    [InlineData(ParentalGateLogic.Sum)]
    public void Only_the_right_answer_leads_to_what_lies_behind(ParentalGateLogic? logic)
    {
        StartOnMap(logic);
        Assert.False(Ask());
        Assert.True(Get<Config.AppState>().IsShowParentalGate);
        Answer(right: false);
        Assert.Equal("0 0 0", Endings);
        Answer(right: true);
        Assert.Equal(("1 0 0", false, false), (Endings, Gate.IsLive(), Get<Config.AppState>().IsShowParentalGate));

        Assert.True(Ask());
        Seconds(0.5);
        Answer(right: false);
        Answer(right: false);
        Assert.Equal(("1 1 0", false), (Endings, Gate.IsLive()));
    }

    [Fact]
    public void A_child_is_back_in_the_game_with_one_tap()
    {
        StartOnMap();
        // One sentence is heard, whoever was speaking.
        var heard = Search.All<AudioSource>().Where(s => s.IsPlaying && s.Volume > 0 && s.Clip!.Address.Contains("/lines/"));
        Assert.Equal(["en/lines/CallGrownUp"], heard.Select(s => s.Clip!.Address));
        var box = Search.First<Box>()!;
        var place = box.Transform.Position;
        void Closes(Action how)
        {
            how();
            Seconds(0.4);
            Assert.False(Gate.IsLive());
            Assert.True(Ask());
            Seconds(0.5);
        }

        Screen.Resize(1024, 768);
        Closes(() => Tap(Gate!.CloseButton!.Transform.Position));
        // Beside it, also where the window has only just grown.
        Screen.Resize(1280, 720);
        Closes(() => Tap(new Vector3(-1200, 600, 0)));
        Closes(() => RemotePlayer.Press(RemoteKey.Back));
        // A finger that plays about moves nothing behind, and between two answers nothing happens.
        Touches.Press(1, new(200, 300));
        for (var x = 200; x < 900; x += 50)
        {
            Touches.Move(1, new(x, 300));
            Frames();
        }

        Touches.Release(1);
        Seconds(0.5);
        Tap(Gate!.Owner.Find("Content/Digit1")!.Transform.Position + new Vector3(115, 0, 0));
        Seconds(0.5);
        Assert.True(Gate.IsLive());
        Assert.Equal("0 0 3", Endings);
        Assert.Equal(("PexilLobby", place), (Scenes.Active.Name, box.Transform.Position));
    }

    [Fact]
    public void Who_touches_on_and_on_answers_nothing()
    {
        StartOnMap(ParentalGateLogic.Sum);
        var answer = Search.First<ParentalGateSumUIView>()!.AnswerButtons[1].Button.Transform.Position;
        Gate!.Close();
        Seconds(1);
        Tap(answer);
        Assert.True(Ask());
        for (var i = 0; i < 6; i++)
        {
            Seconds(0.4);
            Tap(answer);
        }

        Seconds(1);
        Assert.Equal("0 0 1", Endings);
        // Who then thinks and touches is heard.
        Answer(right: true);
        Assert.Equal("1 0 1", Endings);
    }

    [Fact]
    public void Whatever_fails_behind_the_gate_the_dialog_goes()
    {
        StartOnMap();
        Tap(Gate!.CloseButton!.Transform.Position);
        Seconds(0.5);
        Assert.True(ParentalGate.GateService.CreateUIView(_ => throw new InvalidOperationException("as the test asks")));
        Seconds(0.5);
        Answer(right: true);
        Assert.False(Gate.IsLive());
        Assert.True(Ask());
        // A scene takes its gate along.
        Load("MetaLobby");
        Frames(2);
        Assert.True(Ask());
    }

    [Fact]
    public void Without_their_templates_the_gate_stays_shut_and_the_game_begins()
    {
        Launcher.Start();
        CopyAssets(without: "WelcomeParents");
        ExpectReport("The view ChooseModeView cannot be shown");
        ExpectReport("ClearSky.json");
        File.Delete(Path.Combine(Assets.Root, "templates/UI/ParentalGateDialog_sum.json"));
        Assets.Root = Assets.Root;
        Assert.False(Ask());
        Assert.False(Get<Config.AppState>().IsShowUIView);
        StepUntil(() => State == Game.AppState.MetaIntro);
    }

    [Fact]
    public void A_digit_can_be_taken_back_and_a_wrong_answer_goes_by_itself()
    {
        StartOnMap();
        var digits = WantedDigits;
        // A wrong answer goes by itself.
        Type(digits.Reverse());
        Seconds(0.5);
        Assert.All(Search.First<ParentalGateNumbersUIView>()!.AnswersText.TextPlaces, place => Assert.Equal("", place.text.Text));
        Type($"{digits[1]}←{digits}");
        Seconds(0.5);
        Assert.Equal("1 0 0", Endings);
    }

    /// <summary>Two answers in the year 2026, how it ends, and what is noted down.</summary>
    [Theory]
    [InlineData("2011", "2010", "1 0 0", "Success 16")]
    [InlineData("1905", "1906", "1 0 0", "Success 120")]
    [InlineData("0000", "2031", "0 1 0", "Auto")]
    public void Grown_ups_know_in_which_year_they_were_born(string first, string second, string endings, string noted)
    {
        Clock.SetNow(() => new(2026, 6, 1, 12, 0, 0, DateTimeKind.Utc));
        NoteEvents();
        StartOnMap(ParentalGateLogic.Age);
        Type(first);
        Seconds(0.5);
        Assert.Equal("0 0 0", Endings);
        Type(second);
        Seconds(0.5);
        Assert.Equal((endings, false), (Endings, Search.First<ParentalGateAgeUIView>().IsLive()));
        Assert.EndsWith($"closeParentalGate 2 {noted}", NotedEvents);
    }

    [Fact]
    public void The_paw_is_drawn_along_the_line_to_its_end()
    {
        StartOnMap(ParentalGateLogic.Swipe);
        var way = Search.First<ParentalGateShapeSwipe>()!;
        var start = way.Knob.Transform.Position;
        var points = Array.ConvertAll(way.Shape.Points, way.Transform.ToWorld);
        var released = 0f;
        way.SwipeFinished += swipe => released = swipe.Progress;
        // Neither a twitch nor a straight way to the end counts as an attempt. Halfway does.
        foreach (var (line, expected) in ((Vector3[], float)[])[([start + new Vector3(0, 40, 0)], 0.02f), ([points[^1]], 0.01f), (points[..33], 0.5f)])
        {
            Draw(line);
            Touches.Release(1);
            Frames(2);
            Assert.Equal(expected, released, 0.02f);
            // It slips back.
            Seconds(0.6);
            Assert.Equal((0, start, "0 0 0"), (way.Progress, way.Knob.Transform.Position, Endings));
        }

        // The finger need not lift.
        Draw([.. points, points[^1] - new Vector3(0, 50, 0)]);
        Assert.Equal("1 0 0", Endings);

        void Draw(params Vector3[] line)
        {
            Touches.Press(1, Pixel(way.Knob.Transform.Position));
            Frames(2);
            foreach (var place in line)
            {
                Touches.Move(1, Pixel(place));
                Frames(6);
            }
        }
    }
}
