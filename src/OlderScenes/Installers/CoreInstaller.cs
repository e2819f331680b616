namespace Pexil.OlderScenes;

/// <summary>
/// All of the framework's services, for a game that has no installer of its own. This one has <see cref="NarvoCoreInstaller"/>:
/// nothing here reaches it.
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
        // The second one answers.
        bind.DiSceneManagement().BindSceneLoader<CatalogSceneLoader>().BindDefaultSceneLoader();
        bind.DiTimerService().BindTimerService();
        bind.DiUIServices();
    }
}

// Such a game names no places for ads yet.

public enum InterstitialPlacement;

public enum BannerPlacement;

public sealed class AdvertisementService(
    IAdService toolkitAdService, CameraResizeForBannerService resizeForBannerService, IAdShowingData<InterstitialPlacement, BannerPlacement> adData, ICommonAdSettings toolkitAdSettings)
    : AdvertisementServiceBase<InterstitialPlacement, BannerPlacement>(toolkitAdService, resizeForBannerService, adData, toolkitAdSettings, new FakeAdEventsHandler());
