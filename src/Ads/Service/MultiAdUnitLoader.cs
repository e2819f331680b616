using System.Collections;

namespace Pexil.Ads;

/// <summary>One place for an ad that a round of loading may try.</summary>
public sealed record LoaderAdUnit(string AdNetworkId, AdUnitId UnitId, Func<AdUnitId, IAd> Factory);

/// <summary>A request is dropped, and never answered, while its kind is being loaded.</summary>
public interface IMultiLoader
{
    void LoadInterstitialAd(Action<IInterstitialAd?> onCompleteLoad);

    /// <summary>Tries only what is rated better than the banner that there is.</summary>
    void LoadBannerAd(Action<IBannerAd?> onCompleteLoad, AdUnitId? bannerUnitId);

    void LoadRewardAd(Action<IRewardAd?> onCompleteLoad);
}

/// <summary>
/// Tries the units of all ready networks one after another, the best rated first, until one gives an ad in time.
/// An ad that is late is kept, and the next round takes it.
/// </summary>
public sealed class MultiAdUnitLoader : IMultiLoader
{
    private readonly ILog log = LogFactory.CreateFor<MultiAdUnitLoader>(AdLog.Tag);
    private readonly Dictionary<AdType, Routine?> loaders = [];

    // Ads that have failed or are late, by kind and unit: a catalogue may name one unit under two kinds.
    private readonly Dictionary<(AdType, string), IAd> loadingPool = [];
    private readonly IRoutineRunner routineRunner;
    private readonly ICommonAdSettings adSettings;
    private readonly IReadOnlyList<IAdNetwork> adNetworks;

    public MultiAdUnitLoader(IRoutineRunner routineRunner, ICommonAdSettings adSettings, IReadOnlyList<IAdNetwork> adNetworks, IBannerAdEvents bannerAdEvents)
    {
        (this.routineRunner, this.adSettings, this.adNetworks) = (routineRunner, adSettings, adNetworks);
        bannerAdEvents.BannerAdLoaded += HideLateBanner;
    }

    public void LoadInterstitialAd(Action<IInterstitialAd?> onCompleteLoad) =>
        Start(AdType.Interstitial, Units(c => c.InterstitialIds, f => f.CreateInterstitial), onCompleteLoad);

    public void LoadBannerAd(Action<IBannerAd?> onCompleteLoad, AdUnitId? bannerUnitId) =>
        Start(AdType.Banner, Units(c => c.BannerIds, f => f.CreateBanner).TakeWhile(u => bannerUnitId is null || u.UnitId.Id != bannerUnitId.Id), onCompleteLoad);

    public void LoadRewardAd(Action<IRewardAd?> onCompleteLoad) =>
        Start(AdType.Rewarded, Units(c => c.RewardIds, f => f.CreateReward), onCompleteLoad);

    // Equal ratings keep the order of the networks and of their lists.
    private IEnumerable<LoaderAdUnit> Units(Func<IAdUnitConfiguration, IEnumerable<AdUnitId>> ids, Func<IAdvertisementFactory, Func<AdUnitId, IAd>> factory) =>
        adNetworks.Where(n => n.Status == NetworkStatus.IsReady)
            .SelectMany(n => ids(n.AdUnitConfiguration).Select(id => new LoaderAdUnit(n.Alias, id, factory(n.AdvertisementFactory))))
            .OrderBy(u => u.UnitId.Rating);

    private void Start<T>(AdType kind, IEnumerable<LoaderAdUnit> units, Action<T?> onCompleteLoad) where T : class, IAd
    {
        if (loaders.GetValueOrDefault(kind) is { IsRunning: true }) return;
        loaders[kind] = routineRunner.StartRoutine(Load(kind, units, onCompleteLoad));
    }

    private IEnumerator Load<T>(AdType kind, IEnumerable<LoaderAdUnit> units, Action<T?> onCompleteLoad) where T : class, IAd
    {
        foreach (var unit in units)
        {
            var key = (kind, unit.UnitId.Id);
            if (loadingPool.TryGetValue(key, out var earlierAd))
            {
                if (earlierAd.AdEntityState is AdEntityState.Loaded or AdEntityState.Destroyed) loadingPool.Remove(key);
                if (earlierAd.AdEntityState != AdEntityState.Loaded) continue;
                onCompleteLoad((T)earlierAd);
                log.Debug("Loaded {0} ad with uid = {1} on network = {2} from cache", typeof(T), unit.UnitId.Id, unit.AdNetworkId);
                yield break;
            }

            log.Debug("Attempting to load {0} ad with uid = {1} on network = {2}", typeof(T), unit.UnitId.Id, unit.AdNetworkId);
            var begin = Clock.RealTime;
            var ad = (T)unit.Factory(unit.UnitId);
            var task = ad.Load(adSettings);
            task.CancelAfter(adSettings.AdLoadTimeout);
            yield return task;
            log.Debug("Attempting to load {0} ad with uid = {1} on network = {2} ended with result {3}, time to run {4}",
                typeof(T), unit.UnitId.Id, unit.AdNetworkId, task.Status, (float)(Clock.RealTime - begin));
            if (task.Status == InstructionStatus.Completed)
            {
                onCompleteLoad(ad);
                yield break;
            }

            loadingPool[key] = ad;
        }

        onCompleteLoad(null);
    }

    private void HideLateBanner(object? sender, AdEventArgs args)
    {
        if (sender is not IBannerAd banner || !loadingPool.ContainsValue(banner)) return;
        log.Info("Banner " + banner.UniqueId + " loaded in cache");
        banner.Hide();
    }
}
