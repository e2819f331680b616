namespace Pexil.Game;

/// <summary>Lets parents choose how words are read. A choice holds at once, and the view stays open.</summary>
public sealed class ChooseModeView : View
{
    private ReadingModeService readingModeService = null!;

    public List<ModeBlock> ModeBlocks = [];

    public override bool IsDontDestroyPreviousView => true;

    [Inject]
    public void Construct(ReadingModeService readingModeService, Config.AppState appState)
    {
        this.readingModeService = readingModeService;
        readingModeService.OnChangeReadingMode += UpdateBlocks;
        foreach (var block in ModeBlocks) block.OnSelectMode += ChangeReadingMode;
        UpdateBlocks(null, readingModeService.CurrentMode);
        // The remote control begins at the present mode, so that Enter alone changes nothing.
        if (ModeBlocks.Find(b => b.Mode == readingModeService.CurrentMode) is { } chosen) RemoteControl.Suggest(chosen.Owner);
    }

    public void ChangeReadingMode(object? sender, ModeType mode) => readingModeService.CurrentMode = mode;

    public void UpdateBlocks(object? sender, ModeType selectedMode)
    {
        foreach (var block in ModeBlocks) block.SetActiveMark(false);
        ModeBlocks.Find(b => b.Mode == selectedMode)?.SetActiveMark(true);
    }

    protected override void Destroyed() => readingModeService.OnChangeReadingMode -= UpdateBlocks;
}

/// <summary>One of the modes to choose from.</summary>
public sealed class ModeBlock : UIButton
{
    /// <summary>Shown on the chosen one.</summary>
    public SceneObject? Mark;

    public ModeType Mode;

    public event EventHandler<ModeType>? OnSelectMode;

    public void SetActiveMark(bool isActive)
    {
        if (Mark.IsLive()) Mark.IsOn = isActive;
    }

    protected override Task OnClick()
    {
        OnSelectMode?.Invoke(this, Mode);
        RemoteControl.LeadOnFrom(Owner);
        return Task.CompletedTask;
    }
}
