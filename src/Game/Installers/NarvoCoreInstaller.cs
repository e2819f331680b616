namespace Pexil.Game;

/// <summary>The framework's services.</summary>
public sealed class NarvoCoreInstaller : IInstaller
{
    public void Install(Bindings bind)
    {
        bind.Single<CachingAssetProvider>().As<IAssetProvider>();
        bind.Single<PrefsSaveLoadService>().As<ISaveLoadService<DataKey>>().AndSelf();

        bind.Single<AudioService>();
        bind.Single<AudioSourceFactory>();
        bind.Settings<AudioServiceData>();

        bind.Single<UIViewFactory>().As<IUIViewFactory<View, ViewType, ViewSource>>().AndSelf();
        bind.Single<ViewState>().As<IViewState<ViewType, ViewSource>>().AndSelf();

        bind.Settings<AspectsRangesData>().As<IAspectsRangesData>();
        bind.Single<CameraBasedAspectRatioCalculator>().As<IAspectRatioCalculator>();

        bind.Single<HelpHandService>();
        bind.Single<HelpHandFactory>().AtOnce();

        bind.Single<DefaultSceneLoader>().As<ISceneLoader>();
        bind.Single<ToolkitAnalyticsService>().As<Core.IAnalyticsService>();
        bind.New<TimerService>().As<ITimerService>();
        bind.Settings<AsyncTaskSettings>().WithInterfaces();
    }
}
