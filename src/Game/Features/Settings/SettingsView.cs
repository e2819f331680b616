namespace Pexil.Game;

/// <summary>The parents' menu.</summary>
public sealed class SettingsView : View
{
    /// <summary>The choice of languages within the menu.</summary>
    public SceneObject LanguageView = null!;

    /// <summary>Opens the choice of languages, or closes it if it is open.</summary>
    public void OpenLanguageView() => LanguageView.IsOn = !LanguageView.IsActive;

    public void CloseLanguageView() => LanguageView.IsOn = false;

    /// <summary>Closes the menu without taking it off the stack of open views.</summary>
    public void Close() => OnClose();

    public override void OnClose()
    {
        // A gate that has opened in the same moment would stand over the running game.
        Search.First<ParentalGateUIView>()?.Close();
        base.OnClose();
    }
}

/// <summary>Stands the menu's buttons in a column. Languages without syllables have no choice of reading mode; the others close up.</summary>
public sealed class SettingsViewConfigurator : NarvoSceneComponent
{
    private Transform? selectModeButton;
    private float buttonHeight, offsetBetweenButtons;

    [Inject] private readonly Config.AppState appState = null!;
    [Inject] private readonly ReadingModeService readingModeService = null!;

    /// <summary>From the top down.</summary>
    public List<Transform> Buttons = [];

    /// <summary>Where the first one stands.</summary>
    public Transform StartPositionAnchor = null!;

    /// <summary>The gap between two buttons, before <see cref="SpacingMultiplier"/>; the second one while the choice of reading mode is hidden.</summary>
    public float Offset, OffsetWithoutSelectMode;

    public float SpacingMultiplier = 2;

    public void Configure(LanguageChangedEventArgs? args)
    {
        // The letters map has closed the view by now.
        if (IsDestroyed) return;
        if (selectModeButton is not null) selectModeButton.Owner.IsOn = readingModeService.HasChoice;
        offsetBetweenButtons = (readingModeService.HasChoice ? Offset : OffsetWithoutSelectMode) * SpacingMultiplier;
        FitEnabledButtons();
    }

    public void FitEnabledButtons()
    {
        var place = StartPositionAnchor.LocalPosition;
        foreach (var button in Buttons.Where(b => b.Owner.IsOn))
        {
            button.LocalPosition = place;
            place.Y -= buttonHeight + offsetBetweenButtons;
        }
    }

    protected override void Wake()
    {
        selectModeButton = Buttons.Find(b => b.Owner.Get<OpenChooseModeViewButton>() is not null);
        buttonHeight = Buttons[0].Owner.Need<BoxCollider2D>().Size.Y;
        appState.AppLanguageChanged += Configure;
        Configure(null);
    }

    protected override void Destroyed() => appState.AppLanguageChanged -= Configure;
}

/// <summary>Lays a view out for the screen's shape, once all of it has woken.</summary>
public sealed class SetAspectWithDelay : NarvoSceneComponent
{
    public AspectRatioPresetsAggregator Aggregator = null!;

    protected override void Wake() => Aggregator.SetupLater().Forget();
}
