namespace Pexil.CrossPromo;

/// <summary>The order counts: an app is as far as the less advanced of its two parts.</summary>
public enum DownloadState { NotStarted = 0, InProgress = 1, Invalid = 2, Failed = 3, Succeeded = 4 }

/// <summary>A promoted app in one language: what has been loaded of its icon and its banner.</summary>
public sealed class CrossItem(OrunAppUILang language) : IDisposable
{
    private DownloadState iconState, bannerState;

    public AppBundleInfo BundleInfo { get; set; } = null!;
    public OrunAppUILang Language => language;
    public PromoIconOriginal? Icon { get; set; }
    public PromoBannerOriginal? Banner { get; set; }
    public bool IsDisposed { get; private set; }

    /// <summary>An icon that is gone can be loaded again; so can a banner.</summary>
    public DownloadState IconState
    {
        get => iconState = EvaluateState(iconState, Icon);
        set => iconState = value;
    }

    public DownloadState BannerState
    {
        get => bannerState = EvaluateState(bannerState, Banner);
        set => bannerState = value;
    }

    public DownloadState State => (DownloadState)Math.Min((int)IconState, (int)BannerState);

    /// <summary>Nothing more will be loaded, whatever came of it.</summary>
    public bool IsFinished => State > DownloadState.InProgress;

    public bool IsReady => State == DownloadState.Succeeded;
    public bool IsUsable => Icon.IsLive() && Banner.IsLive();

    public string AppTag => BundleInfo.AppTag;
    public string IconBundleName => BundleInfo.GetIconBundleName(language);
    public string BannerBundleName => CrossPromoStateController.instance?.GetBannerBundleName(AppTag, language) ?? "";

    public void Dispose()
    {
        // The icon takes a banner along that is ready.
        Icon.Live()?.Unload();
        Banner.Live()?.Owner.Destroy();
        IsDisposed = true;
    }

    private static DownloadState EvaluateState(DownloadState state, PromoTemplateOriginal? original) =>
        state == DownloadState.Succeeded && !original.IsLive() ? DownloadState.NotStarted : state;
}
