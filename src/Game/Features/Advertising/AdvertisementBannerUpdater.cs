namespace Pexil.Game;

/// <summary>A banner may not be there yet when the game has just started: it is asked for again a few times.</summary>
public sealed class AdvertisementBannerUpdater : NarvoSceneComponent
{
    private AdvertisementService advertisementService = null!;
    private ViewState viewState = null!;
    private MetaStatusInfoService metaStatusInfoService = null!;
    private int currentCountUpdate;

    /// <summary>In seconds.</summary>
    public float Delay = 15;

    /// <summary>How often it is asked after the first time.</summary>
    public int MaxCountUpdate = 3;

    [Inject]
    public void Construct(AdvertisementService advertisementService, ViewState viewState, MetaStatusInfoService metaStatusInfoService) =>
        (this.advertisementService, this.viewState, this.metaStatusInfoService) = (advertisementService, viewState, metaStatusInfoService);

    protected override void Wake()
    {
        if (metaStatusInfoService.CurrenStatus == MetaStatus.FirstLaunch) AskForBanner().Forget();
    }

    private async Task AskForBanner()
    {
        for (; currentCountUpdate <= MaxCountUpdate; currentCountUpdate++)
        {
            await Wait.Seconds(Delay, WhileAlive);
            if (!viewState.IsAnyViewOpened) advertisementService.ShowBanner(BannerPlacement.All);
        }
    }
}
