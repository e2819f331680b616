namespace Pexil.Ads;

/// <summary>Tells on the main thread what all ads report. A listener that fails does not keep the others from hearing.</summary>
public class AdEventsHandler : IAdEventsHandler, IAdvertisementEventsService
{
    private readonly ILog log = LogFactory.CreateFor<AdEventsHandler>(AdLog.Tag);

    public AdEventsHandler(IInterstitialEventsHandler interstitial, IRewardEventsHandler reward, IBannerEventsHandler banner)
    {
        interstitial.InterstitialAdLoaded += (sender, args) => InterstitialAdLoaded.SafeInvokeOnMainThread(sender, args, log);
        interstitial.InterstitialAdFailedToLoad += (sender, args) => InterstitialAdFailedToLoad.SafeInvokeOnMainThread(sender, args, log);
        interstitial.InterstitialAdClosed += (sender, args) => InterstitialAdClosed.SafeInvokeOnMainThread(sender, args, log);
        interstitial.InterstitialAdOpening += (sender, args) => InterstitialAdOpening.SafeInvokeOnMainThread(sender, args, log);
        interstitial.InterstitialAdPaid += (sender, args) => InterstitialAdPaid.SafeInvokeOnMainThread(sender, args, log);
        interstitial.InterstitialAdDidRecordImpression += (sender, args) => InterstitialAdDidRecordImpression.SafeInvokeOnMainThread(sender, args, log);
        interstitial.InterstitialAdClicked += (sender, args) => InterstitialAdClicked.SafeInvokeOnMainThread(sender, args, log);
        reward.RewardAdClosed += (sender, args) => RewardAdClosed.SafeInvokeOnMainThread(sender, args, log);
        reward.RewardAdOpening += (sender, args) => RewardAdOpening.SafeInvokeOnMainThread(sender, args, log);
        reward.RewardAdUserEarnedReward += (sender, args) => RewardAdUserEarnedReward.SafeInvokeOnMainThread(sender, args, log);
        reward.RewardAdLoaded += (sender, args) => RewardAdLoaded.SafeInvokeOnMainThread(sender, args, log);
        reward.RewardAdFailedToLoad += (sender, args) => RewardAdFailedToLoad.SafeInvokeOnMainThread(sender, args, log);
        reward.RewardAdFailedToShow += (sender, args) => RewardAdFailedToShow.SafeInvokeOnMainThread(sender, args, log);
        reward.RewardAdPaid += (sender, args) => RewardAdPaid.SafeInvokeOnMainThread(sender, args, log);
        reward.RewardAdDidRecordImpression += (sender, args) => RewardAdDidRecordImpression.SafeInvokeOnMainThread(sender, args, log);
        reward.RewardAdClicked += (sender, args) => RewardAdClicked.SafeInvokeOnMainThread(sender, args, log);
        banner.BannerAdLoaded += (sender, args) => BannerAdLoaded.SafeInvokeOnMainThread(sender, args, log);
        banner.BannerAdFailedToLoad += (sender, args) => BannerAdFailedToLoad.SafeInvokeOnMainThread(sender, args, log);
        banner.BannerAdShowing += (sender, args) => BannerAdShowing.SafeInvokeOnMainThread(sender, args, log);
        banner.BannerAdHiding += (sender, args) => BannerAdHiding.SafeInvokeOnMainThread(sender, args, log);
        banner.BannerAdClicked += (sender, args) => BannerAdClicked.SafeInvokeOnMainThread(sender, args, log);
        banner.BannerAdPaid += (sender, args) => BannerAdPaid.SafeInvokeOnMainThread(sender, args, log);
    }

    public event EventHandler<AdEventArgs>? OnStartLoadAd;

    public event EventHandler<AdEventArgs>? RewardAdClosed;
    public event EventHandler<AdEventArgs>? RewardAdOpening;
    public event EventHandler<AdEventArgs>? RewardAdUserEarnedReward;
    public event EventHandler<AdEventArgs>? RewardAdLoaded;
    public event EventHandler<AdEventArgs>? RewardAdFailedToLoad;
    public event EventHandler<AdEventArgs>? RewardAdFailedToShow;
    public event EventHandler<RevenueAdEventArgs>? RewardAdPaid;
    public event EventHandler<AdEventArgs>? RewardAdDidRecordImpression;
    public event EventHandler<AdEventArgs>? RewardAdClicked;

    public event EventHandler<AdEventArgs>? BannerAdLoaded;
    public event EventHandler<AdEventArgs>? BannerAdFailedToLoad;
    public event EventHandler<AdEventArgs>? BannerAdShowing;
    public event EventHandler<AdEventArgs>? BannerAdHiding;
    public event EventHandler<AdEventArgs>? BannerAdClicked;
    public event EventHandler<RevenueAdEventArgs>? BannerAdPaid;

    public event EventHandler<AdEventArgs>? InterstitialAdLoaded;
    public event EventHandler<AdEventArgs>? InterstitialAdFailedToLoad;
    public event EventHandler<AdEventArgs>? InterstitialAdClosed;
    public event EventHandler<AdEventArgs>? InterstitialAdOpening;
    public event EventHandler<RevenueAdEventArgs>? InterstitialAdPaid;
    public event EventHandler<AdEventArgs>? InterstitialAdDidRecordImpression;
    public event EventHandler<AdEventArgs>? InterstitialAdClicked;

    public virtual void OnStartLoad(object? sender, AdEventArgs args) => OnStartLoadAd?.Invoke(sender, args);
}

/// <summary>Knows every event and never raises one.</summary>
public sealed class FakeAdEventsHandler() : AdEventsHandler(new InterstitialEventsHandler(), new RewardEventsHandler(), new BannerEventsHandler())
{
    public override void OnStartLoad(object? sender, AdEventArgs args) { }
}
