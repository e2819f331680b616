namespace Pexil.Core;

/// <summary>Where a popup was opened from.</summary>
public enum MeetingSource { Meeting = 2, GameRoom = 11, MeetingFirst = 12, Contributor = 16 }

public sealed class MeetingUnitArgs : EventArgs;

/// <summary>
/// One popup of the start. Each <see cref="Execute"/> raises <see cref="OnClosed"/> exactly once, and does so before it
/// returns if there is nothing to show.
/// </summary>
public interface IMeetingUnit
{
    event EventHandler<MeetingUnitArgs>? OnOpened;
    event EventHandler<MeetingUnitArgs>? OnClosed;
    void Execute(MeetingSource source);
}

public static class MeetingUnits
{
    private static readonly ILog Log = LogFactory.Create(typeof(MeetingUnits));

    /// <summary>Makes and plays a popup, and goes on once it has closed. One that cannot open is passed: a child waits behind it.</summary>
    public static void Play(Func<IMeetingUnit> make, MeetingSource source, Action next)
    {
        IMeetingUnit? unit = null;
        var isOpen = true;
        try
        {
            unit = make();
            unit.OnClosed += GoOn;
            unit.Execute(source);
        }
        catch (Exception e) when (isOpen)
        {
            Log.Error(e, $"The popup {unit} cannot open: ");
            GoOn(unit, new());
        }

        void GoOn(object? sender, MeetingUnitArgs args)
        {
            isOpen = false;
            if (unit is not null) unit.OnClosed -= GoOn;
            next();
        }
    }
}

public interface IMeetingMenuFlow
{
    void Execute(Unit[] units);
    event EventHandler? OnFlowFinished;
}

public interface IMeetingMenusParameters
{
    MeetingSource MeetingOrMeetingFirst { get; }
    bool IsNeedToShow { get; }

    /// <summary>Somebody has closed all popups of this start. Where the game ends before that, they come again with the next one.</summary>
    void CountShow() { }
}

/// <summary>Runs the popups of a plan one after another.</summary>
public sealed class MeetingMenuFlow : IMeetingMenuFlow
{
    private readonly Queue<Unit> viewUnits = new();
    [Inject] private readonly IMeetingMenusParameters meetingMenusParameters = null!;
    [Inject] private readonly IReadOnlyDictionary<Unit, IMeetingUnit> meetingUnits = null!;

    public event EventHandler? OnFlowFinished;

    public void Execute(Unit[] units)
    {
        if (!meetingMenusParameters.IsNeedToShow)
        {
            OnFlowFinished?.Invoke(this, EventArgs.Empty);
            return;
        }

        foreach (var unit in units) viewUnits.Enqueue(unit);
        RunNext();
    }

    private void RunNext()
    {
        while (viewUnits.TryDequeue(out var name))
        {
            if (!meetingUnits.TryGetValue(name, out var unit)) continue;
            MeetingUnits.Play(() => unit, meetingMenusParameters.MeetingOrMeetingFirst, RunNext);
            return;
        }

        meetingMenusParameters.CountShow();
        OnFlowFinished?.Invoke(this, EventArgs.Empty);
    }
}

/// <summary>Decides once a run, by counting starts and shows, whether the popups come.</summary>
public sealed class MeetingMenusParameters : IMeetingMenusParameters
{
    // Spelt so in every stored value.
    private const string MeetingKeyPrefix = "Meeetings_Menu";

    private bool isCounted;

    public MeetingMenusParameters()
    {
        if (RemoteConfig.IsInitialized) Decide();
        else RemoteConfig.Initialized += () => MainThread.Post(Decide);
    }

    public bool IsNeedToShow { get; private set; }

    /// <summary>The same before and after this run's show has been counted.</summary>
    public MeetingSource MeetingOrMeetingFirst =>
        this["ShowCount"] + (IsNeedToShow && !isCounted ? 1 : 0) > 1 ? MeetingSource.Meeting : MeetingSource.MeetingFirst;

    private int this[string counter]
    {
        get => Prefs.Get($"{MeetingKeyPrefix}_{counter}", 0);
        set => Prefs.Set($"{MeetingKeyPrefix}_{counter}", value);
    }

    public void CountShow()
    {
        if (isCounted) return;
        isCounted = true;
        this["ShowCount"]++;
        this["TryToShowCount"] = 0;
    }

    private void Decide()
    {
        if (RemoteData.GetMeeting is not { UsedType: ShowType.Start } plan) return;
        this["StartCount"]++;
        this["TryToShowCount"]++;
        if (plan.GetSettings(plan.UsedType) is not { } settings) return;
        var (shows, tries) = (this["ShowCount"], this["TryToShowCount"]);
        IsNeedToShow = shows <= settings.MaxShow && tries >= settings.NextShow || shows == 0 && tries >= settings.FirstShow;
    }
}

/// <summary>Starts the popups with its scene, once a run. The game has a starter of its own.</summary>
public sealed class MeetingMenusExecutor : Component
{
    private static bool executed;

    [Inject] private readonly IMeetingMenuFlow menuFlow = null!;
    [Inject] private readonly IMeetingMenusParameters parameters = null!;

    static MeetingMenusExecutor() => Statics.Begin(() => executed = false);

    protected override void FirstFrame()
    {
        if (executed) return;
        var plan = parameters.MeetingOrMeetingFirst != MeetingSource.MeetingFirst ? RemoteData.GetMeeting
            : Json.ReadRemote<Meeting>(RemoteEventStringData.Document("pu", "MeetingFirst").Value);
        menuFlow.Execute([.. plan?.GetSettings(plan.UsedType)?.Units ?? []]);
        executed = true;
    }
}
