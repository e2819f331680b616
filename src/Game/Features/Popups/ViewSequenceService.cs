namespace Pexil.Game;

/// <summary>Where in the game popups may come.</summary>
public enum PexilPlacement
{
    Undefine = 0, MiniGameEnter = 1, MiniGameFinish = 2, MiniGameClose = 3, LobbyEnter = 4, LobbyExit = 5, LogoExit = 6, MetaMiniGameClose = 7, MetaMiniGameFinish = 8,
}

public sealed class ViewSequenceData : ViewSequenceData<ViewType, PexilPlacement>
{
    public ViewSequenceData() { }

    public ViewSequenceData(PexilPlacement placement, List<ViewType> units) : base(placement, units) { }
}

public sealed class PexilViewSequence : ViewSequence<ViewType, PexilPlacement>;

/// <summary>Which popups come where; of several rows for a placement the first counts.</summary>
public sealed class ViewsFlowMapData : JsonDataAsset
{
    public List<ViewSequenceData>? Map = [];

    protected override object? ItemForJson
    {
        get => Map;
        set => Map = value as List<ViewSequenceData>;
    }
}

public sealed class ViewSequenceService(ViewsSequenceFactory factory) : ViewSequenceService<ViewType, PexilPlacement, PexilViewSequence>(factory);

public sealed class ViewsSequenceFactory(ViewsFlowMapData flowMap, Context container) : IViewSequenceFactory<ViewType, PexilPlacement, PexilViewSequence>
{
    public PexilViewSequence? CreateFor(PexilPlacement placement, Action? actionAfterExecute)
    {
        PexilViewSequence? sequence = null;
        // No popup is worth a child's waiting: if one fails, the game goes on as if there were none.
        Report.Guard(() =>
        {
            if (flowMap.Map!.Find(r => r.Placement == placement) is { } row) sequence = Create(row, actionAfterExecute);
        });
        if (sequence is null) actionAfterExecute?.Invoke();
        return sequence;
    }

    public PexilViewSequence CreateFor(List<ViewType> units, Action? actionAfterExecute) => Create(new(PexilPlacement.Undefine, units), actionAfterExecute);

    public PexilViewSequence CreateForOne(ViewType unit, Action? actionAfterExecute) => CreateFor([unit], actionAfterExecute);

    private PexilViewSequence Create(ViewSequenceData row, Action? actionAfterExecute)
    {
        var sequence = container.Make<PexilViewSequence>();
        sequence.Initialize(row, actionAfterExecute);
        return sequence;
    }
}

public sealed class ViewUnitsFactory(Context container) : IViewUnitsFactory<ViewType>
{
    public IViewUnit CreateFor(ViewType unit) => unit switch
    {
        ViewType.RateAppView => container.Make<RateAppViewUnit>(),
        ViewType.PrivacyPolicyView => container.Make<PrivacyPolicyMeetingUnit>(),
        ViewType.ChooseModeView => container.Make<ChooseReadingModeViewUnit>(),
        _ => new NullViewUnit(),
    };
}
