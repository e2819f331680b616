namespace Pexil.Ads;

/// <summary>Renews itself from time to time, and counts as another ad each time.</summary>
public sealed class BannerAd(
    AdUnitId unitId, ISdkBanner banner, BannerAdSize size, BannerPosition position, IAdEventsHandler adEventsHandler, IBannerEventsHandler bannerEventsHandler)
    : AdMobAd(unitId, banner, adEventsHandler), IBannerAd
{
    private bool isFirstLoad = true;

    public BannerAdSize Size => size;

    /// <summary>Where the banner was at first: moving it doesn't change this.</summary>
    public BannerPosition Position => position;

    public Color BackgroundColor => DefaultAdDisplayOptions.DefaultColor;
    public float HeightInPixels => banner.SizeInPixels.Y;
    public float WidthInPixels => banner.SizeInPixels.X;

    public override void Show()
    {
        bannerEventsHandler.HandleBannerAdShowing(this, Args());
        base.Show();
    }

    public void Hide()
    {
        bannerEventsHandler.HandleBannerAdHiding(this, Args());
        banner.Hide();
    }

    public void SetPosition(BannerPosition position) => banner.MoveTo(position.ToAdMobAdPosition());

    public void SetPosition(int x, int y) => banner.MoveTo(x, y);

    protected override void Handle(AdReport report)
    {
        base.Handle(report);
        // A banner only opens when it is tapped, and no other report tells of the tap.
        if (report.Kind == AdReportKind.Opening) bannerEventsHandler.HandleBannerAdClicked(this, Args());
    }

    protected override void HandleLoaded()
    {
        UniqueId = Guid.NewGuid().ToString();
        var args = Args();
        if (!isFirstLoad) args.TimeFromRequest = Clock.UtcNow.Ticks;
        bannerEventsHandler.HandleBannerAdLoaded(this, args);
        isFirstLoad = false;
    }

    protected override void HandleFailedToLoad(AdEventArgs args) => bannerEventsHandler.HandleBannerAdFailedToLoad(this, args);

    protected override void HandlePaid(RevenueAdEventArgs args) => bannerEventsHandler.HandleBannerAdPaid(this, args);
}
