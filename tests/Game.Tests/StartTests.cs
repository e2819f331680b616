using Pexil.Alphabet;
using Pexil.ParentMenus;

namespace Pexil.Game.Tests;

public class StartTests : GamePlay
{
    [Fact]
    public void A_first_start_offers_letters_or_syllables_and_the_second_remembers()
    {
        Launcher.Start();
        var changes = Listen();
        Assert.Equal((AppState.Logo, "PexilLogo"), (State, Scenes.Active.Name));
        // Too early a touch changes nothing; the logo leads on by itself.
        Frames(10);
        Tap();
        Assert.Equal(AppState.Logo, State);
        Await<WelcomeParentsWindow>();
        Assert.Equal(AppState.Meeting, State);
        ReadLinks();
        Tap("Camera/WelcomeParents(Clone)/Content/Ok");
        Await<ChooseModeView>();
        Assert.Equal(AppState.Meeting, State);
        Tap("Camera/Views/ChooseModeView(Clone)/Panel/Syllables");
        Seconds(0.5);
        Assert.Equal(ModeType.Syllables, Get<ReadingModeService>().CurrentMode);
        Tap("Camera/Views/ChooseModeView(Clone)/Panel/Play");
        WaitForScene("MetaIntro");
        Assert.Equal("Logo>Meeting Meeting>MetaLobby MetaLobby>MetaIntro", string.Join(' ', changes));
        Assert.True(Get<BackgroundMusicService>().IsPlay);
        SkipIntroduction();

        Restart();
        changes = Listen();
        StepUntil(() => LogoLifecycle.ReadyToSkip);
        Seconds(0.6);
        Tap();
        // No block of the logo stays in the air.
        Assert.All(Search.Named("Logo/Blocks")!.Transform.Children, block => Assert.Equal(0, block.Transform.LocalPosition.Y));
        // The popups are over before they begin: their end is told within their beginning.
        Assert.Equal("Meeting>MetaLobby MetaLobby>MetaLobby Logo>Meeting", string.Join(' ', changes));
        WaitForScene("MetaLobby");
        Assert.Equal(ModeType.Syllables, Get<ReadingModeService>().CurrentMode);

        Get<Config.AppState>().CurrentLang = OrunAppUILang.es;
        Assert.True(Get<ReadingModeService>().IsOneCharMode);
        Restart();
        Assert.Equal(OrunAppUILang.es, Get<LocalizationService>().CurrentLanguage);
        Get<Config.AppState>().CurrentLang = OrunAppUILang.ru;
        Assert.Equal(ModeType.Syllables, Get<ReadingModeService>().CurrentMode);
    }

    [Fact]
    public void What_a_first_start_has_not_come_to_the_next_one_makes_up_for()
    {
        Launcher.Start();
        Seconds(0.5);
        Restart();
        Await<WelcomeParentsWindow>();
        Restart();
        Await<WelcomeParentsWindow>();
        Tap("Camera/WelcomeParents(Clone)/Content/Ok");
        Await<ChooseModeView>();
        Restart();
        Await<ChooseModeView>();
        Assert.Null(Search.First<WelcomeParentsWindow>());
        Tap("Camera/Views/ChooseModeView(Clone)/Panel/Play");
        WaitForScene("MetaIntro");
        Restart();
        WaitForScene("MetaIntro");
        SkipIntroduction();
        Restart();
        WaitForScene("MetaLobby");
    }

    [Fact]
    public void In_a_language_without_syllables_nobody_is_asked_about_them()
    {
        Device.Locales = ["es-ES"];
        Launcher.Start();
        Await<WelcomeParentsWindow>();
        Tap("Camera/WelcomeParents(Clone)/Content/Ok");
        WaitForScene("MetaIntro");
    }

    [Fact]
    public void Between_the_first_two_windows_the_logo_stays_covered()
    {
        Launcher.Start();
        Await<WelcomeParentsWindow>();
        Tap("Camera/WelcomeParents(Clone)/Content/Ok");
        StepUntil(() =>
        {
            Assert.NotNull(Search.First<Veil>());
            return Search.First<ChooseModeView>() is not null;
        });
    }

    [Theory]
    [InlineData(0.35)]
    [InlineData(0.55)]
    public void A_double_click_means_one_window_and_who_touches_on_and_on_is_answered(double pause)
    {
        Launcher.Start();
        Await<WelcomeParentsWindow>();
        // The button that closes the next window lies nearly there.
        Touch(new(0, -610, 0), 2);
        Assert.NotNull(Search.First<ChooseModeView>());

        Load("MetaLobby");
        Seconds(4);
        // The cross that closes the menu lies where the wheel opens it.
        var wheel = Search.First<OpenSettingsButton>()!.Transform.Position;
        Touch(wheel, 2);
        Assert.NotNull(Search.First<SettingsView>());
        Touch(wheel, 2);
        Assert.Null(Search.First<SettingsView>());
        Touch(wheel, 1);
        Touch(wheel, 4);
        Assert.NotNull(Search.First<SettingsView>());

        void Touch(Vector3 place, int times)
        {
            for (var i = 0; i < times; i++)
            {
                Tap(place);
                Seconds(pause);
            }

            Seconds(1);
        }
    }

    private static void SkipIntroduction()
    {
        Seconds(2);
        Tap(Search.First<SkipIntroButton>()!.Transform.Position);
        WaitForScene("MetaLobby");
    }

    [Fact]
    public void Where_a_game_is_open_a_second_only_says_so()
    {
        var hasEnded = false;
        (Device.Locales, Device.Quit) = (["pt-BR"], () => hasEnded = true);
        Launcher.SayAlreadyOpen();
        Frames(2);
        Assert.Equal("O Pexil já está aberto.", Search.First<TextRenderer>()!.Text);
        Tap();
        Assert.True(hasEnded);
        Stage.Quit();
        Assert.False(Directory.Exists(DataFolder));
    }

    [Fact]
    public void A_start_in_the_midst_of_a_round_has_a_character()
    {
        Device.Locales = ["de-DE"];
        Launcher.Start("PexilMiniGame");
        Assert.Equal((AppState.MiniGame, "PexilMiniGame"), (State, Scenes.Active.Name));
        Frames(5);
        Assert.Equal(OrunAppUILang.de, Get<LocalizationService>().CurrentLanguage);
        Assert.NotNull(Search.Named(Get<ICharactersData>().GetTemplateName(Get<SessionInfoService>().LastSelectedCharacter)));
        Assert.Same(ZkvSomeAnalytics.instance, Get<ZkvSomeAnalytics>());
    }

    /// <summary>A page opens only for a grown-up.</summary>
    private static void ReadLinks()
    {
        var opened = NotePages();
        foreach (var (link, page) in ((string, string)[])[("Terms", Brand.TermsOfUseUrl), ("Privacy", Brand.PrivacyPolicyUrl)])
        {
            Tap($"Camera/WelcomeParents(Clone)/Content/{link}");
            Seconds(0.5);
            Answer(right: false);
            Assert.Empty(opened);
            Answer(right: true);
            Assert.Equal([Escaped(page)], opened);
            opened.Clear();
        }
    }

    private static List<string> Listen()
    {
        var changes = new List<string>();
        Get<AppStateMachine>().OnStateChanged += (_, args) => changes.Add($"{args.PreviousState}>{args.CurrentState}");
        return changes;
    }
}
