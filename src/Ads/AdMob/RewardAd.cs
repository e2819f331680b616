namespace Pexil.Ads;

/// <summary>Gives the player something for having seen it. Once closed it stays loaded.</summary>
public sealed class RewardAd(AdUnitId unitId, ISdkAd rewardAd, IAdEventsHandler adEventsHandler, IRewardEventsHandler rewardEventsHandler)
    : AdMobAd(unitId, rewardAd, adEventsHandler), IRewardAd
{
    protected override void Handle(AdReport report)
    {
        base.Handle(report);
        switch (report.Kind)
        {
            case AdReportKind.Closed: rewardEventsHandler.HandleRewardedAdClosed(this, Args()); break;
            case AdReportKind.Opening: rewardEventsHandler.HandleRewardedAdOpening(this, Args()); break;
            case AdReportKind.Impression: rewardEventsHandler.HandleRewardedAdDidRecordImpression(this, Args()); break;
            case AdReportKind.EarnedReward: rewardEventsHandler.HandleUserEarnedReward(this, Args()); break;
            case AdReportKind.FailedToShow: rewardEventsHandler.HandleRewardedAdFailedToShow(this, Args(report.Error)); break;
        }
    }

    protected override void OnDestroyed() => Log.Debug("destroy reward {0}", UniqueId);

    protected override void HandleLoaded() => rewardEventsHandler.HandleRewardedAdLoaded(this, Args());

    protected override void HandleFailedToLoad(AdEventArgs args) => rewardEventsHandler.HandleRewardedAdFailedToLoad(this, args);

    protected override void HandlePaid(RevenueAdEventArgs args) => rewardEventsHandler.HandleRewardedAdPaid(this, args);
}
