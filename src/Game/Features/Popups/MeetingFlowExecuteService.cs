namespace Pexil.Game;

/// <summary>The state in which the start-up popups come, over the logo.</summary>
public sealed class MeetingFlowAppState(MeetingFlowExecuteService meetingFlow) : AppStateObject
{
    public override void Enter() => meetingFlow.StartFlow();
}

/// <summary>Chooses this start's popups and runs them. Without a usable plan there are none, and the game goes on.</summary>
public sealed class MeetingFlowExecuteService(IMeetingMenuFlow meetingMenuFlow, IMeetingMenusParameters parameters)
{
    private static readonly ILog Log = LogFactory.CreateFor<MeetingFlowExecuteService>();

    public event EventHandler? OnFlowFinished;

    public void StartFlow()
    {
        var units = Units();
        meetingMenuFlow.OnFlowFinished += Finish;
        meetingMenuFlow.Execute(units);
    }

    private Unit[] Units()
    {
        if (parameters.MeetingOrMeetingFirst != MeetingSource.MeetingFirst)
        {
            return RemoteData.GetMeeting is not { } plan ? []
                : plan.GetSettings(plan.UsedType) is { } settings ? settings.Units ?? []
                : [Unit.WelcomeParents];
        }

        var text = RemotesData.MeetingsConfigs.MeetingFirst.Value;
        try
        {
            return Json.ReadRemote<Meeting>(text)?.GetSettings(ShowType.Start)?.Units ?? [];
        }
        catch (Exception e)
        {
            Log.Error(e, "The plan of the first popups cannot be read: ");
            return [];
        }
    }

    private void Finish(object? sender, EventArgs args)
    {
        meetingMenuFlow.OnFlowFinished -= Finish;
        OnFlowFinished?.Invoke(this, EventArgs.Empty);
    }
}

/// <summary>The plan for all starts but the first: no popups.</summary>
public sealed class MeetingFlowDefaultRemoteConfigs
{
    public Meeting Value => new(ShowType.Start, new() { [ShowType.Start] = new(9999, 0, 0, []) });
}

/// <summary>After the popups comes the letters map. LogoLifecycle hears of their end later, and may change to the introduction instead.</summary>
public sealed class SwitchToMetaLobbyAfterMeetingFlow(AppStateMachine appStateMachine, IMeetingMenuFlow meetingMenuFlow) : IInitializable
{
    public void Initialize() => meetingMenuFlow.OnFlowFinished += (_, _) => appStateMachine.ChangeState(AppState.MetaLobby);
}

/// <summary>The popups that the game can show at its start.</summary>
public sealed class MeetingMenuUnitsMapFactory(Context container) : IFactory<IReadOnlyDictionary<Unit, IMeetingUnit>>
{
    public IReadOnlyDictionary<Unit, IMeetingUnit> Create() => new Dictionary<Unit, IMeetingUnit>
    {
        [Unit.WelcomeParents] = container.Make<WelcomeParentsMeetingUnit>(),
        [Unit.PrivacyPolicy] = container.Make<PrivacyPolicyMeetingUnit>(),
        [Unit.ReadingMode] = container.Make<ChooseReadingModeViewUnit>(),
    };
}
