namespace Pexil.Ads;

/// <summary>What a rewarded ad calls when something happens to it. Tells its own listeners at once.</summary>
public interface IRewardEventsHandler : IRewardAdEvents
{
    void HandleRewardedAdClosed(object? sender, AdEventArgs args);
    void HandleRewardedAdOpening(object? sender, AdEventArgs args);
    void HandleRewardedAdLoaded(object? sender, AdEventArgs args);
    void HandleRewardedAdFailedToLoad(object? sender, AdEventArgs args);
    void HandleRewardedAdFailedToShow(object? sender, AdEventArgs args);
    void HandleUserEarnedReward(object? sender, AdEventArgs args);
    void HandleRewardedAdPaid(object? sender, RevenueAdEventArgs args);
    void HandleRewardedAdDidRecordImpression(object? sender, AdEventArgs args);
    void HandleRewardedAdClicked(object? sender, AdEventArgs args);
}

public sealed class RewardEventsHandler : IRewardEventsHandler
{
    private readonly ILog log = LogFactory.CreateFor<RewardEventsHandler>(AdLog.Tag);

    public event EventHandler<AdEventArgs>? RewardAdClosed;
    public event EventHandler<AdEventArgs>? RewardAdOpening;
    public event EventHandler<AdEventArgs>? RewardAdUserEarnedReward;
    public event EventHandler<AdEventArgs>? RewardAdLoaded;
    public event EventHandler<AdEventArgs>? RewardAdFailedToLoad;
    public event EventHandler<AdEventArgs>? RewardAdFailedToShow;
    public event EventHandler<RevenueAdEventArgs>? RewardAdPaid;
    public event EventHandler<AdEventArgs>? RewardAdDidRecordImpression;
    public event EventHandler<AdEventArgs>? RewardAdClicked;

    public void HandleRewardedAdClosed(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] RewardAd : AdClosed", args.NetworkName);
        RewardAdClosed?.Invoke(sender, args);
    }

    public void HandleRewardedAdOpening(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] RewardAd : AdOpening", args.NetworkName);
        RewardAdOpening?.Invoke(sender, args);
    }

    public void HandleRewardedAdLoaded(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] RewardAd : AdLoaded", args.NetworkName);
        RewardAdLoaded?.Invoke(sender, args);
    }

    public void HandleRewardedAdFailedToLoad(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] RewardAd: AdFailedToLoad, because {1}", args.NetworkName, args.Message);
        RewardAdFailedToLoad?.Invoke(sender, args);
    }

    public void HandleRewardedAdFailedToShow(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] RewardAd : AdFailedToShow, because {1}", args.NetworkName, args.Message);
        RewardAdFailedToShow?.Invoke(sender, args);
    }

    public void HandleUserEarnedReward(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] RewardAd : AdRewarded", args.NetworkName);
        RewardAdUserEarnedReward?.Invoke(sender, args);
    }

    public void HandleRewardedAdPaid(object? sender, RevenueAdEventArgs args)
    {
        log.Debug("[{0}] RewardAd : AdPaid", args.NetworkName);
        RewardAdPaid?.Invoke(sender, args);
    }

    public void HandleRewardedAdDidRecordImpression(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] RewardAd : DidRecordImpression", args.NetworkName);
        RewardAdDidRecordImpression?.Invoke(sender, args);
    }

    public void HandleRewardedAdClicked(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] RewardAd : AdClicked", args.NetworkName);
        RewardAdClicked?.Invoke(sender, args);
    }
}
