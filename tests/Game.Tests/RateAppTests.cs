using Pexil.ParentMenus;

namespace Pexil.Game.Tests;

/// <summary>After some rounds the parents are asked how they like the game; the child always comes to the next one.</summary>
public class RateAppTests : GamePlay
{
    private const string Store = "STORE&reviewId=0";

    private readonly List<string> opened = [];
    private bool hasBrowser = true;

    private sealed class NoMenu : IMenuDesign
    {
        public bool Show(string design, Action<EventArgs>? success, Action<EventArgs>? closed) => false;
    }

    [Theory]
    [InlineData("Close", "")]
    [InlineData("Veil", "")]
    [InlineData("No Close", "")]
    [InlineData("No Write close", "")]
    [InlineData("No Write pass", "mailto:MAIL")]
    [InlineData("Yes close", "")]
    [InlineData("Yes pass Close", Store)]
    [InlineData("Yes pass Tell close", Store)]
    [InlineData("Yes pass Tell pass", Store + " copied STORE")]
    [InlineData("", "", "rate")]
    [InlineData("No", "", "contact")]
    [InlineData("Yes", "", "gate")]
    [InlineData("No Write", "", "gate")]
    [InlineData("Yes pass", Store, "share")]
    [InlineData("Yes pass", Store + " copied " + Store, "browser")]
    [InlineData("No Write pass", "mailto:MAIL copied MAIL", "browser")]
    public void However_they_answer_the_next_game_begins(string answers, string links, string missing = "")
    {
        StartRound();
        hasBrowser = missing != "browser";
        IMenuDesign? Missing(string menu) => missing == menu ? new NoMenu() : null;
        RateAppBootstrap.Configure(Missing("gate"), Missing("contact"), Missing("share"), Missing("rate"));
        // Never after the first game.
        FinishRound();
        NextGameBegins();

        FinishRound();
        Seconds(0.7);
        foreach (var answer in answers.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            Assert.Equal(AppState.MiniGame, State);
            if (answer == "pass") Answer(right: true);
            else if (answer == "close") Tap(Search.First<ParentalGateUIView>()!.CloseButton!.Transform.Position);
            else if (answer == "Veil") Tap(new Vector3(-1200, 600, 0));
            else Tap(Search.First<StandardMenuView>()!.Owner.Find("Content/" + answer)!.Transform.Position);
            Seconds(0.7);
        }

        NextGameBegins();
        Assert.Equal(links, string.Join(' ', opened));
        Assert.Equal((false, true), (Get<Config.AppState>().IsShowUIView, Presentation.Gestures.AreOn));
        Assert.Equal(hasBrowser && links.StartsWith(Store, StringComparison.Ordinal), RateAppEngine.Preferences.IsRated);
    }

    [Fact]
    public void Until_the_store_has_opened_the_game_stays_dimmed()
    {
        StartRound();
        Links.Opener = async _ =>
        {
            await Wait.Seconds(0.5);
            return true;
        };
        Assert.True(RateAppEngine.ForceShow());
        Seconds(0.7);
        Tap(Search.First<StandardMenuView>()!.Owner.Find("Content/Yes")!.Transform.Position);
        Seconds(0.7);
        Type(WantedDigits);
        StepUntil(() =>
        {
            Assert.NotNull(Search.First<Veil>());
            return Search.First<ShareMenuStandardUIView>() is not null;
        });
        Frames();
        Assert.Single(Search.All<Veil>());
    }

    [Fact]
    public void Each_window_tells_a_child_who_is_alone_there_to_call_a_grown_up()
    {
        StartRound();
        var heard = NoteSounds();
        Assert.True(RateAppEngine.ForceShow());
        Seconds(0.7);
        Assert.Equal(1, Calls());
        // What can we do better, and then the gate.
        foreach (var (answer, expected) in ((string, int)[])[("No", 2), ("Write", 3)])
        {
            Tap(Search.First<StandardMenuView>()!.Owner.Find("Content/" + answer)!.Transform.Position);
            Seconds(0.7);
            Assert.Equal(expected, Calls());
        }

        int Calls() => heard.Count(s => s == "en/lines/CallGrownUp");
    }

