namespace Pexil.Ads;

/// <summary>Where ads come from. Only one that is ready is asked for any.</summary>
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

/// <summary>Read afresh at every round of loading: a catalogue may come later.</summary>
public interface IAdUnitConfiguration
{
    IEnumerable<AdUnitId> InterstitialIds { get; }
    IEnumerable<AdUnitId> BannerIds { get; }
    IEnumerable<AdUnitId> RewardIds { get; }
}
