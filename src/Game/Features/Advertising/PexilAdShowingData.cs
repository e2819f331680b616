namespace Pexil.Game;

/// <summary>Where interstitials may come, and after how many games: the first, and each further one.</summary>
public sealed class AdvertisementSettingsConfig
{
    public Dictionary<InterstitialPlacement, bool> Placements = [];
    public int GameFirstShow, GameNextShow;
}

public sealed class PexilAdShowingData : JsonDataAsset, IAdShowingData<InterstitialPlacement, BannerPlacement>
{
    private AdvertisementSettingsConfig? settings;

    /// <summary>The built-in ones until remote configuration has spoken, read when first needed.</summary>
    public AdvertisementSettingsConfig Settings
    {
        get => settings ??= Parse(RemotesData.AdvertisementConfig.InterstitialPlacements.DefaultValue);
        set => settings = value;
    }

    protected override object? ItemForJson
    {
        get => Settings;
        set => Settings = value as AdvertisementSettingsConfig ?? Settings;
    }

    public bool IsInterstitialEnabledForPlacement(InterstitialPlacement placement) => Settings.Placements.GetValueOrDefault(placement);

    public bool IsBannerEnabledForPlacement(BannerPlacement placement) => true;

    public static AdvertisementSettingsConfig Parse(string text) =>
        Json.ReadRemote<AdvertisementSettingsConfig>(text) ?? throw new FormatException("the document is empty");
}

public sealed class InterstitialShowSettingsRemoteSetter : RemoteSetter<string>
{
    private PexilAdShowingData adShowingData = null!;

    [Inject]
    public void Construct(PexilAdShowingData adShowingData) => this.adShowingData = adShowingData;

    protected override string RemoteValue => RemotesData.AdvertisementConfig.InterstitialPlacements.Value;
    protected override string DefaultValue => RemotesData.AdvertisementConfig.InterstitialPlacements.DefaultValue;
    protected override void SetupFromRemotes(string value) => adShowingData.Settings = PexilAdShowingData.Parse(value);
}
