namespace Pexil.Game;

/// <summary>Opens the parents' menu.</summary>
public sealed class OpenSettingsButton : UIButton, ILeadsAway
{
    [Inject] private readonly UIViewFactory viewFactory = null!;

    protected override Task OnClick() => viewFactory.Instantiate(ViewType.SettingsView, ViewSource.Info);
}

/// <summary>Opens and closes the languages in the menu on top.</summary>
public sealed class OpenLanguageViewButton : UIButton
{
    [Inject] private readonly ViewState viewState = null!;
    [Inject] private readonly Config.AppState appState = null!;

    public new Dictionary<OrunAppUILang, SceneObject> Flags = [];

    protected override Task OnClick()
    {
        // The menu may have closed while the button moved.
        var menu = viewState.CurrentView as SettingsView;
        menu?.OpenLanguageView();
        // The next Enter takes back what this one did, and only then leads on: so it is with the music, too.
        if (menu is { LanguageView.IsOn: false }) RemoteControl.LeadOnFrom(Owner);
        return Task.CompletedTask;
    }

    protected override void Wake()
    {
        appState.AppLanguageChanged += ShowFlag;
        ShowFlag(null);
    }

    protected override void Destroyed() => appState.AppLanguageChanged -= ShowFlag;

    private void ShowFlag(LanguageChangedEventArgs? args)
    {
        if (IsDestroyed) return;
        foreach (var flag in Flags.Values) flag.IsOn = false;
        Flags[appState.CurrentLang].IsOn = true;
    }
}

/// <summary>Shows how words are read, and opens the choice.</summary>
public sealed class OpenChooseModeViewButton : UIButton
{
    [Inject] private readonly ChooseModeService chooseModeService = null!;
    [Inject] private readonly ReadingModeService readingModeService = null!;

    public SceneObject? SyllablesModeText, LettersModeText;

    protected override Task OnClick()
    {
        chooseModeService.OpenChooseMoveView(ViewSource.Info);
        return Task.CompletedTask;
    }

    protected override void Wake()
    {
        readingModeService.OnChangeReadingMode += ShowMode;
        ShowMode(null, readingModeService.CurrentMode);
    }

    protected override void Destroyed() => readingModeService.OnChangeReadingMode -= ShowMode;

    private void ShowMode(object? sender, ModeType mode)
    {
        if (SyllablesModeText.IsLive()) SyllablesModeText.IsOn = mode == ModeType.Syllables;
        if (LettersModeText.IsLive()) LettersModeText.IsOn = mode != ModeType.Syllables;
    }
}

/// <summary>Switches the music on and off.</summary>
public sealed class SwitchMusicEnableButton : UIButton
{
    private AudioSettingsService audioSettingsService = null!;
    private bool hasChanged;

    public SceneObject MusicOnIcon = null!, MusicOffIcon = null!;

    [Inject]
    public void Construct(AudioSettingsService audioSettingsService)
    {
        this.audioSettingsService = audioSettingsService;
        ShowIcon();
    }

    protected override Task OnClick()
    {
        audioSettingsService.MusicEnable = !audioSettingsService.MusicEnable;
        ShowIcon();
        hasChanged = !hasChanged;
        if (!hasChanged) RemoteControl.LeadOnFrom(Owner);
        return Task.CompletedTask;
    }

    private void ShowIcon() => (MusicOnIcon.IsOn, MusicOffIcon.IsOn) = (audioSettingsService.MusicEnable, !audioSettingsService.MusicEnable);
}
