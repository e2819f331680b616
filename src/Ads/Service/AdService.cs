using System.Collections;

namespace Pexil.Ads;

/// <summary>
/// Starts when remote values are there. From then on it looks every few seconds which wanted ad is missing, and loads it.
/// </summary>
public sealed class AdService : IAdService
{
    private const double OfflineSeconds = 10;

    private readonly IRoutineRunner routineRunner;
    private readonly ICommonAdSettings adSettings;
    private readonly IBannerAdEvents bannerAdEventsService;
    private readonly IReadOnlyList<IAdNetwork> adNetworks;
    private MultiAdUnitLoader? adLoader;
    private Routine? saverInstruction;
    private IInterstitialAd? interstitial;
    private IBannerAd? banner;
    private IRewardAd? rewardAd;
    private bool sdkInitialized, isBannerLoaderEnable;

    public AdService(IRoutineRunner routineRunner, ICommonAdSettings adSettings, IBannerAdEvents bannerAdEventsService, IReadOnlyList<IAdNetwork> adNetworks)
    {
        (this.routineRunner, this.adSettings, this.bannerAdEventsService, this.adNetworks) = (routineRunner, adSettings, bannerAdEventsService, adNetworks);
        RemoteConfig.Initialized += Initialize;
    }

    public AdSizeType BannerSize { get; set; }
    public BannerPosition BannerPosition { get; set; }

    public bool IsBannerAdShowing { get; private set; }

    // A network may end an ad that waits here, as when a banner fails to renew itself.
    private IInterstitialAd? Interstitial => Usable(interstitial);
    private IBannerAd? Banner => Usable(banner);
    private IRewardAd? Reward => Usable(rewardAd);

    private bool CanLoadAd => sdkInitialized && Device.IsOnline;

    public bool IsReadyAd(AdType adType)
    {
        isBannerLoaderEnable = true;
        if (!sdkInitialized) return false;
        StartAdvertisingSaver();
        IAd? ad = adType switch
        {
            AdType.Banner => Banner,
            AdType.Interstitial => Interstitial,
            AdType.Rewarded => Reward,
            _ => throw new ArgumentOutOfRangeException(nameof(adType)),
        };
        if (ad is null) LoadAd(adType);
        return ad is not null;
    }

    public bool ShowAd(AdType adType)
    {
        isBannerLoaderEnable = true;
        IAd? ad;
        switch (adType)
        {
            case AdType.Banner:
                IsBannerAdShowing = true;
                ad = Banner;
                break;
            case AdType.Interstitial:
                (ad, interstitial) = (Interstitial, null);
                break;
            case AdType.Rewarded:
                (ad, rewardAd) = (Reward, null);
                break;
            case AdType.None: throw new ArgumentException(null);
            default: throw new ArgumentOutOfRangeException(nameof(adType));
        }

        if (ad is null) LoadAd(adType);
        else ad.Show();
        return ad is not null;
    }

    public void HideBanner()
    {
        IsBannerAdShowing = false;
        Banner?.Hide();
    }

    public float GetBannerHeightInPixels() => Measure(AdKeys.BannerHeightInPixels, Banner?.HeightInPixels);

    public float GetBannerWidthInPixels() => Measure(AdKeys.BannerWidthInPixels, Banner?.WidthInPixels);

    public void ApplicationPauseChanged(bool isPaused) { }

    private static T? Usable<T>(T? ad) where T : class, IAd => ad is { AdEntityState: not AdEntityState.Destroyed } ? ad : null;

    private static float Measure(string key, float? pixels)
    {
        if (pixels is { } known) LocalPrefs.SetFloat(key, known);
        return pixels ?? LocalPrefs.GetFloat(key, -1);
    }

    private void Initialize()
    {
        adSettings.Initialize();
        var checker = new AdNetworkHealthCheckerService(routineRunner, adSettings, adNetworks);
        checker.InitializationComplete += (_, _) =>
        {
            sdkInitialized = true;
            StartAdvertisingSaver();
        };
        checker.Start();
        adLoader = new(routineRunner, adSettings, adNetworks, bannerAdEventsService);
    }

    private void StartAdvertisingSaver() => saverInstruction ??= routineRunner.StartRoutine(LoadAds());

    private IEnumerator LoadAds()
    {
        while (true)
        {
            var isOnline = Device.IsOnline;
            if (isOnline)
            {
                if (Interstitial is null) LoadAd(AdType.Interstitial);
                if (Banner is null) LoadAd(AdType.Banner);
                if (Reward is null) LoadAd(AdType.Rewarded);
            }

            // Settings without a time limit must not have failing networks asked in every frame.
            yield return Wait.RealSeconds(isOnline ? Math.Max(adSettings.AdLoadTimeout, 1) : OfflineSeconds);
        }
    }

    private void LoadAd(AdType adType)
    {
        // Whether a kind is wanted at all is asked first: in a game without ads nothing else is.
        var isWanted = adType switch
        {
            AdType.Banner => adSettings.BannerEnable && isBannerLoaderEnable,
            AdType.Interstitial => adSettings.InterstitialEnable,
            _ => adSettings.RewardEnable,
        };
        if (!isWanted || !adSettings.ReadyToShowAd || !CanLoadAd) return;
        switch (adType)
        {
            case AdType.Banner: adLoader!.LoadBannerAd(BannerCompleteLoad, Banner?.UnitId); break;
            case AdType.Interstitial: adLoader!.LoadInterstitialAd(ad => interstitial = ad); break;
            default: adLoader!.LoadRewardAd(ad => rewardAd = ad); break;
        }
    }

    private void BannerCompleteLoad(IBannerAd? ad)
    {
        if (ad is not null)
        {
            if (Banner is { } oldBanner)
            {
                oldBanner.Hide();
                oldBanner.Destroy();
            }

            banner = ad;
        }

        if (IsBannerAdShowing) Banner?.Show();
        else Banner?.Hide();
    }
}
