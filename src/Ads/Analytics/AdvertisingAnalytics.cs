namespace Pexil.Ads;

/// <summary>The names go into events as they are written here.</summary>
public enum AdFormatType { banner = 0, inter = 1, reward = 2 }

/// <summary>Counts this run's impressions of each format, and turns what ads report into analytics events.</summary>
public sealed class AdvertisingAnalytics(
    IInterstitialEventsHandler interstitialEvents, IRewardEventsHandler rewardEvents, IBannerEventsHandler bannerEvents, Config.IAnalyticsService analyticsService) : IInitializable, IDisposable
{
    private readonly GlobalAdvertisementAnalytics globalAnalytics = new(analyticsService);
    private readonly int[] impressions = new int[Enum.GetValues<AdFormatType>().Length];
    private bool disposed;

    public void Initialize()
    {
        bannerEvents.BannerAdClicked += ClickBanner;
        interstitialEvents.InterstitialAdClicked += ClickInterstitial;
        rewardEvents.RewardAdClicked += ClickReward;
        bannerEvents.BannerAdShowing += ShowBanner;
        interstitialEvents.InterstitialAdDidRecordImpression += ShowInterstitial;
        rewardEvents.RewardAdDidRecordImpression += ShowReward;
        rewardEvents.RewardAdUserEarnedReward += EarnReward;
        bannerEvents.BannerAdPaid += globalAnalytics.SendAdImpressionRevenueEvent;
        interstitialEvents.InterstitialAdPaid += globalAnalytics.SendAdImpressionRevenueEvent;
        rewardEvents.RewardAdPaid += globalAnalytics.SendAdImpressionRevenueEvent;
    }

    public void Dispose()
    {
        if (disposed) return;
        disposed = true;
        bannerEvents.BannerAdClicked -= ClickBanner;
        interstitialEvents.InterstitialAdClicked -= ClickInterstitial;
        rewardEvents.RewardAdClicked -= ClickReward;
        bannerEvents.BannerAdShowing -= ShowBanner;
        interstitialEvents.InterstitialAdDidRecordImpression -= ShowInterstitial;
        rewardEvents.RewardAdDidRecordImpression -= ShowReward;
        rewardEvents.RewardAdUserEarnedReward -= EarnReward;
        bannerEvents.BannerAdPaid -= globalAnalytics.SendAdImpressionRevenueEvent;
        interstitialEvents.InterstitialAdPaid -= globalAnalytics.SendAdImpressionRevenueEvent;
        rewardEvents.RewardAdPaid -= globalAnalytics.SendAdImpressionRevenueEvent;
    }

    private void ClickBanner(object? sender, AdEventArgs args) => Click(args, AdFormatType.banner);
    private void ClickInterstitial(object? sender, AdEventArgs args) => Click(args, AdFormatType.inter);
    private void ClickReward(object? sender, AdEventArgs args) => Click(args, AdFormatType.reward);
    private void ShowBanner(object? sender, AdEventArgs args) => Show(args, AdFormatType.banner);
    private void ShowInterstitial(object? sender, AdEventArgs args) => Show(args, AdFormatType.inter);
    private void ShowReward(object? sender, AdEventArgs args) => Show(args, AdFormatType.reward);
    private void EarnReward(object? sender, AdEventArgs args) => globalAnalytics.SendRewardEvent(args);

    private void Click(AdEventArgs args, AdFormatType format)
    {
        globalAnalytics.IncrementClickCounter();
        globalAnalytics.SendAdClickEvent(args, format);
    }

    private void Show(AdEventArgs args, AdFormatType format)
    {
        var count = ++impressions[(int)format];
        globalAnalytics.IncrementImpressionCounter(format);
        globalAnalytics.SendAdImpressionEvent(args, format, count);
    }
}
