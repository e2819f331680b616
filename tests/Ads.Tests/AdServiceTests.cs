namespace Pexil.Ads.Tests;

public class AdServiceTests : AdTest
{
    public AdServiceTests() => Device.IsOnline = true;

    [Theory]
    [InlineData("""{}""", "{}", false)]
    [InlineData(AllOn, """{"CountStart":2}""", true)]
    public void Who_wants_no_ads_asks_for_none(string mainSettings, string optional, bool talks)
    {
        Device.IsOnline = false;
        Start(Catalogue("b", "i", "r"), mainSettings, optional);
        for (var i = 0; i < 60; i++)
        {
            Device.IsOnline = i > 30;
            foreach (var kind in new[] { AdType.Banner, AdType.Interstitial, AdType.Rewarded }) Assert.False(Service.IsReadyAd(kind) || Service.ShowAd(kind));
            Seconds(1);
        }

        Assert.Empty(Requests);
        Assert.Equal(talks, Log.Any());
        Assert.Equal(1, LocalPrefs.GetInt("ad_CountOfStartGame"));
        Assert.Equal(-1, Service.GetBannerHeightInPixels());
    }

    [Fact]
    public void Offline_nothing_begins_and_online_every_kind_is_kept_ready()
    {
        Device.IsOnline = false;
        Start(Catalogue("b", "i", "r"), optional: """{"CountStart":1}""");
        Seconds(25);
        Assert.False(Service.IsReadyAd(AdType.Banner));
        Assert.Equal(3, Log.Count(e => e.Level == LogLevel.Warning));
        Assert.Null(Simulator.Configuration);
        Device.IsOnline = true;
        Seconds(20);
        Assert.Equal(["b", "i", "r"], Requests.Order());
        Assert.Equal(["SIMULATOR"], Simulator.Configuration!.TestDevices);
        Assert.Equal((true, "G"), (Simulator.Configuration.ForChild, Simulator.Configuration.HighestRating));

        // Shown once, it is gone, and the next one is loaded.
        Assert.True(Service.ShowAd(AdType.Rewarded));
        Assert.False(Service.ShowAd(AdType.Rewarded));
        Assert.Equal("r", Requests[^1]);
        Assert.Throws<ArgumentException>(() => Service.ShowAd(AdType.None));
        Assert.Throws<ArgumentOutOfRangeException>("adType", () => Service.IsReadyAd((AdType)3));
    }

    [Fact]
    public void A_unit_that_is_late_gives_its_turn_to_the_next_and_its_ad_to_the_next_round()
    {
        Start(Catalogue(interstitials: "slow failing good"));
        Simulator.Settings.LoadSecondsOf["slow"] = 12;
        Simulator.Settings.FailingUnits.Add("failing");
        StepUntil(() => Service.IsReadyAd(AdType.Interstitial), 30);
        Assert.Equal(["slow", "failing", "good"], Requests);
        Seconds(5);
        Assert.True(Service.ShowAd(AdType.Interstitial));
        // The late one is there by now: nobody is asked.
        Assert.False(Service.ShowAd(AdType.Interstitial));
        Assert.True(Service.IsReadyAd(AdType.Interstitial));
        Assert.Equal(3, Requests.Count);
    }

    [Fact]
    public void Without_a_time_limit_a_network_that_fails_is_not_asked_all_the_time()
    {
        Start(Catalogue(interstitials: "i"), optional: """{"AdLoadTimeout":0}""");
        Simulator.Settings.LoadSeconds = 0;
        Simulator.Settings.FailingUnits.Add("i");
        Seconds(20);
        Assert.InRange(Requests.Count, 2, 20);
        // A slow one is waited for.
        Simulator.Settings.FailingUnits.Clear();
        Simulator.Settings.LoadSeconds = 30;
        StepUntil(() => Service.IsReadyAd(AdType.Interstitial), 40);
    }

