namespace Pexil.Game;

/// <summary>What the game takes of the layers below the framework.</summary>
public sealed class ToolkitInstaller : IInstaller
{
    public void Install(Bindings bind)
    {
        bind.Single<ToolkitBootstrap>().WithInterfaces();
        bind.BindAppState();
        bind.SingleFrom<ZkvSomeAnalytics, ZkvSomeAnalyticsFactory>();
        bind.Single<ScreenShapeWatcher>().WithInterfaces();
        bind.DiLogger().BindLoggerFactory();
        bind.BindMainThreadDispatcher().AtOnce();
        bind.BindConfigurationSource().BindCloudServices().BindAnalytics();
        bind.BindAppConfig().BindAppSettings().BindPrjSettings().BindAppScene().BindGui();
        bind.BindATT().BindStandardMenus();
    }
}

/// <summary>Gives the one object that counts launches. It comes into being when it is first needed.</summary>
public sealed class ZkvSomeAnalyticsFactory : IFactory<ZkvSomeAnalytics>
{
    public ZkvSomeAnalytics Create() => ZkvSomeAnalytics.instance!;
}

/// <summary>Starts remote values and analytics.</summary>
public sealed class ToolkitBootstrap(MeetingFlowDefaultRemoteConfigs meetingDefaults, AppSettings appSettings) : IInitializable
{
    public void Initialize()
    {
        var app = appSettings.appInfo;
        (Device.AppId, Device.AppName, Device.AppVersion) = (app.bundleIdentifier, app.productName, app.bundleVersion);
        CloudPlatform.Current.SetUserProperty("Debug", Device.IsDevelopment ? "True" : "False");
        CloudRemoteConfigBootstrap.Configure(TimeSpan.Zero);
        // The values never arrive within this call, so it is early enough to subscribe below.
        RemoteConfigBootstrap.Configure();
        CloudAnalyticsBootstrap.Configure(true);
        AnalyticsServiceBootstrap.Configure();
        RemoteConfig.Initialized += InitializeAfterRemoteConfig;
    }

    public void InitializeAfterRemoteConfig()
    {
        RateAppBootstrap.Configure();
        RemoteData.Initialize(meetingDefaults.Value, RemoteDataDefaultValues.TypeCountriesDefault(), RemoteDataDefaultValues.TrayDefault(), defaultCrossPromo: null);
    }
}
