using Pexil.ParentMenus;

namespace Pexil.Game.Tests;

/// <summary>Buttons and menus for parents that no scene of the shipped game has.</summary>
public class ParentButtonTests : GamePlay
{
    private void Prepare()
    {
        Launcher.Prepare();
        AddCamera(z: -1000).Background = Color.Black;
        Frames(2);
    }

    private static T Button<T>(Action<T> set) where T : ButtonWidget, new()
    {
        var o = new SceneObject(typeof(T).Name) { IsOn = false };
        var button = o.Add<T>();
        button.widgetSettings.parentalGate = false;
        set(button);
        o.IsOn = true;
        Frames();
        return button;
    }

    private static bool IsLight => ColourAt().Red > 250;

    private static Config.AppState Toolkit => Get<Config.AppState>();

    [Fact]
    public void A_view_comes_and_goes_in_the_dark_and_the_picture_always_returns()
    {
        Prepare();
        var view = new SceneObject("view") { IsOn = false };
        var show = Button<ActiveUIView>(b => (b.UIView, b.modeUIView, b.fading) = (view, OrunAppUIViewMode.HelpView, true));
        var hide = Button<ActiveUIView>(b => (b.UIView, b.modeUIView, b.makeActive) = (view, OrunAppUIViewMode.HelpView, false));
        show.TriggerTouch();
        Seconds(0.9);
        Assert.Equal((false, true, true), (view.IsOn, IsLight, Toolkit.IsShowUIView));
        Seconds(1.5);
        Assert.Equal((true, false, true), (view.IsOn, IsLight, Toolkit.IsShowUIView));
        hide.TriggerTouch();
        Seconds(0.5);
        Assert.Equal((false, false), (view.IsOn, Toolkit.IsShowUIView));

        // Gone while it is dark: neither the colour nor the lock stays.
        var close = Button<CloseUIView>(b => (b.UIView, b.fading) = (view, true));
        close.TriggerTouch();
        Seconds(0.9);
        Assert.Equal((true, true), (IsLight, Toolkit.lockWidgets));
        close.Owner.Destroy();
        Seconds(1.5);
        Assert.Equal((false, false, true), (IsLight, Toolkit.lockWidgets, view.IsLive()));

        // Of two that close at once each closes its own, whoever listens, and the lock goes with them.
        ExpectReport("a listener fails");
        SceneObject[] both = [new("first"), new("second")];
        foreach (var one in both)
        {
            close = Button<CloseUIView>(b => (b.UIView, b.fading) = (one, true));
            close.Touched += _ => throw new InvalidOperationException("a listener fails");
            close.TriggerTouch();
            StepUntil(() => ButtonWidget.countTouchInProcess == 0);
        }

        Seconds(2);
        Assert.False(Toolkit.lockWidgets || both.Any(one => one.IsLive()));

        // With the view goes its bit.
        show.TriggerTouch();
        Seconds(2.5);
        view.Destroy();
        Frames(2);
        Assert.False(Toolkit.IsShowUIView);
    }

    [Fact]
    public void The_page_about_the_game_closes_with_the_Back_key_and_opens_again()
    {
        Launcher.Start("PexilLobby");
        Seconds(1);
        var info = Button<InfoButton>(_ => { });
        for (var time = 1; time <= 2; time++)
        {
            info.TriggerTouch();
            Seconds(2.5);
            Assert.True(Toolkit.UIViewMode.HasFlag(OrunAppUIViewMode.InfoView));
            Assert.StartsWith("Pexil ", Search.Named("InfoUIViewControl")!.Find("Content/Text")!.Need<TextRenderer>().Text);
            RemotePlayer.Press(RemoteKey.Back);
            Seconds(0.5);
            Assert.Equal((null, false), (Search.Named("InfoUIViewControl"), Toolkit.IsShowUIView));
        }
    }

    [Theory]
    [InlineData("stars_panda", "Star4", 4)]
    [InlineData("Stars_OK_panda", "Ok", 5)]
    [InlineData("stars_ok_panda", "Star3 Star2 Ok", 2)]
    [InlineData("stars_panda", "Close", null)]
    public void Parents_may_answer_with_stars(string design, string touches, int? stars)
    {
        Launcher.Start("PexilLobby");
        StepUntil(() => RemoteConfig.IsInitialized);
        Seconds(1);
        var answers = new List<RateButtonEventArgs>();
        Assert.True(new RateAppMenu().Show(design, a => answers.Add((RateButtonEventArgs)a), a => answers.Add((RateButtonEventArgs)a)));
        Seconds(0.5);
        var menu = Search.First<RateAppStarsUIView>()!;
        foreach (var touch in touches.Split(' '))
        {
            var button = menu.Owner.Find("Content/" + touch)!.Transform.Position;
            Tap(button);
            Seconds(0.4);
            if (touch.StartsWith("Star", StringComparison.Ordinal)) Assert.Equal(button.X, menu.checkButton.Transform.Position.X);
        }

        Seconds(0.5);
        Assert.Equal([(stars, stars is null)], answers.Select(a => (a.Stars, a.Closed == true)));
        Assert.False(menu.IsLive());
    }

