using System.Globalization;

namespace Pexil.Config.Tests;

public class AnalyticsTests : ConfigTest
{
    private sealed class Client : AnalyticsClient
    {
        public readonly List<string> Sent = [];
        protected override ILog Log { get; } = LogFactory.CreateFor<Client>();
        public override void Initialize() { }
        public void Open() => IsInitialized = true;
        protected override void SendEvent(string name, IDictionary<string, object?>? parameters) =>
            Sent.Add($"{name}({string.Join(",", parameters!.Select(p => $"{p.Key}={p.Value}"))})");
    }

    private sealed class Event(string action) : IAnalyticsEvent
    {
        public AnalyticsKey Key { get; } = new AppAnalyticsKey("sc", action, true);
        public IDictionary<string, object?> ToDictionary() => new Dictionary<string, object?> { ["a"] = 1 };
    }

    private sealed class NothingPrivate : ICommonAnalyticsFilter
    {
        public bool Accepts(IAnalyticsClient client, string eventName, IDictionary<string, object?> parameters) => eventName != "private";
        public bool Accepts(IAnalyticsClient client, IAnalyticsEvent analyticsEvent) => analyticsEvent.Key.Action != "private";
    }

    [Fact]
    public void Events_wait_for_their_client_and_pass_its_filter_and_the_common_one()
    {
        CultureInfo.CurrentCulture = new("de-DE");
        var client = new Client();
        AnalyticsServiceLocator.Register(client, new EventFilter().Add((name, _) => !name.EndsWith("secret")).Add((name, _) => !name.EndsWith("broken") ? true : throw new InvalidOperationException()));
        // A second one of its class is not added.
        AnalyticsServiceLocator.Register(client, null);
        AnalyticsServiceLocator.RegisterCommonFilter(new NothingPrivate());
        AnalyticsService.TrackEvent("early", 1);
        AnalyticsServiceBootstrap.Configure();
        AnalyticsService.TrackEvent("first", 5);
        AnalyticsService.TrackEvent(" ", 1);
        foreach (var name in new[] { "secret", "broken", "private" })
        {
            AnalyticsService.TrackEvent(name, 1);
            AnalyticsService.TrackEvent(new Event(name));
        }

        Assert.Empty(client.Sent);
        client.Open();
        client.Open();
        AnalyticsService.TrackEvent(new Event("open"));
        AnalyticsService.TrackEvent("last", "key", 2.5f);
        Assert.Equal(["first(value=5)", "app_sc_open(a=1)", "last(key=2.5)"], client.Sent);
    }

    [Fact]
    public void Nothing_is_written_without_the_parents_consent()
    {
        var file = Path.Combine(Folder, "analytics.log");
        CloudAnalyticsBootstrap.Configure();
        var service = Start().Get<IAnalyticsService>();
        Frames(5);
        AnalyticsService.TrackEvent("a", 1);
        Assert.False(File.Exists(file));
        LocalPrefs.SetInt(CloudAnalyticsClient.CollectionKey, 1);
        service.TrackEvent("b", "time", "late");
        Assert.Matches("""^{"time":"\d{4}[^"]*","event":"b","parameters":{"time":"late"}}$""", File.ReadAllText(file).Trim());
        LocalPrefs.SetInt(CloudAnalyticsClient.CollectionKey, 0);
        AnalyticsService.TrackEvent("c", 1);
        Assert.Single(File.ReadAllLines(file));
    }

    [Fact]
    public void Launches_and_minutes_of_play_are_counted_over_runs()
    {
        var now = new DateTime(2026, 5, 5, 12, 0, 0, DateTimeKind.Utc);
        Clock.SetNow(() => now);
        var counters = ZkvSomeAnalytics.instance!;
        LocalPrefs.SetInt("TotalGameTimeInMinutes", 10);
        now = now.AddSeconds(90);
        Stage.Pause(true);
        Assert.Equal((11, 11), (counters.TotalInGameTime, LocalPrefs.GetInt("TotalGameTimeInMinutes")));
        now = now.AddMinutes(60);
        Stage.Pause(false);
        Assert.Equal(11, counters.TotalInGameTime);
        Restart();
        Clock.SetNow(() => now);
        Assert.Equal((2, 61), (ZkvSomeAnalytics.instance!.GameLaunchCount, ZkvSomeAnalytics.instance.TimeSinceFirstLaunch));
        ZkvSomeAnalytics.instance.UserBirthYear = 1990;
        Assert.Equal(36, ZkvSomeAnalytics.instance.UserAge);
    }
}
