using Pexil.ParentMenus;

namespace Pexil.Game.Tests;

/// <summary>What asks parents for their consent step by step. The shipped game does not start it, so a scene of the test does.</summary>
public class ConsentFlowTests : GamePlay
{
    private static readonly int newestYear = Clock.Now.Year;

    public sealed class ConsentInstaller : Component, IInstaller
    {
        public int Order = 2;

        public void Install(Bindings bind)
        {
            bind.DiDateOfBirth().BindDateOfBirth();
            bind.BindMenuStates();
            _ = Order switch { 1 => bind.BindMVP1(), 2 => bind.BindMVP2(), _ => bind.BindMVP3() };
            var place = new AnalyticsDataCollectionBannerSettings(null, new(0, 0, Camera.Main!.Transform.Position.Z + 50), null, force: false, null);
            bind.BindWelcomeParentsStateMachineMenuSettings(place).BindPrivacyPolicyStateMachineMenuSettings(place).BindDateOfBirthStateMachineMenuSettings(null, null);
        }
    }

    private void StartScene(string ageRequest = "{}", int order = 2)
    {
        CloudPlatform.Current = new GivenRemoteValues(new() { ["zkv_pu_AgeRequest"] = ageRequest });
        // The shipped assets, with one scene more.
        TakeAway("scenes/PexilLogo.json");
        Asset("scenes/Consent.json", $$"""[{ "name": "Camera", "template": "Camera" }, { "name": "Services", "ConsentInstaller": { "Order": {{order}} } }]""");
        Launcher.Start("Consent");
        StepUntil(() => RemoteConfig.IsInitialized);
    }

    private static T Service<T>() where T : class => ((Context)Scenes.Active.Context!).Get<T>();

    private static DateOfBirthDialog Ask()
    {
        var dialog = Service<DateOfBirthDialogFactory>().OpenDialog("https://vemo.example/privacy", null, null)!;
        Seconds(0.5);
        return dialog;
    }

    private static void Touch(string button, double wait = 1)
    {
        Tap($"DateOfBirthDialog/{button}");
        Seconds(wait);
    }

    private static void Swipe(int pixels)
    {
        var start = Pixel(Search.First<DateOfBirthDialog>()!.SwipeArea.Transform.Position);
        Touches.Press(1, start);
        Frames(2);
        for (var i = 1; i <= 30; i++)
        {
            Touches.Move(1, start + new Vector2(pixels * i / 30f, 0));
            Frames();
        }

        // A finger that rests before it lifts leaves no speed.
        Seconds(0.5);
        Touches.Release(1);
        Seconds(0.5);
    }

    [Theory]
    [InlineData(0, -1, "{}", true)]
    [InlineData(2, -1, "{}", true)]
    [InlineData(3, -1, "{}", false)]
    [InlineData(3, -1, """{ "Settings": { "MaxCount": 4 } }""", true)]
    [InlineData(0, 2015, "{}", false)]
    [InlineData(0, -1, """{ "Settings": { "Shutdown": true } }""", false)]
    public void The_year_of_birth_is_asked_a_few_times_and_never_again_once_it_is_known(int attempts, int year, string settings, bool asks)
    {
        NoteEvents();
        LocalPrefs.SetInt("DateOfBirth_AttemptCounter", attempts);
        LocalPrefs.SetInt("UserBirthYear", year);
        StartScene(settings);
        var closed = 0;
        using var before = Picture();
        var dialog = Service<DateOfBirthDialogFactory>().OpenDialog("https://vemo.example/privacy", null, null)!;
        dialog.OnClose += () => closed++;
        // It does not flash up before it has decided.
        using var after = Picture();
        Assert.True(before.GetPixelSpan().SequenceEqual(after.GetPixelSpan()));
        Frames(2);
        Assert.Equal((asks, asks ? 0 : 1, asks ? attempts + 1 : attempts), (dialog.IsLive(), closed, LocalPrefs.GetInt("DateOfBirth_AttemptCounter")));
        Assert.Equal(asks, NotedEvents.Contains("openAgeRequest"));
    }

