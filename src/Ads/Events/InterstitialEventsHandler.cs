namespace Pexil.Ads;

/// <summary>What an interstitial calls when something happens to it. Tells its own listeners at once.</summary>
public interface IInterstitialEventsHandler : IInterstitialAdEvents
{
    void HandleInterstitialAdClosed(object? sender, AdEventArgs args);
    void HandleInterstitialAdLoaded(object? sender, AdEventArgs args);
    void HandleInterstitialAdFailedToLoad(object? sender, AdEventArgs args);
    void HandleInterstitialAdOpening(object? sender, AdEventArgs args);
    void HandleInterstitialAdDidRecordImpression(object? sender, AdEventArgs args);
    void HandleInterstitialAdPaid(object? sender, RevenueAdEventArgs args);
    void HandleInterstitialAdClicked(object? sender, AdEventArgs args);
}

public sealed class InterstitialEventsHandler : IInterstitialEventsHandler
{
    private readonly ILog log = LogFactory.CreateFor<InterstitialEventsHandler>(AdLog.Tag);

    public event EventHandler<AdEventArgs>? InterstitialAdLoaded;
    public event EventHandler<AdEventArgs>? InterstitialAdFailedToLoad;
    public event EventHandler<AdEventArgs>? InterstitialAdClosed;
    public event EventHandler<AdEventArgs>? InterstitialAdOpening;
    public event EventHandler<RevenueAdEventArgs>? InterstitialAdPaid;
    public event EventHandler<AdEventArgs>? InterstitialAdDidRecordImpression;
    public event EventHandler<AdEventArgs>? InterstitialAdClicked;

    public void HandleInterstitialAdClosed(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] InterstitialAd : AdClosed", args.NetworkName);
        InterstitialAdClosed?.Invoke(sender, args);
    }

    public void HandleInterstitialAdLoaded(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] InterstitialAd : AdLoaded", args.NetworkName);
        InterstitialAdLoaded?.Invoke(sender, args);
    }

    public void HandleInterstitialAdFailedToLoad(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] InterstitialAd : AdFailedToLoad, because {1}", args.NetworkName, args.Message);
        InterstitialAdFailedToLoad?.Invoke(sender, args);
    }

    public void HandleInterstitialAdOpening(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] InterstitialAd : AdOpened", args.NetworkName);
        InterstitialAdOpening?.Invoke(sender, args);
    }

    public void HandleInterstitialAdDidRecordImpression(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] InterstitialAd : AdDidRecordImpression", args.NetworkName);
        InterstitialAdDidRecordImpression?.Invoke(sender, args);
    }

    public void HandleInterstitialAdPaid(object? sender, RevenueAdEventArgs args)
    {
        log.Debug("[{0}] InterstitialAd : AdPaid", args.NetworkName);
        InterstitialAdPaid?.Invoke(sender, args);
    }

    public void HandleInterstitialAdClicked(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] InterstitialAd : Clicked", args.NetworkName);
        InterstitialAdClicked?.Invoke(sender, args);
    }
}
