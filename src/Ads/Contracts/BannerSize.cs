namespace Pexil.Ads;

/// <summary>The size of banner that the game asks for.</summary>
public class BannerSize
{
    protected BannerSize(BannerAdSize bannerType, AdSizeType size) => (BannerType, Size) = (bannerType, size);

    public BannerAdSize BannerType { get; }
    public AdSizeType Size { get; }

    public static implicit operator BannerSize(BannerAdSize size) => new(size, AdSizeType.Standard);
}

/// <summary>As high as the network finds right for a width; −1 is the whole picture's.</summary>
public sealed class AdaptiveBannerSize(int width = -1, int height = 0, AdSizeType adSize = AdSizeType.Adaptive) : BannerSize(BannerAdSize.Adaptive, adSize)
{
    public int Width => width;
    public int Height => height;
}

/// <summary>How the game wants its banners.</summary>
public interface IAdDisplayOptions
{
    BannerSize BannerAdSize { get; }
    BannerPosition BannerPosition { get; }
    Color BannerBackgroundColor { get; }
}

public sealed class DefaultAdDisplayOptions : IAdDisplayOptions
{
    public static readonly Color DefaultColor = new(0, 0, 0, 0);

    public DefaultAdDisplayOptions() =>
        LogFactory.CreateFor<DefaultAdDisplayOptions>().Warning("Remember that you are using default implementation of IAdNetworkSettings");

    public BannerSize BannerAdSize => new AdaptiveBannerSize();
    public BannerPosition BannerPosition => BannerPosition.Bottom;
    public Color BannerBackgroundColor => DefaultColor;
}
