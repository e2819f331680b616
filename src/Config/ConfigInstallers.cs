namespace Pexil.Config;

/// <summary>What this layer adds to the container of the run.</summary>
public static class ConfigInstallers
{
    /// <summary>Before all who read <see cref="AppConfig"/>.</summary>
    private const int BeforeServices = -10;

    public static Bindings BindAppState(this Bindings container)
    {
        container.Component<AppState>("_autoGlobal_AppState").WithInterfaces().AtOnce();
        return container;
    }

    public static Bindings BindAppConfig(this Bindings container)
    {
        container.SingleFrom<IAppBrandConfig, AppBrandConfigFactory>();
        container.SingleFrom<IAppBrandConfigIos, AppBrandConfigIosFactory>();
        container.Single<BrandInstaller>().WithInterfaces().InOrder(BeforeServices);
        return container;
    }

    public static Bindings BindAppSettings(this Bindings container)
    {
        container.Single(context =>
        {
            context.Get<PrjSettings>();
            return AppSettings.instance = SettingsAssetCreator.CreateFromResources<AppSettings>(AppSettings.subPath, AppSettings.assetFullName);
        }).AtOnce();
        return container;
    }

    public static Bindings BindPrjSettings(this Bindings container)
    {
        container.Single(_ => PrjSettings.instance = Assets.Need<PrjSettings>(PrjSettings.SubPath + PrjSettings.AssetName)).AtOnce();
        container.Single<BrandHolder>().WithInterfaces();
        return container;
    }

    public static Bindings BindAppScene(this Bindings container)
    {
        container.New(context =>
        {
            context.Get<PrjSettings>();
            return SceneSettings.GetSceneSettings();
        });
        container.Single<AppSceneManager>();
        return container;
    }

    public static Bindings BindConfigurationSource(this Bindings container)
    {
        container.Single<ConfigurationSource>().As<IConfigurationSource>();
        container.Single<RemoteSettingsProvider>().As<IConfigurationProvider>();
        return container;
    }

    /// <summary>A record that remote configuration may replace.</summary>
    public static Binding Configure<T>(this Bindings container, AnalyticsKey key, T? defaultValue) where T : class =>
        container.Single(context => new Options<T>(context.Get<IConfigurationSource>(), key, defaultValue)).As<IOptions<T>>();

    public static Bindings BindAnalytics(this Bindings container)
    {
        container.Single<AnalyticsServiceInstance>().WithInterfaces().AtOnce();
        return container;
    }

    /// <summary>The cloud platform's name for this installation, besides other ids.</summary>
    public static Bindings BindCloudAnalyticsId(this Bindings container)
    {
        container.Single<CloudUserInfo>().As<IAnalyticsId>().Under("cloud");
        return container;
    }

    /// <summary>The name that all of the maker's apps share.</summary>
    public static Bindings BindVemoAnalyticsId(this Bindings container)
    {
        container.Single(_ => new VemoAnalyticsId()).As<IAnalyticsId>().Under("vemo_id");
        return container;
    }

    public static Binding BindApplicationInstallInfo(this Bindings container) => container.Single<ApplicationInstallInfo>().WithInterfaces();

    public static Binding BindInstalledInfo(this Bindings container) => container.BindApplicationInstallInfo();

    /// <summary>For trying things: no app counts as installed.</summary>
    public static Binding BindSimulatedApplicationInfo(this Bindings container) => container.Single(_ => new SimulatedApplicationInfo()).WithInterfaces();

    /// <summary>Gives the brand to <see cref="AppConfig"/>, where code that the container does not reach reads it.</summary>
    private sealed class BrandInstaller(IAppBrandConfig brand, IAppBrandConfigIos brandIos) : IInitializable
    {
        public void Initialize()
        {
            AppConfig.Init(brand, brandIos);
            Links.StorePage = BrandsData.Current.StorePage;
        }
    }
}
