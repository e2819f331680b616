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
        RemoteControl.LeadOnFrom(Owner);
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
        HighlightBackground.Transform.SetWorldY(current.Transform.Position.Y);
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

/// <summary>Makes a key and a flag for each language that the settings offer, before the menu's other parts wake.</summary>
public sealed class LanguageKeys : NarvoSceneComponent
{
    [Inject] private readonly AppSettings appSettings = null!;

    /// <summary>Opens the panel, and shows one of the flags.</summary>
    public OpenLanguageViewButton Opener = null!;

    public CurrentLanguageHighlighter Panel = null!;

    /// <summary>The parents of the flags and of the keys. The keys are lined up downwards.</summary>
    public Transform FlagPlace = null!, KeyPlace = null!;

    /// <summary>The template of the keys.</summary>
    public SelectLanguageButton Key = null!;

    /// <summary>The room for all keys; if they are too many, they are smaller.</summary>
    public float Height;

    protected override void Wake()
    {
        var step = Key.Owner.Need<BoxCollider2D>().Size.Y;
        foreach (var language in appSettings.ui.OfferedLangs)
        {
            var picture = Assets.Need<Picture>($"menus/flags/{language}");
            var flag = new SceneObject($"{language}", FlagPlace);
            flag.Add<PictureRenderer>().Picture = picture;
            Opener.Flags.Add(language, flag);

            var key = Key.Owner.Copy(KeyPlace).Need<SelectLanguageButton>();
            (key.Owner.Name, key.Language, key.Text.Text) = ($"{language}", language, Texts.Get("Settings/ThisLanguage", language.ToBCP47Tag()));
            key.Owner.Find("Flag")!.Need<PictureRenderer>().Picture = picture;
            key.Transform.LocalPosition -= new Vector3(0, step * (Panel.LanguageButtons.Count + 0.5f), 0);
            Panel.LanguageButtons.Add(key);
        }

        KeyPlace.LocalScale *= Math.Min(1, Height / (step * Panel.LanguageButtons.Count));
    }
}
