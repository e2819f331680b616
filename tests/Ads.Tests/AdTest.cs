using Pexil.Game;

namespace Pexil.Ads.Tests;

/// <summary>The game's services with ads switched on, against the simulated network, on the test's own clock.</summary>
public abstract class AdTest : GamePlay, IAnalyticsClient
{
    protected const string AllOn = """{"Interstitial":true,"Reward":true,"Banner":true}""";

    private readonly ReportLog log = new();

    protected List<string> Requests { get; } = [];
    protected IEnumerable<LogEntry> Log => log.Entries.Where(e => e.Tag == "I/Ads-ToolKit");
    protected List<IAnalyticsEvent> Events { get; } = [];

    protected static AdService Service => Get<AdService>();
    protected static SimulatedAdSdk Simulator => (SimulatedAdSdk)Get<IAdSdk>();

    /// <summary>A catalogue, kind by kind: units by their ids, the best rated first.</summary>
    protected static string Catalogue(string banners = "", string interstitials = "", string rewards = "")
    {
        return $$"""{"Banner":[{{Units(banners)}}],"Interstitial":[{{Units(interstitials)}}],"Reward":[{{Units(rewards)}}]}""";

        static string Units(string ids) => string.Join(',', ids.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select((id, i) => $$"""{"Id":"{{id}}","Rating":{{i}},"ChildDirected":null}"""));
    }

    /// <summary>Until remote values are there, and the service has begun.</summary>
    protected void Start(string? catalogue, string mainSettings = AllOn, string optional = "{}")
    {
        var values = new Dictionary<string, string> { ["zkv_ad_mainSettings"] = mainSettings, ["zkv_ad_optionalSettings"] = optional };
        if (catalogue is not null) values["zkv_ad_admobIds"] = catalogue;
        CloudPlatform.Current = new GivenRemoteValues(values);
        var began = DateTime.UnixEpoch;
        Clock.SetNow(() => began.AddSeconds(Clock.RealTime));
        Launcher.Prepare();
        LoggerKernel.RegisterTarget(log);
        AnalyticsServiceLocator.Register<AdTest>(this, null);
        Simulator.Requested += (unit, _) => Requests.Add(unit);
        StepUntil(() => RemoteConfig.IsInitialized);
    }

    void IAnalyticsClient.Initialize() { }
    void IAnalyticsClient.TrackEvent(string eventName, IDictionary<string, object?> parameters) { }

    void IAnalyticsClient.TrackEvent(IAnalyticsEvent analyticsEvent)
    {
        if (analyticsEvent is IAdAnalyticEvent) Events.Add(analyticsEvent);
    }
}
