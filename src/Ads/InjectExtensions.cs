namespace Pexil.Ads;

public interface IAdServiceBuilder
{
    Bindings Container { get; }
}

public sealed class AdServiceBuilder(Bindings container) : IAdServiceBuilder
{
    public Bindings Container => container;
}

/// <summary>Binds the ads, step by step: the service, its settings, its networks, its analytics.</summary>
public static class InjectExtensions
{
    public static IAdServiceBuilder DiAdService(this Bindings container) => new AdServiceBuilder(container);

    /// <summary>The container gives the service as <see cref="IAdService"/> only, not as its class.</summary>
    public static IAdServiceBuilder BindAdService(this IAdServiceBuilder builder)
    {
        var container = builder.Container;
        container.Single<AdSettings>().As<ICommonAdSettings>();
        container.Single<BannerEventsHandler>().As<IBannerEventsHandler>();
        container.Single<InterstitialEventsHandler>().As<IInterstitialEventsHandler>();
        container.Single<RewardEventsHandler>().As<IRewardEventsHandler>();
        container.Single<AdEventsHandler>().OnlyInterfaces();
        container.Single<AdService>().OnlyInterfaces();
        return builder;
    }

    /// <summary>Sets the defaults of the remote values. A new instance stands in for one that is left out.</summary>
    public static IAdServiceBuilder ConfigureAdService(
        this IAdServiceBuilder builder, MainSettings? defaultMainSettings = null, AdRestrictions? defaultAdRestrictions = null, AdOptionalSettings? defaultAdOptionalSettings = null)
    {
        builder.Container.Configure(AdKeys.RemoteAdMainSettings, defaultMainSettings ?? new());
        builder.Container.Configure(AdKeys.RemoteAdRestrictions, defaultAdRestrictions ?? new());
        builder.Container.Configure(AdKeys.RemoteAdOptionalSettings, defaultAdOptionalSettings ?? new());
        return builder;
    }

    /// <summary>Binds the real service, despite its name.</summary>
    public static IAdServiceBuilder BindFakeAdService(
        this IAdServiceBuilder builder, MainSettings? defaultMainSettings = null, AdRestrictions? defaultAdRestrictions = null, AdOptionalSettings? defaultAdOptionalSettings = null) =>
        builder.ConfigureAdService(defaultMainSettings, defaultAdRestrictions, defaultAdOptionalSettings).BindAdService();

    public static IAdServiceBuilder RegisterDisplayOptions(this IAdServiceBuilder builder, IAdDisplayOptions? displayOptions = null)
    {
        builder.Container.Instance(displayOptions ?? new DefaultAdDisplayOptions());
        return builder;
    }

    /// <summary>The network, simulated: a real one would bind another <see cref="IAdSdk"/>.</summary>
    public static IAdServiceBuilder AddAdMobNetwork(this IAdServiceBuilder builder)
    {
        builder.Container.Settings<AdSimulatorSettings>();
        builder.Container.Single<SimulatedAdSdk>().As<IAdSdk>();
        builder.Container.RegisterAdFactory();
        builder.Container.Single<AdMobNetwork>().As<IAdNetwork>();
        return builder;
    }

    public static void RegisterAdFactory(this Bindings container) => container.Single<AdmobAdvertisementFactory>().WithInterfaces();

    public static IAdServiceBuilder ConfigureAdMobNetwork(this IAdServiceBuilder builder, AdmobAdIds? defaultIds = null)
    {
        builder.Container.Configure(AdmobSettings.RemoteAdIds, defaultIds ?? new());
        return builder;
    }

    public static IAdServiceBuilder BindAdAnalytics(this IAdServiceBuilder builder)
    {
        builder.Container.Single<AdvertisingAnalytics>().As<IInitializable>();
        return builder;
    }

    public static IAdServiceBuilder BindLegacyAdService(this IAdServiceBuilder builder)
    {
        builder.Container.BindSingletonSceneComponent<ObsoleteAdService>();
        builder.Container.Single<OutdatedSystemInstaller>().As<IInitializable>();
        return builder;
    }

    /// <summary>The object's name is this very text for all types: older scenes look for it.</summary>
    public static Binding BindSingletonSceneComponent<T>(this Bindings container) where T : Component, new() => container.Component<T>("_autoGlobal_T").AtOnce();
}
