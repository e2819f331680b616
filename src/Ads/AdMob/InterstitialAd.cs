namespace Pexil.Ads;

/// <summary>Fills the picture until it is closed. Then it is over.</summary>
public sealed class InterstitialAd : AdMobAd, IInterstitialAd
{
    private readonly IInterstitialEventsHandler interstitialEventsHandler;

    public InterstitialAd(AdUnitId unitId, ISdkAd interstitial, IAdEventsHandler adEventsHandler, IInterstitialEventsHandler interstitialEventsHandler)
        : base(unitId, interstitial, adEventsHandler)
    {
        this.interstitialEventsHandler = interstitialEventsHandler;
        Log.Debug("create interstitial {0} hash {1}", UniqueId, SdkAd.GetHashCode());
    }

    protected override void Handle(AdReport report)
    {
        base.Handle(report);
        switch (report.Kind)
        {
            case AdReportKind.Opening: interstitialEventsHandler.HandleInterstitialAdOpening(this, Args()); break;
            case AdReportKind.Impression: interstitialEventsHandler.HandleInterstitialAdDidRecordImpression(this, Args()); break;
            case AdReportKind.Closed:
                interstitialEventsHandler.HandleInterstitialAdClosed(this, Args());
                Destroy();
                break;
        }
    }

    protected override void OnDestroyed() => Log.Debug("destroy interstitial {0} hash {1}", UniqueId, SdkAd.GetHashCode());

    protected override void HandleLoaded() => interstitialEventsHandler.HandleInterstitialAdLoaded(this, Args());

    protected override void HandleFailedToLoad(AdEventArgs args) => interstitialEventsHandler.HandleInterstitialAdFailedToLoad(this, args);

    protected override void HandlePaid(RevenueAdEventArgs args) => interstitialEventsHandler.HandleInterstitialAdPaid(this, args);
}
