namespace Pexil.Ads;

public sealed class AdmobAdvertisementFactory(
    IAdSdk sdk, IAdDisplayOptions displayOptions, IAdEventsHandler adEventsHandler, IBannerEventsHandler bannerEventsHandler,
    IInterstitialEventsHandler interstitialEventsHandler, IRewardEventsHandler rewardEventsHandler) : IAdvertisementFactory
{
    public IInterstitialAd CreateInterstitial(AdUnitId id) => new InterstitialAd(id, sdk.CreateInterstitial(id.Id), adEventsHandler, interstitialEventsHandler);

    public IBannerAd CreateBanner(AdUnitId id)
    {
        var (size, position) = (displayOptions.BannerAdSize, displayOptions.BannerPosition);
        var banner = sdk.CreateBanner(id.Id, size.ToAdMobAdSize(sdk), position.ToAdMobAdPosition());
        return new BannerAd(id, banner, size.BannerType, position, adEventsHandler, bannerEventsHandler);
    }

    public IRewardAd CreateReward(AdUnitId id) => new RewardAd(id, sdk.CreateRewarded(id.Id), adEventsHandler, rewardEventsHandler);
}

public static class BannerEnumsExtensions
{
    public static AdSize ToAdMobAdSize(this BannerSize self, IAdSdk sdk) => (self, self.BannerType) switch
    {
        (AdaptiveBannerSize adaptive, _) => sdk.GetAdaptiveSize(adaptive.Width),
        (_, BannerAdSize.Banner) => new(320, 50),
        (_, BannerAdSize.MediumRectangle) => new(300, 250),
        (_, BannerAdSize.IABBanner) => new(468, 60),
        (_, BannerAdSize.Leaderboard) => new(728, 90),
        (_, BannerAdSize.SmartBanner) => sdk.GetAdaptiveSize(-1),
        _ => throw new ArgumentOutOfRangeException(nameof(self)),
    };

    /// <summary>The game and the network number the positions alike.</summary>
    public static BannerPosition ToAdMobAdPosition(this BannerPosition self) =>
        Enum.IsDefined(self) ? self : throw new ArgumentOutOfRangeException(nameof(self));
}
