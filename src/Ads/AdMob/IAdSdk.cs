namespace Pexil.Ads;

/// <summary>The ad network's own software, as far as the game uses it. It reports on the main thread.</summary>
public interface IAdSdk
{
    /// <summary>Holds for all requests from now on.</summary>
    AdRequestConfiguration? Configuration { get; set; }

    /// <summary>The callback gets the state of each adapter by its name.</summary>
    void Initialize(Action<IReadOnlyDictionary<string, AdAdapterStatus>> onComplete);

    /// <summary>The size in pixels of a banner of that width; −1 is the whole picture's. Answers before anything is initialised.</summary>
    AdSize GetAdaptiveSize(int width);

    ISdkBanner CreateBanner(string unitId, AdSize size, BannerPosition position);
    ISdkAd CreateInterstitial(string unitId);
    ISdkAd CreateRewarded(string unitId);
}

/// <summary>ForChild and ForUnderAge are true or null: a tag that doesn't apply is left out of the requests.</summary>
public sealed record AdRequestConfiguration(IReadOnlyList<string> TestDevices, bool? ForChild, bool? ForUnderAge, string HighestRating);

public sealed record AdAdapterStatus(bool IsReady, string Description, int Latency);

public sealed record AdRequest(IReadOnlyDictionary<string, string> Extras);

public readonly record struct AdSize(int Width, int Height)
{
    /// <summary>The banner stays as wide as the picture when that changes its size.</summary>
    public bool IsFullWidth { get; init; }
}

/// <summary>An ad as the network has it.</summary>
public interface ISdkAd
{
    event Action<AdReport>? Reported;

    /// <summary>Which of the network's partners filled it.</summary>
    string MediationAdapterClassName { get; }

    void Load(AdRequest request);
    void Show();
    void Destroy();
}

public interface ISdkBanner : ISdkAd
{
    Vector2 SizeInPixels { get; }
    void Hide();
    void MoveTo(BannerPosition position);
    void MoveTo(int x, int y);
}

public enum AdReportKind { Loaded, FailedToLoad, Opening, Closed, Impression, Paid, EarnedReward, FailedToShow }

public sealed record AdReport(AdReportKind Kind, string Error = "", string ResponseInfo = "", AdValue? Value = null);

public enum AdValuePrecision { Unknown, Estimated, PublisherProvided, Precise }

public sealed record AdValue(long Amount, string CurrencyCode, AdValuePrecision Precision);
