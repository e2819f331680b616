namespace Pexil.Game.SelectLanguageViewNewDesign;

/// <summary>Makes its language the game's at once.</summary>
public sealed class SelectLanguageButton : UIButton
{
    private TextRenderer? text;

    [Inject] private readonly Config.AppState appState = null!;

    public OrunAppUILang Language;

    public TextRenderer Text => text ??= Owner.Need<TextRenderer>();

    protected override Task OnClick()
    {
        appState.CurrentLang = Language;
        return Task.CompletedTask;
    }
}

/// <summary>Paints the present language's name, and moves the bar behind it.</summary>
public sealed class CurrentLanguageHighlighter : NarvoSceneComponent
{
    private Color defaultColor;

    [Inject] private readonly Config.AppState appState = null!;

    /// <summary>The languages that are offered, in their order.</summary>
    public List<SelectLanguageButton> LanguageButtons = [];

    public SceneObject HighlightBackground = null!;
    public Color HighlightColor;

    public void UpdateLanguageButtons(OrunAppUILang language)
    {
        foreach (var button in LanguageButtons) button.Text.Color = defaultColor;
        if (LanguageButtons.Find(b => b.Language == language) is not { } current) return;
        current.Text.Color = HighlightColor;
        var bar = HighlightBackground.Transform;
        bar.Position = bar.Position with { Y = current.Transform.Position.Y };
    }

    protected override void Wake()
    {
        defaultColor = LanguageButtons[0].Text.Color;
        appState.AppLanguageChanged += Update;
        UpdateLanguageButtons(appState.CurrentLang);
    }

    protected override void Destroyed() => appState.AppLanguageChanged -= Update;

    private void Update(LanguageChangedEventArgs args)
    {
        if (!IsDestroyed) UpdateLanguageButtons(args.CurrentLanguage);
    }
}
