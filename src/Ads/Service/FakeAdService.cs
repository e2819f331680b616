namespace Pexil.Ads;

/// <summary>For a game without ads: it takes every question and never shows anything.</summary>
public sealed class FakeAdService(IAdvertisementEventsService advertisementEventsService) : IAdService
{
    public bool IsReady => false;
    public bool IsBannerAdShowing => false;
    public AdSizeType BannerSize { get; set; }
    public BannerPosition BannerPosition { get; set; }

    public IAdvertisementEventsService GetEventService() => advertisementEventsService;
    public bool IsReadyAd(AdType adType) => false;
    public bool ShowAd(AdType adType) => false;
    public void HideBanner() { }
    public float GetBannerHeightInPixels() => -1;
    public float GetBannerWidthInPixels() => -1;
    public void ApplicationPauseChanged(bool isPaused) { }
}
