namespace Pexil.Ads;

/// <summary>An interstitial or rewarded ad. While it covers the picture the game stands still and is silent.</summary>
internal sealed class SimulatedCard(SimulatedAdSdk sdk, string unitId, bool isRewarded) : SimulatedAd(sdk, unitId)
{
    private SceneObject? view;

    public override void Show()
    {
        if (!IsLoaded || IsDestroyed || view.IsLive())
        {
            Report(AdReportKind.FailedToShow, "There is nothing to show");
            return;
        }

        view = SimulatedAdView.Make("ads/Card");
        view.Need<SimulatedAdView>().Tapped += Close;
        Report(AdReportKind.Opening);
        Report(AdReportKind.Impression);
        ReportPaid();
    }

    public override void Destroy()
    {
        base.Destroy();
        view?.Destroy();
    }

    private void Close()
    {
        view!.Destroy();
        if (isRewarded) Report(AdReportKind.EarnedReward);
        Report(AdReportKind.Closed);
    }
}
