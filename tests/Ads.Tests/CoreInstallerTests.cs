using Pexil.Core;

namespace Pexil.Ads.Tests;

/// <summary>The framework's services for a game that brings only its settings for ads.</summary>
public class CoreInstallerTests : GameTest
{
    [Fact]
    public void All_services_answer_and_each_consumer_has_a_timer_of_its_own()
    {
        TypeTable.Register(typeof(HelpHandFactory).Assembly);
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
        TypeTable.Register(typeof(HelpHandFactory).Assembly);
        var context = Context.StartProject(new CoreInstaller { AudioServiceData = new() }, new Rest(), new NoAds());
        var ads = context.Get<AdvertisementService>();
        ads.ShowInterstitial(default);
        ads.ShowBanner(default);
        ads.HideBanner();
        Frames(2);
        Assert.IsType<FakeAdService>(context.Get<IAdService>());
        Assert.Empty(Search.All<SimulatedAdView>());
    }

    private sealed class NoAds : IInstaller
    {
        public void Install(Bindings bind) => bind.Single<FakeAdService>().As<IAdService>();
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
