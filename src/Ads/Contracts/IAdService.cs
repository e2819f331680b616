namespace Pexil.Ads;

/// <summary>Keeps at most one ad of each kind ready, and shows it.</summary>
public interface IAdService
{
    AdSizeType BannerSize { get; set; }
    BannerPosition BannerPosition { get; set; }

    /// <summary>Whether the game wants a banner to be seen. One that loads later keeps to that.</summary>
    bool IsBannerAdShowing { get; }

    /// <summary>When none is ready, one is loaded.</summary>
    bool IsReadyAd(AdType adType);

    /// <summary>Whether there was one to show. When not, one is loaded; a banner then appears by itself.</summary>
    bool ShowAd(AdType adType);

    void HideBanner();

    /// <summary>Of the present banner, or else of the last one that there was; −1 before the first.</summary>
    float GetBannerHeightInPixels();

    float GetBannerWidthInPixels();
    void ApplicationPauseChanged(bool isPaused);
}

public interface ICommonAdSettings
{
    bool ReadyToShowAd { get; }
    bool BannerEnable { get; }
    bool InterstitialEnable { get; }
    bool RewardEnable { get; }
    IEnumerable<string> TestDeviceIds { get; }
    bool ForChild { get; }
    bool ForUnderAge { get; }
    string ContentRating { get; }

    /// <summary>In seconds.</summary>
    float AdLoadTimeout { get; }

    int DelayAfterSuccessfulLoad { get; }
    float DelayForRepeatLoad { get; }

    /// <summary>Counts this start of the game.</summary>
    void Initialize();
}
