namespace Pexil.Ads;

// What ads report. For each of these interfaces the container gives AdEventsHandler, which raises the events on the main thread.

public interface IBannerAdEvents
{
    event EventHandler<AdEventArgs>? BannerAdLoaded;
    event EventHandler<AdEventArgs>? BannerAdFailedToLoad;
    event EventHandler<AdEventArgs>? BannerAdShowing;
    event EventHandler<AdEventArgs>? BannerAdHiding;
    event EventHandler<AdEventArgs>? BannerAdClicked;
    event EventHandler<RevenueAdEventArgs>? BannerAdPaid;
}

public interface IInterstitialAdEvents
{
    event EventHandler<AdEventArgs>? InterstitialAdLoaded;
    event EventHandler<AdEventArgs>? InterstitialAdFailedToLoad;
    event EventHandler<AdEventArgs>? InterstitialAdClosed;
    event EventHandler<AdEventArgs>? InterstitialAdOpening;
    event EventHandler<RevenueAdEventArgs>? InterstitialAdPaid;
    event EventHandler<AdEventArgs>? InterstitialAdDidRecordImpression;
    event EventHandler<AdEventArgs>? InterstitialAdClicked;
}

public interface IRewardAdEvents
{
    event EventHandler<AdEventArgs>? RewardAdClosed;
    event EventHandler<AdEventArgs>? RewardAdOpening;
    event EventHandler<AdEventArgs>? RewardAdUserEarnedReward;
    event EventHandler<AdEventArgs>? RewardAdLoaded;
    event EventHandler<AdEventArgs>? RewardAdFailedToLoad;
    event EventHandler<AdEventArgs>? RewardAdFailedToShow;
    event EventHandler<RevenueAdEventArgs>? RewardAdPaid;
    event EventHandler<AdEventArgs>? RewardAdDidRecordImpression;
    event EventHandler<AdEventArgs>? RewardAdClicked;
}

public interface IAdvertisementEventsService : IRewardAdEvents, IBannerAdEvents, IInterstitialAdEvents
{
    event EventHandler<AdEventArgs>? OnStartLoadAd;
}

public interface IAdEventsHandler
{
    /// <summary>Called by an ad when it begins to load.</summary>
    void OnStartLoad(object? sender, AdEventArgs args);
}
