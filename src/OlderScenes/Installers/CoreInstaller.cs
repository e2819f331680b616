namespace Pexil.OlderScenes;

/// <summary>
/// All of the framework's services, for a game that has no installer of its own. Pexil has one,
/// <see cref="NarvoCoreInstaller"/>, and doesn't use this.
/// </summary>
public sealed class CoreInstaller : NarvoSceneComponent, IInstaller
{
    public AudioServiceData AudioServiceData = null!;

    public void Install(Bindings bind)
    {
        bind.DiHelpHand().BindHelpHandFactory().BindHelpHandService();
        bind.DiAudioService().BindAudioService().BindAudioSourceFactory().BindAudioServiceData(AudioServiceData);
        bind.DiCoreAdService().BindAdService<AdvertisementService, InterstitialPlacement, BannerPlacement>().BindBannerCameraFactory().BindCameraResizeForBannerService();
        bind.DiCoreAnalytics().BindAnalytics<ToolkitAnalyticsService>();
        bind.DiAssetProvider().BindAssetProvider<CachingAssetProvider>();
        bind.DiRoutineRunner().BindRoutineRunner();
        bind.DiMeetingFlow().BindMeetingMenuFlow().BindMeetingMenusParameters();
        bind.DiSaveLoadService().BindPrefsSaveLoadService();
        // Of the two loaders the container gives the one that is bound last.
        bind.DiSceneManagement().BindSceneLoader<CatalogSceneLoader>().BindDefaultSceneLoader();
        bind.DiTimerService().BindTimerService();
        bind.DiUIServices();
    }
}

// A game without an installer of its own names no places for ads yet.

public enum InterstitialPlacement;

public enum BannerPlacement;

public sealed class AdvertisementService(
    IAdService toolkitAdService, CameraResizeForBannerService resizeForBannerService, IAdShowingData<InterstitialPlacement, BannerPlacement> adData, ICommonAdSettings toolkitAdSettings)
    : AdvertisementServiceBase<InterstitialPlacement, BannerPlacement>(toolkitAdService, resizeForBannerService, adData, toolkitAdSettings, new FakeAdEventsHandler());
