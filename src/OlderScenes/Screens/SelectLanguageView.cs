namespace Pexil.OlderScenes.SelectLanguageView;

/// <summary>The languages that are offered, in their order.</summary>
public sealed class LanguageButtonsContainer : NarvoSceneComponent
{
    public List<SelectLanguageButton> LanguageButtons = [];
}

/// <summary>Chooses a language; another button makes the choice count.</summary>
public sealed class SelectLanguageButton : UIButton
{
    public OrunAppUILang Language;
    public SceneObject? Flag;

    /// <summary>Played at a tap.</summary>
    public ClipPlayer? Animation;

    public TextRenderer Text = null!;

    public event EventHandler<OrunAppUILang>? OnSelectLanguage;

    public void SetEnableFlag(bool isEnabled)
    {
        if (Flag.IsLive()) Flag.IsOn = isEnabled;
    }

    public void HighlightOn() => Text.Text = $"<u>{PlainText()}</u>";

    public void HighlightOff() => Text.Text = PlainText();

    protected override Task OnClick()
    {
        OnSelectLanguage?.Invoke(this, Language);
        Animation.Live()?.Play();
        return Task.CompletedTask;
    }

    private string PlainText() => Text.Text.Replace("<u>", "").Replace("</u>", "");
}

/// <summary>Keeps the choice until it is applied, and for as long as the menu is open.</summary>
public sealed class LanguageSwitcher : NarvoSceneComponent
{
    private ViewState viewState = null!;
    private Config.AppState appState = null!;
    private OrunAppUILang selectedLanguage;

    public LanguageButtonsContainer LanguageButtonsContainer = null!;

    public event EventHandler<OrunAppUILang>? OnSelectLanguage;

    [Inject]
    public void Construct(ViewState viewState, Config.AppState appState) => (this.viewState, this.appState) = (viewState, appState);

    public void SelectLanguage(object? sender, OrunAppUILang language)
    {
        selectedLanguage = language;
        OnSelectLanguage?.Invoke(this, language);
    }

    public void ApplySelectedLanguage()
    {
        appState.CurrentLang = selectedLanguage;
        // The letters map has closed the whole menu by now.
        (viewState.CurrentView as SettingsView)?.CloseLanguageView();
    }

    protected override void Wake()
    {
        selectedLanguage = appState.CurrentLang;
        foreach (var button in LanguageButtonsContainer.LanguageButtons) button.OnSelectLanguage += SelectLanguage;
    }
}

/// <summary>Underlines the chosen language.</summary>
public sealed class SelectLanguageHighlighter : NarvoSceneComponent
{
    [Inject] private readonly Config.AppState appState = null!;

    public LanguageButtonsContainer ButtonsContainer = null!;
    public LanguageSwitcher LanguageSwitcher = null!;
    public bool EnableFlags;

    public List<SelectLanguageButton> LanguageButtons => ButtonsContainer.LanguageButtons;

    public void UpdateButtonsHighlighting(object? sender, OrunAppUILang language)
    {
        foreach (var button in LanguageButtons) button.HighlightOff();
        LanguageButtons.Find(b => b.Language == language)?.HighlightOn();
    }

    protected override void Wake()
    {
        foreach (var button in LanguageButtons) button.SetEnableFlag(EnableFlags);
        LanguageSwitcher.OnSelectLanguage += UpdateButtonsHighlighting;
        UpdateButtonsHighlighting(this, appState.CurrentLang);
    }

    protected override void Destroyed() => LanguageSwitcher.OnSelectLanguage -= UpdateButtonsHighlighting;
}

public sealed class ApplyLanguageButton : UIButton
{
    public LanguageSwitcher LanguageSwitcher = null!;

    protected override Task OnClick()
    {
        LanguageSwitcher.ApplySelectedLanguage();
        return Task.CompletedTask;
    }
}

/// <summary>Closes the languages without a change.</summary>
public sealed class CloseSelectLanguageViewButton : UIButton
{
    [Inject] private readonly ViewState viewState = null!;

    protected override Task OnClick()
    {
        (viewState.CurrentView as SettingsView)?.CloseLanguageView();
        return Task.CompletedTask;
    }
}
