namespace Pexil.Ads;

/// <summary>What a banner calls when something happens to it. Tells its own listeners at once.</summary>
public interface IBannerEventsHandler : IBannerAdEvents
{
    void HandleBannerAdLoaded(object? sender, AdEventArgs args);
    void HandleBannerAdFailedToLoad(object? sender, AdEventArgs args);
    void HandleBannerAdShowing(object? sender, AdEventArgs args);
    void HandleBannerAdHiding(object? sender, AdEventArgs args);
    void HandleBannerAdClicked(object? sender, AdEventArgs args);
    void HandleBannerAdPaid(object? sender, RevenueAdEventArgs args);
}

public sealed class BannerEventsHandler : IBannerEventsHandler
{
    private readonly ILog log = LogFactory.CreateFor<BannerEventsHandler>(AdLog.Tag);

    public event EventHandler<AdEventArgs>? BannerAdLoaded;
    public event EventHandler<AdEventArgs>? BannerAdFailedToLoad;
    public event EventHandler<AdEventArgs>? BannerAdShowing;
    public event EventHandler<AdEventArgs>? BannerAdHiding;
    public event EventHandler<AdEventArgs>? BannerAdClicked;
    public event EventHandler<RevenueAdEventArgs>? BannerAdPaid;

    public void HandleBannerAdLoaded(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] BannerAd : AdLoaded", args.NetworkName);
        BannerAdLoaded?.Invoke(sender, args);
    }

    public void HandleBannerAdFailedToLoad(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] BannerAd : AdFailedToLoad, because {1}", args.NetworkName, args.Message);
        BannerAdFailedToLoad?.Invoke(sender, args);
    }

    public void HandleBannerAdShowing(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] BannerAd : BannerAdShowing", args.NetworkName);
        BannerAdShowing?.Invoke(sender, args);
    }

    public void HandleBannerAdHiding(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] BannerAd : BannerAdHiding", args.NetworkName);
        BannerAdHiding?.Invoke(sender, args);
    }

    public void HandleBannerAdClicked(object? sender, AdEventArgs args)
    {
        log.Debug("[{0}] BannerAd : BannerAdClicked", args.NetworkName);
        BannerAdClicked?.Invoke(sender, args);
    }

    public void HandleBannerAdPaid(object? sender, RevenueAdEventArgs args)
    {
        log.Debug("[{0}] BannerAd : AdPaid", args.NetworkName);
        BannerAdPaid?.Invoke(sender, args);
    }
}
