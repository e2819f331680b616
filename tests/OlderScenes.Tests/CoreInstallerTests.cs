using Pexil.Ads;
using Pexil.Core;

namespace Pexil.OlderScenes.Tests;

/// <summary>The framework's services for a game that brings only its settings for ads.</summary>
public class CoreInstallerTests : GameTest
{
    public CoreInstallerTests() => TypeTable.Register(typeof(HelpHandFactory).Assembly);

    [Fact]
    public void All_services_answer_and_each_consumer_has_a_timer_of_its_own()
    {
        var context = Context.StartProject(new CoreInstaller { AudioServiceData = new() }, new Rest());
        Assert.NotSame(context.Get<ITimerService>(), context.Get<ITimerService>());
        Assert.Same(context.Get<IAssetProvider>(), context.Get<IAssetProvider>());
        Assert.IsType<CachingAssetProvider>(context.Get<IAssetProvider>());
        Assert.IsType<DefaultSceneLoader>(context.Get<ISceneLoader>());
        Assert.NotNull(context.Get<AudioService>());
        Assert.Same(context.Get<RoutineRunner>(), Search.First<RoutineRunner>());
        Assert.NotNull(context.Get<HelpHandService>());
        // Its listeners hear of no ad.
        var ads = context.Get<AdvertisementService>();
        var hidden = 0;
        ads.OnBannerAdHide += (_, _) => hidden++;
        ads.HideBanner();
        Frames(2);
        Assert.Equal((1, false), (hidden, ads.BannerEnabled));
    }

    [Fact]
    public void A_game_without_ads_puts_the_silent_service_in_the_place_of_the_real_one()
    {
        var noAds = new Installer(bind => bind.Single<FakeAdService>().As<IAdService>());
        var context = Context.StartProject(new CoreInstaller { AudioServiceData = new() }, new Rest(), noAds);
        var ads = context.Get<AdvertisementService>();
        ads.ShowInterstitial(default);
        ads.ShowBanner(default);
        ads.HideBanner();
        Frames(2);
        Assert.IsType<FakeAdService>(context.Get<IAdService>());
        Assert.Empty(Search.All<SimulatedAdView>());
    }

    [Fact]
    public void The_internet_service_needs_nothing_but_its_binder()
    {
        using var server = new LoopbackServer();
        server.Files["/probe"] = [new(200, "a script")];
        Asset("settings/ProbeFile.json", $$"""{ "ProbeFileUri": "{{server.Address}}probe" }""");
        Device.IsOnline = true;
        var context = Context.StartProject(new Installer(bind => bind.DiInternetConnection().BindInternetConnectionService()));
        WaitFor(() => server.Requests.Count == 5, "the measurement at the start");
        var own = context.Get<InternetConnectionService>();
        own.UpdateState().Forget();
        Assert.Equal(ConnectionState.Enabled, own.State);
        WaitFor(() => own.SpeedMbs > 0, "a measurement of one's own");
    }

    private sealed class Rest : IInstaller, IAdShowingData<InterstitialPlacement, BannerPlacement>
    {
        public void Install(Bindings bind)
        {
            bind.BindMainThreadDispatcher();
            bind.BindConfigurationSource();
            bind.Single(_ => ZkvSomeAnalytics.instance!);
            bind.DiAdService().BindAdService().ConfigureAdService().RegisterDisplayOptions().AddAdMobNetwork().ConfigureAdMobNetwork();
            bind.Instance(this).As<IAdShowingData<InterstitialPlacement, BannerPlacement>>();
        }

        public bool IsInterstitialEnabledForPlacement(InterstitialPlacement placement) => true;
        public bool IsBannerEnabledForPlacement(BannerPlacement placement) => true;
    }
}
