using Pexil.Alphabet;
using Pexil.Core;
using Pexil.ParentMenus;

namespace Pexil.Game.Tests;

/// <summary>The parents' menu, by touches alone.</summary>
public class SettingsTests : GamePlay
{
    private static bool IsOpen => Search.First<SettingsView>() is not null;

    private static string? Words => Search.First<MainCharacter>()?.Voice is { IsPlaying: true } voice ? voice.Clip!.Address : null;

    private static void TapIn(string path)
    {
        Tap(Search.First<SettingsView>()!.Owner.Find(path)!.Transform.Position);
        Seconds(0.5);
    }

    private static void OpenMenu()
    {
        Tap("Settings");
        StepUntil(() => IsOpen, 2, "the menu");
        Seconds(0.5);
    }

    private static void Choose(string language)
    {
        if (!Search.First<SettingsView>()!.LanguageView.IsActive) TapIn("Place/Content/Buttons/Language");
        TapIn("Place/Content/Languages/Keys/" + language);
    }

    private static string Captions => string.Join(' ', Search.First<SettingsViewConfigurator>()!.Buttons.Where(b => b.Owner.IsActive)
        .Select(b => b.Owner.GetAllBelow<TextRenderer>().First(t => t.Owner.IsActive).Text));

    [Fact]
    public void On_the_box_map_a_language_shows_and_is_heard_at_once()
    {
        Launcher.Start("PexilLobby");
        StepUntil(() => Words is not null, 10, "words");
        Seconds(1);
        // The belt runs while the menu opens.
        Tap(Search.All<LetterButton>().First(b => b.Letter == "M").Position);
        OpenMenu();
        Assert.Equal("Language Letters Music Rate us Write to us Website", Captions);
        foreach (var (tap, language, letter, captions) in new[]
        {
            ("de", OrunAppUILang.de, "Ä", "Sprache Buchstaben Musik Bewerten Kontakt Webseite"),
            ("tr", OrunAppUILang.tr, "Ç", "Dil Müzik Puan ver Bize yazın Web sitesi"),
            ("zh", OrunAppUILang.zh, "A", "语言 字母 音乐 评分 联系我们 网站"),
            ("uk", OrunAppUILang.uk, "Ї", "Мова Літери Музика Оцінити Написати нам Наш сайт"),
        })
        {
            Choose(tap);
            Assert.Equal((language, captions), (Get<Config.AppState>().CurrentLang, Captions));
            StepUntil(() => Words?.Contains($"{language}/") == true, 3, $"words in {language}");
            Assert.Contains(Search.All<LetterButton>(), b => b.Letter == letter);
            Assert.Equal(Get<IAlphabetsData>().GetCharactersCount(language), Search.All<Box>().Count());
        }

        // A second touch closes the languages, the cross the menu; then the child plays on.
        TapIn("Place/Content/Buttons/Language");
        Assert.False(Search.First<SettingsView>()!.LanguageView.IsActive);
        Tap("Settings");
        StepUntil(() => !IsOpen, 2);
        Seconds(1);
        Tap(Search.All<LetterButton>().First(b => b.Letter == "Б").Position);
        StepUntil(() => Search.All<LetterButton>().Single(b => b.IsSelectLetter).Letter == "Б", 10);
        Restart("PexilLobby");
        Assert.Equal(OrunAppUILang.uk, Get<Config.AppState>().CurrentLang);
    }

    [Fact]
    public void The_letters_map_begins_anew_in_the_chosen_language()
    {
        Launcher.Start("MetaLobby");
        Seconds(3);
        OpenMenu();
        Choose("ru");
        StepUntil(() => !IsOpen && Words?.Contains("ru/") == true, 15, "the map in Russian");
        Assert.False(Get<ViewState>().IsAnyViewOpened);
        // The present language changes nothing.
        OpenMenu();
        Choose("ru");
        Assert.True(IsOpen);
    }

    [Fact]
    public void Reading_mode_and_music_are_chosen_without_a_gate()
    {
        Launcher.Start("PexilLobby");
        Seconds(3);
        OpenMenu();
        TapIn("Place/Content/Buttons/Mode");
        var choice = Search.First<ChooseModeView>()!;
        Tap(choice.ModeBlocks.Find(b => b.Mode == ModeType.Syllables)!.Transform.Position);
        Seconds(0.5);
        Get<ViewState>().CloseCurrentView();
        Frames(2);
        Assert.Equal("Language Phonics Music Rate us Write to us Website", Captions);

        var (sound, music) = (Get<AudioSettingsService>(), Search.All<AudioSource>().FirstOrDefault(s => s.Clip?.Address.Contains("Music") == true));
        TapIn("Place/Content/Buttons/Music");
        Assert.False(sound.MusicEnable);
        Assert.Equal((true, false), (Search.First<SwitchMusicEnableButton>()!.MusicOffIcon.IsActive, Search.First<SwitchMusicEnableButton>()!.MusicOnIcon.IsActive));
        TapIn("Place/Content/Buttons/Music");
        Assert.True(sound.MusicEnable);
    }

