namespace Pexil.Game;

public static class AdvertisingBindings
{
    public static void BindAdvertising(this Bindings bind)
    {
        var defaults = Assets.Find<DefaultAdSettings>(nameof(DefaultAdSettings)) ?? new();
        bind.DiAdService().BindAdService().ConfigureAdService(defaults.MainSettings)
            .AddAdMobNetwork().ConfigureAdMobNetwork(defaults.AdModIds).BindAdAnalytics();
        bind.Single<CustomAdDisplayOptions>().WithInterfaces();
        bind.SingleFrom<AdService, AdServiceInjectFactory>();
        bind.Settings<PexilAdShowingData>().WithInterfaces();
        bind.DiCoreAdService().BindAdService<AdvertisementService, InterstitialPlacement, BannerPlacement>()
            .BindBannerCameraFactory().BindCameraResizeForBannerService();
        bind.Single<InterstitialShower>().As<IInitializable>();
    }
}
