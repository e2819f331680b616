namespace Pexil.Ads;

/// <summary>Where ads come from. A network is asked for ads only while it is ready.</summary>
public interface IAdNetwork
{
    string Alias { get; }
    NetworkStatus Status { get; }
    LoadingTask Initialize(ICommonAdSettings adSettings);
    IAdvertisementFactory AdvertisementFactory { get; }
    IAdUnitConfiguration AdUnitConfiguration { get; }
}

/// <summary>Makes ads, without loading them.</summary>
public interface IAdvertisementFactory
{
    IInterstitialAd CreateInterstitial(AdUnitId id);
    IBannerAd CreateBanner(AdUnitId id);
    IRewardAd CreateReward(AdUnitId id);
}

/// <summary>A network's ad units. They are read afresh at every round of loading: remote configuration may bring them later.</summary>
public interface IAdUnitConfiguration
{
    IEnumerable<AdUnitId> InterstitialIds { get; }
    IEnumerable<AdUnitId> BannerIds { get; }
    IEnumerable<AdUnitId> RewardIds { get; }
}