    [Fact]
    public void The_wheel_turns_by_finger_and_arrows_and_only_a_year_at_rest_can_be_confirmed()
    {
        NoteEvents();
        StartScene();
        var dialog = Ask();
        var wheel = dialog.DateSelector;
        Assert.False(dialog.CloseButton.Owner.IsOn);
        // It begins beside the fourteen-year-old, on no year.
        Touch("Main/Ok");
        Assert.Equal((true, -1), (dialog.IsLive(), wheel.SelectedYear));
        Touch("Main/Right", 0.2);
        Assert.False(wheel.CanSelect);
        Seconds(1);
        Assert.Equal((newestYear - 14, true), (wheel.SelectedYear, wheel.CanSelect));
        // Now there are only years.
        Touch("Main/Left");
        Assert.Equal(newestYear - 13, wheel.SelectedYear);
        // The wheel follows the finger: here from the middle to where the next year but one stood.
        Swipe(-2 * 197);
        Assert.Equal(newestYear - 15, wheel.SelectedYear);
        Swipe(197);
        Assert.Equal(newestYear - 14, wheel.SelectedYear);

        var opened = NotePages();
        Touch("Main/Privacy");
        Answer(right: true);
        Assert.Equal(["https://vemo.example/privacy"], opened);
        Touch("Main/Ok");
        Assert.Equal((false, 14, newestYear - 14), (dialog.IsLive(), dialog.ConfirmedAge, LocalPrefs.GetInt("UserBirthYear")));
        Assert.EndsWith("closeAgeRequest 14", NotedEvents);
    }

    [Fact]
    public void Who_closes_the_question_has_not_answered()
    {
        NoteEvents();
        StartScene("""{ "Settings": { "Exit": true, "DefaultAge": 40 } }""");
        var dialog = Ask();
        Touch("Main/Right");
        Assert.Equal(40, dialog.DateSelector.SelectedAge);
        Touch("Header/Corner/Cross");
        Assert.Equal((false, null, -1), (dialog.IsLive(), dialog.ConfirmedAge, LocalPrefs.GetInt("UserBirthYear", -1)));
        Assert.EndsWith("closeAgeRequest ", NotedEvents);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_remote_control_chooses_the_year_or_closes_the_question(bool answers)
    {
        Device.IsTelevision = true;
        StartScene("""{ "Settings": { "Exit": true } }""");
        var dialog = Ask();
        Seconds(1);
        Assert.Same(dialog.RightArrow.Owner, RemoteControl.Selected);
        RemotePlayer.Press(RemoteKey.Submit);
        Seconds(1);
        if (answers)
        {
            RemotePlayer.Press(RemoteKey.Down);
            Assert.Same(dialog.OkButton.Owner, RemoteControl.Selected);
            Assert.Empty(RemotePlayer.Gaps());
            RemotePlayer.Press(RemoteKey.Submit);
        }
        else
        {
            // Back closes what lies on top, and only that.
            RemotePlayer.Choose(dialog.PrivacyButton.Owner);
            Seconds(1);
            RemotePlayer.Press(RemoteKey.Back);
            Seconds(1);
            Assert.Equal((true, false), (dialog.IsLive(), Get<Config.AppState>().IsShowParentalGate));
            RemotePlayer.Press(RemoteKey.Back);
        }

        Seconds(1);
        Assert.Equal((false, answers ? 14 : null), (dialog.IsLive(), dialog.ConfirmedAge));
    }

    [Theory]
    [InlineData(1, 40, null, true)]
    [InlineData(2, 40, "Yes", true)]
    [InlineData(2, 40, "No", false)]
    [InlineData(2, 12, null, false)]
    [InlineData(3, 12, null, null)]
    public void Parents_are_greeted_asked_for_their_age_and_then_for_their_consent(int order, int age, string? answer, bool? collects)
    {
        StartScene($$"""{ "Settings": { "DefaultAge": {{age}} } }""", order);
        var flow = Service<AttStateMachine>();
        Assert.True(flow.TryMoveNext().Changed);
        Assert.False(flow.TryMoveNext().Changed);
        Press("WelcomeParents(Clone)/Content/Ok");
        Assert.IsAssignableFrom<IDateOfBirthState>(flow.TryMoveNext().State);
        Seconds(0.5);
        Touch("Main/Right");
        Touch("Main/Ok");
        flow.TryMoveNext();
        if (answer is not null)
        {
            Press($"ATTMenu(Clone)/Content/{answer}");
            flow.TryMoveNext();
        }

        Assert.IsAssignableFrom<IEndStage>(flow.TryMoveNext().State);
        Assert.Equal((false, collects), (flow.TryMoveNext().Changed, Get<AnalyticsDataCollection>().CollectionEnabled));

        static void Press(string button)
        {
            Seconds(0.5);
            Tap("Camera/" + button);
            Seconds(0.5);
        }
    }
}
