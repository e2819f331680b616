namespace Pexil.Game;

/// <summary>One popup of a sequence.</summary>
public interface IViewUnit : IMeetingUnit;

/// <summary>Stands for what has nothing to show.</summary>
public sealed class NullViewUnit : IViewUnit
{
    public event EventHandler<MeetingUnitArgs>? OnOpened;
    public event EventHandler<MeetingUnitArgs>? OnClosed;

    public void Execute(MeetingSource source)
    {
        OnOpened?.Invoke(this, new());
        OnClosed?.Invoke(this, new());
    }
}

/// <summary>Offers the choice of reading mode, at most once a run, and only where there is one.</summary>
public sealed class ChooseReadingModeViewUnit : IViewUnit
{
    private readonly ChooseModeService chooseModeService;
    private readonly ChooseModeData chooseModeData;
    private readonly ReadingModeService readingModeService;

    static ChooseReadingModeViewUnit() => Statics.Begin(() => HasBeenOpenedInCurrentSession = false);

    public ChooseReadingModeViewUnit(ChooseModeService chooseModeService, ChooseModeData chooseModeData, ReadingModeService readingModeService)
    {
        (this.chooseModeService, this.chooseModeData, this.readingModeService) = (chooseModeService, chooseModeData, readingModeService);
        chooseModeService.OnClosed += (_, _) => OnClosed?.Invoke(this, new());
    }

    event EventHandler<MeetingUnitArgs>? IMeetingUnit.OnOpened { add { } remove { } }
    public event EventHandler<MeetingUnitArgs>? OnClosed;

    public static bool HasBeenOpenedInCurrentSession { get; private set; }

    private bool NeedOpenChooseView => chooseModeData.Config is { Enable: true } && readingModeService.HasChoice && !HasBeenOpenedInCurrentSession;

    public void Execute(MeetingSource source)
    {
        if (NeedOpenChooseView)
        {
            HasBeenOpenedInCurrentSession = true;
            chooseModeService.OpenChooseMoveView(ViewSource.MeetingsFirst);
        }
        else OnClosed?.Invoke(this, new());
    }
}

/// <summary>Asks parents for a rating, when that is due. It closes a frame after the menu.</summary>
public sealed class RateAppViewUnit(RateAppService rateAppService) : IViewUnit
{
    event EventHandler<MeetingUnitArgs>? IMeetingUnit.OnOpened { add { } remove { } }
    public event EventHandler<MeetingUnitArgs>? OnClosed;

    public void Execute(MeetingSource source)
    {
        rateAppService.OnClosed += Close;
        rateAppService.Open();
    }

    private void Close(object? sender, EventArgs args)
    {
        // The menu may tell of its close twice.
        rateAppService.OnClosed -= Close;
        CloseLater().Forget();
    }

    private async Task CloseLater()
    {
        await Wait.NextFrame();
        OnClosed?.Invoke(this, new());
    }
}
