namespace Pexil.Game;

/// <summary>The popups that come at one point of the game, in their order.</summary>
public class ViewSequenceData<TUnit, TPlacement>
{
    public TPlacement Placement = default!;
    public List<TUnit> Units = [];

    public ViewSequenceData() { }

    public ViewSequenceData(TPlacement placement, List<TUnit> units) => (Placement, Units) = (placement, units);
}

/// <summary>Makes the unit of a kind.</summary>
public interface IViewUnitsFactory<in TUnit>
{
    IViewUnit CreateFor(TUnit unit);
}

/// <summary>Plays popups one after another, each when the one before has closed. Made for one play.</summary>
public abstract class ViewSequence<TUnit, TPlacement>
{
    private readonly Queue<TUnit> executingUnits = new();
    private IViewUnitsFactory<TUnit> viewUnitsFactory = null!;
    private Action? actionAfterExecute;
    private MeetingSource source;

    /// <summary>After the caller's callback.</summary>
    public event EventHandler? OnFlowFinished;

    public TPlacement Placement { get; private set; } = default!;

    [Inject]
    public void InjectViewUnitFactory(IViewUnitsFactory<TUnit> viewUnitsFactory) => this.viewUnitsFactory = viewUnitsFactory;

    public void Initialize(ViewSequenceData<TUnit, TPlacement> data, Action? actionAfterExecute) => Initialize(data.Placement, data.Units, actionAfterExecute);

    public void Initialize(TPlacement placement, IEnumerable<TUnit> units, Action? actionAfterExecute)
    {
        foreach (var unit in units) executingUnits.Enqueue(unit);
        (Placement, this.actionAfterExecute) = (placement, actionAfterExecute);
    }

    /// <summary>Units that have nothing to show are passed within this call.</summary>
    public void Play(MeetingSource source)
    {
        this.source = source;
        PlayNext();
    }

    private void PlayNext()
    {
        if (executingUnits.TryDequeue(out var unit))
        {
            MeetingUnits.Play(() => viewUnitsFactory.CreateFor(unit), source, PlayNext);
            return;
        }

        actionAfterExecute?.Invoke();
        OnFlowFinished?.Invoke(this, EventArgs.Empty);
    }
}

/// <summary>Makes sequences that are ready to play; null where none is due, and then the callback has run already.</summary>
public interface IViewSequenceFactory<TUnit, in TPlacement, out TSequence>
{
    TSequence? CreateFor(TPlacement placement, Action? actionAfterExecute);
    TSequence? CreateFor(List<TUnit> units, Action? actionAfterExecute);
    TSequence? CreateForOne(TUnit unit, Action? actionAfterExecute);
}

/// <summary>Plays popups. The callback always runs.</summary>
public class ViewSequenceService<TUnit, TPlacement, TSequence>(IViewSequenceFactory<TUnit, TPlacement, TSequence> factory)
    where TSequence : ViewSequence<TUnit, TPlacement>
{
    /// <summary>Plays the popups that the settings name for a point of the game.</summary>
    public void PlaySequenceFor(TPlacement placement, MeetingSource source, Action? callback) => factory.CreateFor(placement, callback)?.Play(source);

    public void PlaySequence(List<TUnit> units, MeetingSource source, Action? callback) => factory.CreateFor(units, callback)?.Play(source);

    public void PlayOne(TUnit unit, MeetingSource source, Action? callback) => factory.CreateForOne(unit, callback)?.Play(source);
}
