namespace Pexil.Game;

/// <summary>What counts until remote configuration says otherwise. As shipped: no ads of any kind.</summary>
public sealed class DefaultAdSettings : DataAsset
{
    public List<AdUnitId> InterstitialIds = [], BannerIds = [], RewardId = [];
    public bool InterstitialEnable, BannerEnable, RewardEnable;

    public MainSettings MainSettings => new() { Interstitial = InterstitialEnable, Banner = BannerEnable, Reward = RewardEnable };
    public AdmobAdIds AdModIds => new() { Interstitial = [.. InterstitialIds], Banner = [.. BannerIds], Reward = [.. RewardId] };
}

/// <summary>Banners lie along the whole lower edge.</summary>
public sealed class CustomAdDisplayOptions(IAdSdk sdk) : IAdDisplayOptions
{
    public BannerSize BannerAdSize
    {
        get
        {
            // Measured for each banner: the window may have another size by then.
            var size = sdk.GetAdaptiveSize(Screen.Width);
            return new AdaptiveBannerSize(size.Width, size.Height);
        }
    }

    public BannerPosition BannerPosition => BannerPosition.Bottom;
    public Color BannerBackgroundColor => Color.White;
}

/// <summary>Gives the ad service as an <see cref="AdService"/>; null if another class is bound in its place.</summary>
public sealed class AdServiceInjectFactory(IAdService adService) : IFactory<AdService>
{
    public AdService Create() => (adService as AdService)!;
}
