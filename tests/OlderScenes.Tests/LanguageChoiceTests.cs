using Pexil.Core;

namespace Pexil.OlderScenes.Tests;

public class LanguageChoiceTests : GamePlay
{
    [Fact]
    public void The_panel_with_an_own_button_applies_a_choice_only_then()
    {
        Launcher.Start("PexilLobby");
        Seconds(3);
        Tap("Settings");
        Seconds(2);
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