    [Fact]
    public void One_unit_under_two_kinds_holds_neither_up()
    {
        Start(Catalogue(interstitials: "both", rewards: "both"));
        Simulator.Settings.LoadSeconds = 12;
        Seconds(40);
        Assert.True(Service.IsReadyAd(AdType.Interstitial));
        Assert.True(Service.IsReadyAd(AdType.Rewarded));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)] // The second one comes while the first one goes.
    public void Two_cards_leave_the_game_as_they_found_it(bool oneAfterAnother)
    {
        Start(Catalogue(interstitials: "i", rewards: "r"));
        StepUntil(() => Service.IsReadyAd(AdType.Interstitial) && Service.IsReadyAd(AdType.Rewarded), 30);
        AudioListener.Volume = 0.5f;
        Assert.True(Service.ShowAd(AdType.Interstitial));
        if (oneAfterAnother) Get<IInterstitialEventsHandler>().InterstitialAdClosed += (_, _) => Service.ShowAd(AdType.Rewarded);
        else Assert.True(Service.ShowAd(AdType.Rewarded));
        for (var left = 2; left > 0; left--)
        {
            Frames(2);
            Assert.Equal((oneAfterAnother ? 1 : left, 0, 0), (Search.All<SimulatedAdView>().Count(), AudioListener.Volume, Clock.Scale));
            RemotePlayer.Press(RemoteKey.Back);
        }

        Frames(2);
        Assert.Equal((0, 0.5f, 1), (Search.All<SimulatedAdView>().Count(), AudioListener.Volume, Clock.Scale));
    }

    [Fact]
    public void A_banner_appears_when_it_comes_and_renews_itself()
    {
        Start(Catalogue("b"));
        Simulator.Settings.RefreshSeconds = 20;
        var loaded = new List<(string, long)>();
        var asked = new List<long>();
        Get<IAdvertisementEventsService>().OnStartLoadAd += (_, _) => asked.Add(Clock.UtcNow.Ticks);
        Get<IBannerAdEvents>().BannerAdLoaded += (_, args) => loaded.Add((args.UniqueId, args.RealtimeSinceStartup - args.TimeFromRequest));
        Assert.False(Service.ShowAd(AdType.Banner));
        // The scene in which it was asked for may be gone by then.
        StepUntil(() => asked.Count == 1);
        Scenes.Load("PexilLogo");
        StepUntil(() => loaded.Count == 3, 60);
        Assert.Single(Requests);
        Assert.Equal(3, loaded.Select(l => l.Item1).Distinct().Count());
        Assert.InRange(loaded[0].Item2, TimeSpan.TicksPerSecond, TimeSpan.TicksPerSecond * 2);
        Assert.Equal([0, 0], loaded.Skip(1).Select(l => l.Item2));
        Assert.True(Search.First<SimulatedAdView>()!.Owner.IsActive);
        Assert.Equal((86, 1280), (Service.GetBannerHeightInPixels(), Service.GetBannerWidthInPixels()));

        // One that fails to renew itself is over, and another one takes its place.
        Simulator.Settings.FailingUnits.Add("b");
        StepUntil(() => !Service.IsReadyAd(AdType.Banner), 30);
        Assert.Null(Search.First<SimulatedAdView>());
        Simulator.Settings.FailingUnits.Clear();
        StepUntil(() => Search.First<SimulatedAdView>() is not null, 30);
        Service.HideBanner();
        Assert.Null(Search.First<SimulatedAdView>());
    }

    [Fact]
    public void A_banner_that_comes_late_is_hidden()
    {
        Start(Catalogue("slow good"));
        Simulator.Settings.LoadSecondsOf["slow"] = 12;
        var hidden = new List<string>();
        Get<IBannerAdEvents>().BannerAdHiding += (_, args) => hidden.Add(args.AdId);
        Service.ShowAd(AdType.Banner);
        Seconds(20);
        Assert.Contains("slow", hidden);
    }

    [Fact]
    public void A_listener_that_fails_does_not_keep_the_next_from_hearing()
    {
        Start(Catalogue("b"));
        var heard = 0;
        Get<IBannerAdEvents>().BannerAdLoaded += (_, _) => throw new InvalidOperationException("too loud");
        Get<IBannerAdEvents>().BannerAdLoaded += (_, _) => heard++;
        Service.IsReadyAd(AdType.Banner);
        StepUntil(() => heard == 1);
        Assert.Contains("too loud", Assert.Single(Log, e => e.Level == LogLevel.Error).Text);
    }

    [Fact]
    public void Without_a_catalogue_the_network_is_asked_again_but_started_once()
    {
        Start(catalogue: null);
        var configuration = Simulator.Configuration;
        Seconds(45);
        Assert.Equal(5, Log.Count(e => e.Text == "Remote configs 'AdmobAdIds' not received"));
        Assert.Same(configuration, Simulator.Configuration);
        Assert.Equal(NetworkStatus.IsReady, Get<IAdNetwork>().Status);
    }

    [Fact]
    public void What_has_no_name_is_never_asked_for()
    {
        Start(Catalogue());
        var failures = new List<string>();
        Get<IBannerEventsHandler>().BannerAdFailedToLoad += (_, args) => failures.Add(args.Message);
        var ad = Get<IAdvertisementFactory>().CreateBanner(new() { Id = "   " });
        Assert.Equal(InstructionStatus.Faulted, ad.Load(Get<ICommonAdSettings>()).Status);
        Assert.Equal(AdEntityState.Destroyed, ad.AdEntityState);
        Assert.Equal(["AdUnitId IsNullOrWhiteSpace"], failures);
        Assert.Empty(Requests);
        ad.Destroy();
    }

    [Theory]
    [InlineData(0, "PG", "PG")]
    [InlineData(7, "G", "G")]
    [InlineData(8, "G", "PG")]
    [InlineData(13, "G", "T")]
    public void The_age_of_the_child_decides_what_an_ad_may_show(int age, string remote, string expected)
    {
        Start(Catalogue());
        var settings = new AdSettings(ZkvSomeAnalytics.instance!, Get<IOptions<MainSettings>>(),
            new Options<AdRestrictions>(new ConfigurationSource([]), AdKeys.RemoteAdRestrictions, new() { ContentRating = remote }), Get<IOptions<AdOptionalSettings>>());
        // As long as there is no answer, or when it was taken back, the age is 0.
        ParentMenus.DateOfBirthDialog.ResetLocalPrefs();
        if (age != 0) ZkvSomeAnalytics.instance!.UserBirthYear = Clock.UtcNow.Year - age;
        Assert.Equal(expected, settings.ContentRating);
    }

    [Fact]
    public void The_tenth_impression_and_the_third_and_fifth_click_are_told_once()
    {
        Start(Catalogue());
        var banner = Get<IBannerEventsHandler>();
        var shown = new AdEventArgs("unit", "AdMob", "id", "") { TimeFromRequest = Clock.UtcNow.Ticks - TimeSpan.TicksPerSecond * 5 / 2 };
        for (var i = 0; i < 11; i++) banner.HandleBannerAdShowing(this, shown);
        for (var i = 0; i < 6; i++) banner.HandleBannerAdClicked(this, shown);
        banner.HandleBannerAdPaid(this, new("unit", "AdMob", "id", "") { Revenue = 1500, CurrencyCode = "EUR", Precision = "Precise" });
        string[] names = [.. Events.Select(e => e.Key.ToStringWithoutStore()["zkv_ad_".Length..])];
        Assert.Equal([.. Enumerable.Repeat("impression", 9), "10impressions", "impression", "impression",
            "click", "click", "3clicks", "click", "click", "5clicks", "click", "click", "impression_rev"], names);
        Assert.Equal("banner unit 1 id AdMob 2500", string.Join(' ', Events[0].ToDictionary().Values));
        Assert.Equal(1500 * 1000000f, Events[^1].ToDictionary()["value"]);
    }

    [Fact]
    public void A_network_that_falls_back_does_not_stop_the_game()
    {
        var networks = new[] { new Network("a"), new Network("b") };
        Start(Catalogue());
        var told = 0;
        using var checker = new AdNetworkHealthCheckerService(Get<IRoutineRunner>(), Get<ICommonAdSettings>(), networks);
        checker.InitializationComplete += (_, _) => told++;
        checker.Start();
        Seconds(1.5);
        Assert.Equal(1, told);
        networks[0].Status = NetworkStatus.IsReady;
        Seconds(1);
        Assert.Equal(1, told);
        networks[0].Status = NetworkStatus.Broken;
        Seconds(3);
        Assert.Equal(1, told);
        networks[0].Status = networks[1].Status = NetworkStatus.IsReady;
        Seconds(3);
        Assert.Equal(2, told);
    }

    private sealed class Network(string alias) : IAdNetwork
    {
        public string Alias => alias;
        public NetworkStatus Status { get; set; }
        public IAdvertisementFactory AdvertisementFactory => throw new NotSupportedException();
        public IAdUnitConfiguration AdUnitConfiguration => throw new NotSupportedException();
        public LoadingTask Initialize(ICommonAdSettings adSettings) => new();
    }
}
