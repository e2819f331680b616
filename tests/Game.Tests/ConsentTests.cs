using System.Text.RegularExpressions;
using Pexil.Core;
using Pexil.ParentMenus;

namespace Pexil.Game.Tests;

/// <summary>Whether anything is noted down is a parent's choice.</summary>
public class ConsentTests : GamePlay
{
    private static AnalyticsDataCollection Choice => Get<AnalyticsDataCollection>();

    private static bool Show(bool force = false) =>
        Get<IAnalyticsDataCollectionBanner>().Show(new(null, new(0, 0, Camera.Main!.Transform.Position.Z + 50), null, force, null), null);

    private bool IsWritten(string name)
    {
        AnalyticsService.TrackEvent(name, 1);
        return NotedEvents.Contains(name);
    }

    private static void Press(string answer)
    {
        Seconds(0.5);
        Tap($"Camera/ATTMenu(Clone)/Content/{answer}");
        Seconds(0.5);
    }

    [Fact]
    public void Events_are_written_only_after_a_yes_and_a_refusal_holds_from_the_next_one()
    {
        Launcher.Start("PexilLobby");
        Seconds(2);
        Assert.Equal((null, false), (Choice.CollectionEnabled, IsWritten("early")));
        Assert.True(Show());
        // While the parent reads, nobody answers in his place.
        Assert.False(Show());
        Assert.Null(Choice.CollectionEnabled);
        Press("Yes");
        Assert.Equal((true, true), (Choice.CollectionEnabled, IsWritten("agreed")));

        Restart("PexilLobby");
        Seconds(1);
        Assert.Equal((true, true, false), (Choice.CollectionEnabled, IsWritten("again"), Show()));
        Assert.True(Show(force: true));
        Press("No");
        Assert.Equal((false, false), (Choice.CollectionEnabled, IsWritten("refused")));
        Assert.Contains("allowTra\u0441king", NotedEvents);
    }

    [Fact]
    public void Without_the_window_that_asks_parents_nothing_counts_as_agreed()
    {
        Launcher.Start("PexilLobby");
        Seconds(1);
        CopyAssets(without: "ATTMenu");
        Assert.Equal((false, null), (Show(), Choice.CollectionEnabled));
    }

    [Fact]
    public void A_refusal_reaches_whoever_collects_also_behind_one_that_fails()
    {
        Launcher.Prepare();
        var heard = new Collector(fails: false);
        new AnalyticsDataCollection([new Collector(fails: true), heard]).SetAnalyticsCollection(false);
        Assert.False(heard.Enabled);
    }

    [Fact]
    public void Nobody_waits_for_the_advertising_identifier_after_a_refusal()
    {
        Launcher.Prepare();
        var id = new SlowId();
        var cloud = new CloudAnalyticsCollection(id);
        cloud.SetCollectionEnabled(true);
        Assert.True(id.IsAwaited);
        cloud.SetCollectionEnabled(false);
        Assert.False(id.IsAwaited);
    }

    [Fact]
    public void The_privacy_view_comes_as_often_as_a_plan_names_it_and_its_links_pass_the_gate()
    {
        Launcher.Start("PexilLobby");
        Seconds(2);
        Choice.SetAnalyticsCollection(true);
        var closed = 0;
        var opened = NotePages();
        for (var time = 1; time <= 2; time++)
        {
            Get<ViewSequenceService>().PlayOne(ViewType.PrivacyPolicyView, MeetingSource.GameRoom, () => closed++);
            StepUntil(() => Get<ViewState>().IsAnyViewOpened);
            Seconds(0.5);
            var view = Search.First<PrivacyPolicyView>()!;
            var text = view.Owner.Find("Content/Text")!;
            // The lower of both links, as wide as its letters.
            Tap(text.Transform.Position + new Vector3(0, -160, 0));
            Seconds(0.5);
            Answer(right: true);
            Assert.Equal(Enumerable.Repeat(Escaped(Brand.PrivacyPolicyUrl), time), opened);
            Tap(view.Owner.Find("Content/Ok")!.Transform.Position);
            Seconds(0.5);
            Assert.Equal((time, "true"), (closed, Prefs.Get("Meeting_PrivacyView", "")));
        }

        Assert.Equal(["open", "close", "open", "close"], Regex.Matches(NotedEvents, "(open|close)Privacy").Select(m => m.Groups[1].Value));
    }

    /// <summary>An identifier that the device has not told yet.</summary>
    private sealed class SlowId : AnalyticsIdWithRequest
    {
        public event Action<string?>? OnInitialized;

        public bool IsAwaited => OnInitialized is not null;
        public bool Initialized => false;
        public string? AnalyticsId => null;

        public void Request() { }
    }

    private sealed class Collector(bool fails) : IAnalyticsDataCollection
    {
        public bool? Enabled { get; private set; }

        public void SetCollectionEnabled(bool enabled) => Enabled = fails ? throw new InvalidOperationException("as the test asks") : enabled;
    }
}
