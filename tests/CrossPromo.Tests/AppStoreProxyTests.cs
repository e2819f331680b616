using Pexil.Game;

namespace Pexil.CrossPromo.Tests;

public sealed class AppStoreProxyTests : GamePlay, IAnalyticsClient
{
    private readonly List<string> told = [];
    private List<string> links = [];
    private DateTime now = new(2030, 5, 1, 12, 0, 0, DateTimeKind.Utc);

    private static AppStoreProxy Proxy => CrossManager.instance!.AppStoreProxy;

    private string Told => told.TakeAll(", ");

    void IAnalyticsClient.Initialize() { }
    void IAnalyticsClient.TrackEvent(IAnalyticsEvent analyticsEvent) { }

    void IAnalyticsClient.TrackEvent(string eventName, IDictionary<string, object?> parameters)
    {
        if (eventName == "banner") told.Add(string.Join(' ', parameters.Where(p => p.Key != "buildType").Select(p => $"{p.Value}")));
    }

    private void Start(bool asksForGrownUp = false, params string[] installed)
    {
        var document = """{"_codeVersion":1,"_identifiers":[TAGS]}""".Replace("TAGS", string.Join(',', new[] { "farm", "farm-paid", "paint", "kit-bundle" }
            .Select(tag => $$"""{"_tag":"{{tag}}","_googlePackageName":"test.{{tag}}"}""")));
        Files.WriteText(Path.Combine(DataFolder, "svc-dynamic-links", "appsidentifiersstate-2.json"), document);
        LocalPrefs.SetInt(new ZkvAnalyticsKey("ai", "formatIteration").ToString(), 2);
        LocalPrefs.Save();

        CloudPlatform.Current = new GivenRemoteValues(new() { ["zkv_ai_configVersion"] = "1", ["zkv_cp_enablePgBeforeAsv"] = $"{asksForGrownUp}" });
        Device.InstalledApps = installed.ToHashSet();
        Clock.SetNow(() => now);
        links = NotePages();
        Links.StorePage = "https://store.example/app";
        Launcher.Prepare();
        AnalyticsServiceLocator.Register<AppStoreProxyTests>(this, null);
        AddCamera();
        StepUntil(() => RemoteConfig.IsInitialized);
    }

    [Theory]
    [InlineData("farm", "", true, "request farm, openStore farm")]
    [InlineData("farm", "test.farm", true, "request farm, openApp farm")]
    [InlineData("farm", "test.farm test.farm-paid", true, "request farm, openApp farm farm-paid")]
    [InlineData("kit-bundle", "test.kit-bundle", true, "request kit-bundle, openStore kit-bundle")]
    [InlineData("moon", "", false, "request moon, requestFailed moon")]
    [InlineData("", "", false, "")]
    public void An_app_is_started_where_it_is_installed_and_found_in_the_store_otherwise(string tag, string installed, bool opens, string events)
    {
        Start(installed: installed.Split(' '));
        var stores = 0;
        AppStoreProxy.StoreOpened += _ => stores++;
        Assert.Equal(opens, Proxy.OpenApp(tag, "banner", OrunAppReferalsSource.Cross, null));
        Assert.Equal(events, Told);
        Assert.Equal(events.Contains("openStore") ? 1 : 0, stores);
        Assert.Equal(stores, links.Count);
    }

    [Theory]
    [InlineData(599, false, "comeBackStore paint")]
    [InlineData(600, false, "")]
    [InlineData(599, true, "comeBackStore paint")]
    public void Who_comes_back_soon_is_told_of_even_if_the_game_was_ended_meanwhile(int seconds, bool ended, string events)
    {
        Start();
        var returns = 0;
        Proxy.ReturnFromStore += (_, _) => returns++;
        Proxy.OpenApp("paint", "banner", OrunAppReferalsSource.Cross, "farm");
        Assert.Equal("request paint farm, openStore paint farm", Told);
        Stage.Pause(true);
        now = now.AddSeconds(seconds);
        if (ended)
        {
            End();
            Start();
            _ = Proxy;
        }
        else Stage.Pause(false);

        Assert.Equal(events, Told);
        Assert.Equal(ended ? 0 : 1, returns);
        HideWindow();
        Seconds(3);
        Assert.Equal("", Told);
        Assert.Equal(ended ? 0 : 1, returns);
    }

    [Theory]
    [InlineData(true, 1.9, 2.1)] // The page has opened behind the game's window.
    [InlineData(false, 0, 0.1)]
    public void Nobody_waits_for_a_return_when_nobody_has_left(bool opens, double before, double after)
    {
        Start();
        Links.Opener = _ => Task.FromResult(opens);
        var returns = 0;
        Proxy.ReturnFromStore += (_, _) => returns++;
        Proxy.OpenApp("paint", "banner", OrunAppReferalsSource.Cross, null);
        Seconds(before);
        Assert.Equal(0, returns);
        Seconds(after - before);
        Assert.Equal(1, returns);
    }

    [Theory]
    [InlineData(true, "request farm, openStore farm")]
    [InlineData(false, "request farm")]
    public void The_way_to_the_store_may_ask_for_a_grown_up(bool passes, string events)
    {
        Start(asksForGrownUp: true);
        Assert.True(Proxy.OpenApp("farm", "banner", OrunAppReferalsSource.Cross, null));
        Frames(5);
        Assert.Empty(links);
        var gate = Search.First<ParentalGateSumUIView>()!;
        if (passes) Array.Find(gate.AnswerButtons, b => b.IsAnswerCorrect)!.Button.TriggerTouch();
        else gate.Close();
        Seconds(1);
        Assert.Equal((events, passes ? 1 : 0), (Told, links.Count));
        Assert.False(Proxy.waitForComeBack && !passes);
    }
}
