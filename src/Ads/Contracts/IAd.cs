namespace Pexil.Ads;

/// <summary>One ad of a network, from its request to its end.</summary>
public interface IAd : IDisposable
{
    AdUnitId UnitId { get; }

    /// <summary>Names this very ad in events.</summary>
    string UniqueId { get; }

    AdEntityState AdEntityState { get; }
    LoadingTask Load(ICommonAdSettings adSettings);
    void Show();
}

public interface IBannerAdDescription
{
    BannerAdSize Size { get; }
    BannerPosition Position { get; }
    Color BackgroundColor { get; }
    float HeightInPixels { get; }
    float WidthInPixels { get; }
}

public interface IBannerAd : IAd, IBannerAdDescription
{
    void Hide();
    void SetPosition(BannerPosition position);
    void SetPosition(int x, int y);
    void Destroy();
}

public interface IInterstitialAd : IAd
{
    void Destroy();
}

public interface IRewardAd : IAd;
