namespace Pexil.ParentMenus;

public static class AnalyticsDataCollectionInject
{
    /// <summary>Before the services that send events.</summary>
    private const int BeforeServices = -10;

    /// <summary>The parent's stored choice, which holds from the start, and the windows that parents may see.</summary>
    public static Bindings BindATT(this Bindings container)
    {
        container.Single<AnalyticsDataCollection>().WithInterfaces().AtOnce().InOrder(BeforeServices);
        container.BindCollectionMenu().BindWelcomeParentsMenu();
        container.Single<MeshContainer>().As<IUIContainer>();
        container.Single<DefaultAnalyticsBannerEnabled>().As<IAnalyticsBannerEnabled>();
        container.Single<CloudAnalyticsCollection>().As<IAnalyticsDataCollection>();
        container.Single<AdidAnalyticsId>().As<IAnalyticsId, AnalyticsIdWithRequest>().Under(AdidAnalyticsId.BindingId);
        return container;
    }

    public static Bindings BindCollectionMenu(this Bindings container)
    {
        container.Single<AnalyticsDataCollectionUIMesh>().As<IAnalyticsDataCollectionUI>();
        container.Single<AnalyticsDataCollectionBanner>().As<IAnalyticsDataCollectionBanner>().AndSelf();
        return container;
    }

    public static Bindings BindWelcomeParentsMenu(this Bindings container)
    {
        container.Single<WelcomeParentsUIMesh>().As<IWelcomeParentsUI>();
        container.Single<WelcomeParentsBanner>().As<IWelcomeParentsBanner>().AndSelf();
        return container;
    }
}