    [Fact]
    public void Store_mail_and_home_page_open_only_for_a_grown_up()
    {
        var opened = new List<string>();
        Launcher.Start("PexilLobby");
        Links.Opener = link =>
        {
            opened.Add(link);
            return Task.FromResult(true);
        };
        Seconds(3);
        OpenMenu();
        foreach (var (button, expected) in new[]
        {
            ("Rate", "https://store.pexil.example/app?id=com.vemotorlani.pexil&reviewId=0"),
            ("Support", "mailto:support@vemo.example?subject=Support%20for%3A%20Pexil%201.0.0.1&body="),
            ("Website", "https://vemo.example/"),
        })
        {
            opened.Clear();
            TapIn("Place/Content/Buttons/" + button);
            Tap(Search.First<ParentalGateSumUIView>()!.CloseButton!.Transform.Position);
            Seconds(0.5);
            Assert.Empty(opened);
            TapIn("Place/Content/Buttons/" + button);
            Answer(right: true);
            Assert.StartsWith(expected, Assert.Single(opened));
        }

        Assert.Equal((1, 1), (Prefs.Get("zkv_SupportButton", 0), Prefs.Get("zkv_WebsiteButton", 0)));
        Assert.Contains("ENTER YOUR MESSAGE:\n\n", Mail());
        Get<Config.AppState>().CurrentLang = OrunAppUILang.ru;
        Assert.Contains("ТЕКСТ СООБЩЕНИЯ:\n\n", Mail());

        static string Mail()
        {
            var body = SupportEngine.CreateSupportUri().Split("&body=")[1];
            Assert.DoesNotMatch("[ \n;]", body);
            return Uri.UnescapeDataString(body);
        }
    }

    [Fact]
    public void The_panel_with_an_own_button_applies_a_choice_only_then()
    {
        Launcher.Start("PexilLobby");
        Seconds(3);
        OpenMenu();
        var view = Search.First<SettingsView>()!;
        var panel = new SceneObject("Panel", view.Transform) { IsOn = false };
        var container = panel.Add<SelectLanguageView.LanguageButtonsContainer>();
        foreach (var language in (OrunAppUILang[])[OrunAppUILang.en, OrunAppUILang.de, OrunAppUILang.fr])
        {
            var button = Child<SelectLanguageView.SelectLanguageButton>();
            (button.Language, button.Text, button.Flag) = (language, button.Owner.Add<TextRenderer>(), new("Flag", button.Transform));
            button.Text.Text = language.ToString();
            container.LanguageButtons.Add(button);
        }

        var switcher = panel.Add<SelectLanguageView.LanguageSwitcher>();
        switcher.LanguageButtonsContainer = container;
        var highlighter = panel.Add<SelectLanguageView.SelectLanguageHighlighter>();
        (highlighter.ButtonsContainer, highlighter.LanguageSwitcher) = (container, switcher);
        var (apply, close) = (Child<SelectLanguageView.ApplyLanguageButton>(), Child<SelectLanguageView.CloseSelectLanguageViewButton>());
        apply.LanguageSwitcher = switcher;
        view.LanguageView = panel;
        view.OpenLanguageView();
        Assert.Equal("<u>en</u> de fr", Names());
        Assert.All(container.LanguageButtons, b => Assert.False(b.Flag!.IsOn));

        Click(container.LanguageButtons[2]);
        Click(container.LanguageButtons[1]);
        Click(close);
        Assert.Equal(("en <u>de</u> fr", OrunAppUILang.en, false), (Names(), Get<Config.AppState>().CurrentLang, panel.IsActive));
        view.OpenLanguageView();
        Click(apply);
        Assert.Equal((OrunAppUILang.de, false), (Get<Config.AppState>().CurrentLang, panel.IsActive));

        string Names() => string.Join(' ', container.LanguageButtons.Select(b => b.Text.Text));

        T Child<T>() where T : UIButton, new()
        {
            var button = new SceneObject(typeof(T).Name, panel.Transform).Add<T>();
            button.BounceTouch = button.Owner.Add<BounceTouch>();
            return button;
        }

        static void Click(UIButton button)
        {
            button.OnMouseUpAsButtonMT().Forget();
            Frames(3);
        }
    }

    [Fact]
    public void Testers_go_through_the_languages()
    {
        Launcher.Start("PexilLobby");
        Seconds(1);
        Get<Config.AppState>().CurrentLang = OrunAppUILang.ru;
        var button = new SceneObject("Language").Add<DebugChangeLanguageButton>();
        button.languages = [OrunAppUILang.en, OrunAppUILang.ru];
        Assert.Equal(OrunAppUILang.en, button.NextLanguage());
        Get<Config.AppState>().CurrentLang = OrunAppUILang.tr;
        Assert.Equal(OrunAppUILang.en, button.NextLanguage());
        var changes = 0;
        Get<Config.AppState>().AppLanguageChanged += _ => changes++;
        var list = new SceneObject("List").Add<AlphabetAnalys>();
        list.Print();
        Assert.Equal(list.langs.Count, changes);
        Device.IsDevelopment = false;
        Assert.False(new SceneObject("Tools").Add<DisableIfNotDebug>().Owner.IsOn);
    }
}
