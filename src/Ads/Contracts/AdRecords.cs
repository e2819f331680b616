namespace Pexil.Ads;

// MainSettings, AdRestrictions, AdOptionalSettings and AdIds are one remote value each. A new instance holds the defaults.

/// <summary>Which kinds of ads the game asks for.</summary>
public sealed class MainSettings
{
    public bool Interstitial, Reward, Banner;
}

public sealed class AdRestrictions
{
    public bool ForChild = true;
    public string ContentRating = nameof(DigitalContentLabel.G);
    public bool ForUnderAge = true;
}

public sealed class AdOptionalSettings
{
    /// <summary>There are no ads before this start of the game.</summary>
    public int CountStart;

    /// <summary>Seconds that one ad may take to load, and between two rounds of loading.</summary>
    public int AdLoadTimeout = 10;

    public int DelayForRepeatLoad = 30, DelayAfterSuccessfulLoad = 10;
    public string[] TestIds = [];
}

/// <summary>A network's catalogue of places for ads.</summary>
public class AdIds
{
    public string App = "";
    public AdUnitId[] Interstitial = [], Banner = [], Reward = [];
}

public sealed class AdUnitId
{
    public string Id = "";

    /// <summary>Lower ones are tried first.</summary>
    public int Rating;

    public string? ChildDirected;
}

/// <summary>Names a value or an event of the ads.</summary>
public sealed class AdvertisementAnalyticsKey(string action) : ZkvAnalyticsKey(AdKeys.AnalyticsTopic, action);

public static class AdKeys
{
    public const string AnalyticsTopic = "ad";
    public const string CountOfStartGame = "ad_CountOfStartGame";
    public const string BannerHeightInPixels = "ad_bannerHeightInPixels";
    public const string BannerWidthInPixels = "ad_bannerWidthInPixels";

    public static readonly AnalyticsKey RemoteAdMainSettings = new AdvertisementAnalyticsKey("mainSettings");
    public static readonly AnalyticsKey RemoteAdRestrictions = new AdvertisementAnalyticsKey("restrictions");
    public static readonly AnalyticsKey RemoteAdOptionalSettings = new AdvertisementAnalyticsKey("optionalSettings");
}