    [Fact]
    public void Background_music_goes_on_after_a_short_pause_and_begins_anew_after_a_long_one()
    {
        TakeAway("templates/PrivacyPolicyView.json");
        Asset("templates/Tune.json", """{ "name": "Tune", "AudioSource": { "Clip": "Music/Meadow", "Loop": true } }""");
        var now = new DateTime(2026, 6, 1, 12, 0, 0, DateTimeKind.Utc);
        Clock.SetNow(() => now);
        Prepare();
        AudioModeButton Make() => Button<AudioModeButton>(b =>
        {
            b.Owner.Add<PictureRenderer>();
            (b.uriAudioObject, b.on, b.off) = ("Tune", Assets.Need<Picture>("menus/icons/music_on"), Assets.Need<Picture>("menus/icons/music_off"));
        });
        var button = Make();
        var tune = Search.Named("_fvtAuto_Tune")!.Need<AudioSource>();
        Seconds(0.3);
        Assert.False(tune.IsPlaying);
        Seconds(2);
        Assert.True(tune.IsPlaying);
        foreach (var (pause, goesOn) in ((int, bool)[])[(10, true), (16, false)])
        {
            var place = tune.Time;
            Touch(isOn: false);
            now += TimeSpan.FromSeconds(pause);
            Touch(isOn: true);
            Assert.Equal(goesOn, tune.Time > place);
        }

        // Another scene's button finds it as it was left.
        Touch(isOn: false);
        button.Owner.Destroy();
        button = Make();
        Seconds(1);
        Assert.Single(Search.All<AudioSource>(), s => s.Name == "_fvtAuto_Tune");
        Touch(isOn: true);

        void Touch(bool isOn)
        {
            button.TriggerTouch();
            Seconds(0.5);
            Assert.Equal((isOn, isOn ? button.on : button.off), (tune.IsPlaying, button.Owner.Need<Renderer>().Material.MainTexture));
        }
    }

    [Fact]
    public void Only_the_first_answer_to_the_question_for_the_end_counts()
    {
        Prepare();
        var ended = 0;
        Device.Quit = () => ended++;
        var form = new SceneObject("form").Add<ExitFormControllerUni>();
        Assert.Equal((OrunAppUIViewMode.DummyView, false), (Toolkit.UIViewMode, Gestures.AreOn));
        var stay = new SceneObject("stay", form.Transform).Add<ExitFormSelectAnswer>();
        var leave = new SceneObject("leave", form.Transform).Add<ExitFormSelectAnswer>();
        (stay.ExitFormController, leave.ExitFormController, leave.Answer) = (form.Owner, form.Owner, ExitFormSelectAnswer.ExitFormAnswerType.ExitGame);
        Touch(leave);
        Touch(stay);
        Assert.Equal((1, true), (ended, form.IsLive()));
        form.Owner.Destroy();
        Frames();
        Assert.Equal(((OrunAppUIViewMode)0, true), (Toolkit.UIViewMode, Gestures.AreOn));

        static void Touch(ExitFormSelectAnswer answer)
        {
            answer.OnMouseDownMT();
            answer.OnMouseUpAsButtonMT();
        }
    }

    [Theory]
    [InlineData(OrunAppBrand.VEMO, "110 0 350 250", "0110")]
    [InlineData(OrunAppBrand.ZUPKASMERI, "20 8 400 300", "1001")]
    public void A_dialog_wears_its_brand(OrunAppBrand brand, string body, string additional)
    {
        Prepare();
        PrjSettings.instance.brand = brand;
        var dialog = new SceneObject("dialog") { IsOn = false };
        var shape = new SceneObject("body", dialog.Transform).Add<RoundRectMesh>();
        (shape.size, shape.roundRect.borderRadius, shape.roundRect.borderSize) = (new(400, 300), 20, 8);
        var more = new SceneObject("more", dialog.Transform);
        for (var i = 0; i < 4; i++) new SceneObject($"{i}", more.Transform).IsOn = i == 0;
        var no = new SceneObject("no", dialog.Transform).Add<RoundRectMesh>();
        var style = dialog.Add<UniversalBrandStyleSwitcher>();
        (style.Additional, style.NoButton) = (more.Transform, no.Transform);
        dialog.IsOn = true;
        Frames(2);
        Assert.Equal(body, $"{shape.roundRect.borderRadius} {shape.roundRect.borderSize} {shape.size.X} {shape.size.Y}");
        Assert.Equal(brand == OrunAppBrand.VEMO, no.roundRect.borderColor != Color.Black);
        Assert.Equal(additional, string.Concat(more.Transform.Children.Select(c => c.IsOn ? '1' : '0')));
    }

    [Fact]
    public void The_texts_of_a_dialog_are_as_small_as_its_smallest_one()
    {
        Prepare();
        var texts = Array.ConvertAll((float[])[36, 48, 60], size =>
        {
            var text = new SceneObject("text").Add<TextRenderer>();
            (text.Text, text.Fits, text.MaxSize) = ("A", true, size);
            return text;
        });
        new SceneObject("dialog").Add<UniversalTextAdaptiveSize>().TextObjects = [null, .. texts.Select(t => t.Owner)];
        Frames(2);
        Assert.All(texts, t => Assert.Equal(36, t.ShownFontSize));
    }
}
