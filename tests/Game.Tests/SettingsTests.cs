using Pexil.Alphabet;
using Pexil.ParentMenus;

namespace Pexil.Game.Tests;

/// <summary>The parents' menu, by touches alone.</summary>
public class SettingsTests : GamePlay
{
    private static bool IsOpen => Search.First<SettingsView>() is not null;

    private static void TapIn(string path)
    {
        Tap(Search.First<SettingsView>()!.Owner.Find(path)!.Transform.Position);
        Seconds(0.5);
    }

    /// <summary>Small fingers land beside it, and slip.</summary>
    private static void TapBesideWheel()
    {
        var wheel = Search.Named("Settings")!.Transform.Position;
        Tap(wheel - new Vector3(100, 170, 0), slipsTo: wheel - new Vector3(130, 200, 0));
    }

    private static void OpenMenu()
    {
        TapBesideWheel();
        StepUntil(() => IsOpen, 2, "the menu");
        Seconds(0.5);
    }

    private static void Choose(string language)
    {
        if (!Search.First<SettingsView>()!.LanguageView.IsActive) TapIn("Place/Content/Buttons/Language");
        TapIn("Place/Content/Languages/Keys/" + language);
    }

    private static List<Transform> Buttons => Search.First<SettingsViewConfigurator>()!.Buttons.FindAll(b => b.Owner.IsActive);

    private static string Captions => string.Join(' ', Buttons.Select(b => b.Owner.GetAllBelow<TextRenderer>().First(t => t.Owner.IsActive).Text));

    [Fact]
    public void On_the_box_map_a_language_shows_and_is_heard_at_once()
    {
        // The letters map, from which the child comes, begins anew with a language: but only while it is there.
        Launcher.Start("MetaLobby");
        Get<AppStateMachine>().ChangeState(AppState.Lobby);
        WaitForScene("PexilLobby");
        StepUntil(() => SpokenLine?.Contains("/Lobby") == true, 10, "words");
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
            Assert.Single(Buttons.Zip(Buttons.Skip(1), (a, b) => MathF.Round(a.Position.Y - b.Position.Y)).Distinct());
            StepUntil(() => SpokenLine?.Contains($"{language}/") == true, 3, $"words in {language}");
            Assert.Contains(Search.All<LetterButton>(), b => b.Letter == letter);
            Assert.Equal(Get<IAlphabetsData>().GetCharactersCount(language), Search.All<Box>().Count());
        }

        // A second touch closes the languages, the cross the menu; then the child plays on.
        TapIn("Place/Content/Buttons/Language");
        Assert.False(Search.First<SettingsView>()!.LanguageView.IsActive);
        TapBesideWheel();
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
        StepUntil(() => !IsOpen && SpokenLine?.Contains("ru/") == true, 15, "the map in Russian");
        Assert.False(Get<ViewState>().IsAnyViewOpened);
        // The present language changes nothing.
        OpenMenu();
        Choose("ru");
        Assert.True(IsOpen);
    }

    [Fact]
    public void The_way_to_read_is_chosen_without_a_gate()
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
    }

    [Fact]
    public void Music_is_turned_off_and_on_without_a_gate()
    {
        Launcher.Start("PexilLobby");
        Seconds(3);
        OpenMenu();
        var (sound, button) = (Get<AudioSettingsService>(), Search.First<SwitchMusicEnableButton>()!);
        TapIn("Place/Content/Buttons/Music");
        Assert.Equal((false, true, false), (sound.MusicEnable, button.MusicOffIcon.IsActive, button.MusicOnIcon.IsActive));
        TapIn("Place/Content/Buttons/Music");
        Assert.True(sound.MusicEnable);
    }

    [Fact]
    public void Escape_closes_what_lies_on_top()
    {
        Launcher.Start("PexilLobby");
        Seconds(3);
        OpenMenu();
        foreach (var button in (string[])["Rate", "Mode"])
        {
            TapIn("Place/Content/Buttons/" + button);
            Assert.True(Search.First<ParentalGateUIView>() is not null || Search.First<ChooseModeView>() is not null);
            PressEscape();
            Assert.Equal((true, null, null), (IsOpen, Search.First<ParentalGateUIView>(), Search.First<ChooseModeView>()));
        }

        PressEscape();
        Assert.False(IsOpen);
        // The game itself stays.
        PressEscape();
        Assert.Equal("PexilLobby", Scenes.Active.Name);

        static void PressEscape()
        {
            RemotePlayer.Press(RemoteKey.Back);
            Seconds(0.5);
        }
    }

    [Theory]
    [InlineData("Place/Content/Buttons/Rate", "Close")]
    [InlineData("Close", "Place/Content/Buttons/Rate")]
    public void A_gate_does_not_outlive_its_menu(params string[] touched)
    {
        Launcher.Start("PexilLobby");
        Seconds(3);
        OpenMenu();
        var menu = Search.First<SettingsView>()!.Owner;
        foreach (var place in Array.ConvertAll(touched, path => menu.Find(path)!.Transform.Position)) Tap(place);
        Seconds(1);
        Assert.Equal((false, false), (IsOpen, Get<Config.AppState>().IsShowUIView));
    }

    [Theory]
    [InlineData(1280, 720)]
    [InlineData(1024, 768)]
    public void Neither_the_menu_behind_a_gate_nor_the_note_after_it_is_in_the_way(int width, int height)
    {
        Screen.Resize(width, height);
        Launcher.Start("PexilLobby");
        Links.Opener = _ => Task.FromResult(false);
        Device.Copy = _ => true;
        Seconds(3);
        OpenMenu();
        TapIn("Place/Content/Buttons/Website");
        Assert.Null(Search.First<SettingsViewConfigurator>());
        Answer(right: true);
        Assert.Equal(6, Buttons.Count);

        Seconds(0.5);
        var note = Search.First<PassingNotice>()!.Owner.Find("Note")!.Need<Renderer>().Bounds;
        Assert.True(note.Max.Y < Camera.Main!.Shown.YMax);
        Assert.All(Buttons, key => Assert.True(key.Owner.GetBelow<PictureRenderer>()!.Bounds.Max.Y < note.Min.Y, key.Owner.Name));
        Assert.True(note.Max.X < Search.First<SettingsView>()!.Owner.Find("Close/Picture")!.Need<Renderer>().Bounds.Min.X);
    }

    [Fact]
    public void Store_mail_and_home_page_open_only_for_a_grown_up()
    {
        Launcher.Start("PexilLobby");
        var opened = NotePages();
        Seconds(3);
        OpenMenu();
        foreach (var (button, expected) in new[]
        {
            ("Rate", ShareEngine.Link + "&reviewId=0"),
            ("Support", $"mailto:{Brand.SupportEmail}?subject=Support%20for%3A%20Pexil%20{AppSettings.instance.appInfo.bundleVersion}&body="),
            ("Website", Brand.HomeUrl),
        })
        {
            opened.Clear();
            TapIn("Place/Content/Buttons/" + button);
            Tap(Search.First<ParentalGateUIView>()!.CloseButton!.Transform.Position);
            Seconds(0.5);
            Assert.Empty(opened);
            TapIn("Place/Content/Buttons/" + button);
            Answer(right: true);
            Assert.StartsWith(Escaped(expected), Assert.Single(opened));
            // The next button may lie where the answer lay: a touch that follows at once would be the rest of a double click.
            Seconds(0.5);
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
}
