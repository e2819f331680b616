namespace Pexil.Ads;

/// <summary>At which places of the game ads may appear.</summary>
public interface IAdShowingData<in TInterstitial, in TBanner>
{
    bool IsInterstitialEnabledForPlacement(TInterstitial placement);
    bool IsBannerEnabledForPlacement(TBanner placement);
}

/// <summary>Shows ads at the places that a game names, and makes room for a banner below the game's picture.</summary>
public abstract class AdvertisementServiceBase<TInterstitial, TBanner>(
    IAdService toolkitAdService, CameraResizeForBannerService resizeForBannerService, IAdShowingData<TInterstitial, TBanner> adData,
    ICommonAdSettings toolkitAdSettings, IAdvertisementEventsService advertisementEventsService) : IInitializable
{
    /// <summary>An interstitial was asked for, whether or not there was one.</summary>
    public event EventHandler<TInterstitial>? OnInterstitialAdShow;

    public event EventHandler<TBanner>? OnBannerAdShow;
    public event EventHandler? OnBannerAdHide;

    public bool BannerEnabled => toolkitAdSettings.BannerEnable && InternetConnection.Enabled;

    public virtual void Initialize()
    {
        advertisementEventsService.BannerAdLoaded += (_, _) => SetBannerSize().Forget();
        advertisementEventsService.BannerAdLoaded += (_, _) => TryShowBanner();
    }

    public void ShowInterstitial(TInterstitial placement)
    {
        if (!adData.IsInterstitialEnabledForPlacement(placement)) return;
        if (toolkitAdService.IsReadyAd(AdType.Interstitial)) toolkitAdService.ShowAd(AdType.Interstitial);
        OnInterstitialAdShow?.Invoke(this, placement);
    }

    public void ShowBanner(TBanner placement)
    {
        if (!BannerEnabled || !adData.IsBannerEnabledForPlacement(placement)) return;
        resizeForBannerService.StartResizing();
        if (toolkitAdService.IsReadyAd(AdType.Banner))
        {
            toolkitAdService.BannerPosition = BannerPosition.Bottom;
            toolkitAdService.ShowAd(AdType.Banner);
        }

        OnBannerAdShow?.Invoke(this, placement);
    }

    public void HideBanner()
    {
        resizeForBannerService.StopResizing();
        toolkitAdService.HideBanner();
        OnBannerAdHide?.Invoke(this, EventArgs.Empty);
    }

    // A banner that has just come is shown anew, if there is to be one. Once asked, the service takes one that was late, and shows it itself.
    private void TryShowBanner()
    {
        if (!toolkitAdService.IsReadyAd(AdType.Banner) || !toolkitAdService.IsBannerAdShowing) return;
        toolkitAdService.HideBanner();
        toolkitAdService.ShowAd(AdType.Banner);
    }

    private async Task SetBannerSize()
    {
        await Wait.Seconds(1);
        // While a late one still waits to be taken, the height is that of the last run, which may have had a larger window.
        if (toolkitAdService.IsReadyAd(AdType.Banner)) resizeForBannerService.BannerScreenPercent = toolkitAdService.GetBannerHeightInPixels() / Screen.Height;
    }
}