    [Fact]
    public void Parents_are_asked_rarely_and_never_again_once_they_were_in_the_store()
    {
        Launcher.Prepare();
        Device.IsOnline = true;
        var (engine, shown) = (RateAppEngine.Preferences, new List<int>());
        RateAppBootstrap.Configure(rateAppMenuDesign: new Menu(() => shown.Add(engine.GameFinishedCount)));
        string Play(int finished, int left)
        {
            for (var i = 0; i < finished; i++) RateAppEngine.IncrementGameFinished();
            for (var i = 0; i < left; i++) RateAppEngine.IncrementGameNotFinished();
            return $"{RateAppEngine.TryShow()} {engine.GameFinishedCount} {engine.GameNotFinishedCount} {engine.ShowedCount}";
        }

        Assert.Equal("False 1 0 0", Play(1, 0));
        Device.IsOnline = false;
        Assert.Equal("False 2 0 0", Play(1, 0));
        Device.IsOnline = true;
        Assert.Equal("True 0 0 1", Play(0, 0));
        Assert.Equal("False 2 4 1", Play(2, 4));
        // Both are due: one uses up its own games only.
        Assert.Equal("True 0 5 2", Play(1, 1));
        Assert.Equal("True 0 0 3", Play(0, 0));
        Assert.Equal("True 0 0 4", Play(3, 0));
        Assert.Equal("True 0 0 5", Play(3, 0));
        Assert.Equal("False 3 0 5", Play(3, 0));
        Assert.True(RateAppEngine.ForceShow());
        engine.ResetShowedCount();
        engine.MarkAsRated();
        Assert.Equal("False 3 0 0", Play(0, 0));
    }

    [Fact]
    public void The_older_question_comes_twice_at_most()
    {
        StartRound();
        var asked = new List<bool>();
        var controller = ReviewRequestController.instance!;
        Assert.Equal(ReviewRequestController.RequestResult.Showed, controller.RequestReview(asked.Add));
        Seconds(0.5);
        Tap(Search.First<RateUsControllerUni>()!.Owner.Find("Content/Close")!.Transform.Position);
        Seconds(0.5);
        Assert.Equal([false], asked);
        Assert.Equal(ReviewRequestController.RequestResult.Showed, controller.RequestReview(asked.Add));
        Seconds(0.5);
        Tap(Search.First<RateUsControllerUni>()!.Owner.Find("Content/Yes")!.Transform.Position);
        Seconds(0.5);
        Answer(right: true);
        Seconds(0.3);
        Assert.Equal([false, true], asked);
        Assert.Equal([Store], opened);
        Assert.Equal(ReviewRequestController.RequestResult.IsRated, controller.RequestReview());
        Assert.Equal(ReviewRequestController.RequestResult.StoreOpened, controller.RequestReview(force: true));
        Assert.Equal((3, 4, false), (controller.ShowsCount, controller.RequestCount, Get<Config.AppState>().IsShowUIView));
    }

    [Fact]
    public void A_view_holds_its_bit_for_as_long_as_it_is_there()
    {
        StartRound();
        var (state, told) = (Get<Config.AppState>(), new List<string>());
        Messages.Subscribe(OrunAppUIViewEvent.CancelCreateUIView, (Config.OrunAppUIViewMode mode) => told.Add($"cancelled {mode}"));
        Messages.Subscribe(OrunAppUIViewEvent.ShowUIView, (Config.OrunAppUIViewMode mode, bool shown) => told.Add($"{mode} {shown}"));
        var button = new SceneObject("Help").Add<OpenUIView>();
        (button.uriUIView, button.modeUIView) = ("UI/rateUsUIView", Config.OrunAppUIViewMode.HelpView);
        button.TriggerTouch();
        Seconds(0.5);
        Assert.True(state.UIViewMode.HasFlag(Config.OrunAppUIViewMode.HelpView));
        Tap(Search.First<ParentalGateUIView>()!.CloseButton!.Transform.Position);
        Seconds(0.5);
        Assert.False(state.IsShowUIView);

        button.widgetSettings.parentalGate = false;
        button.TriggerTouch();
        Seconds(0.5);
        Assert.True(state.UIViewMode.HasFlag(Config.OrunAppUIViewMode.HelpView));
        // However it goes, the next one can be opened.
        Search.First<RateUsControllerUni>()!.Owner.Destroy();
        Frames(2);
        Assert.False(state.IsShowUIView);
        button.uriUIView = "UI/nowhere";
        button.TriggerTouch();
        Seconds(0.5);
        Assert.Equal(["cancelled HelpView", "HelpView True", "HelpView False"], told);
        Assert.False(state.IsShowUIView);
    }

    private sealed class Menu(Action shown) : IMenuDesign
    {
        public bool Show(string design, Action<EventArgs>? success, Action<EventArgs>? closed)
        {
            shown();
            return true;
        }
    }

    private void StartRound()
    {
        Launcher.Start("PexilMiniGame");
        Device.IsOnline = true;
        // The owner's own may reach the system in another form.
        (Links.StorePage, Brand.SupportEmail) = ("https://store.example/app", "help@store.example");
        Links.Opener = link =>
        {
            opened.Add(Known(link).Split("?subject")[0]);
            return Task.FromResult(hasBrowser);
        };
        Device.Copy = text =>
        {
            opened.Add("copied " + Known(text));
            return true;
        };
        WaitForScene("PexilMiniGame");
        Seconds(2);

        static string Known(string address) => address.Replace(ShareEngine.Link, "STORE").Replace(Brand.SupportEmail, "MAIL");
    }
}
