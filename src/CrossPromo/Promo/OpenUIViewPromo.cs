namespace Pexil.CrossPromo;

/// <summary>
/// The touch on an icon of another app: shows its banner, or leads to the app. The game stands still from <see cref="BannerOpened"/>
/// to <see cref="BannerClosed"/>, so each of the first is followed by one of the second, whatever came of the touch.
/// </summary>
public sealed class OpenUIViewPromo : ButtonWidget
{
    private const int AlwaysScrolls = 100;

    private static readonly ILog Log = LogFactory.CreateFor<OpenUIViewPromo>();

    /// <summary>What the last touch has opened, and has not ended yet.</summary>
    private enum Opened { Nothing, Gallery, Gate, App }

    private Opened opened;
    private PromoIconCopy? icon;

    static OpenUIViewPromo() => Statics.Begin(() => lockPromoTouches = false);

    /// <summary>No icon of another app takes a touch.</summary>
    public static bool lockPromoTouches { get; set; }

    public event EventHandler<PromoItemEventArgs>? Clicked;
    public event EventHandler<PromoItemEventArgs>? BannerOpened;
    public event EventHandler<PromoItemEventArgs>? BannerClosed;
    public new event EventHandler<PromoItemEventArgs>? Destroyed;

    private AppStoreProxy StoreProxy { get; set; } = null!;

    private static AppState AppState => AppState.instance!;

    private bool IsLocked => !icon.IsLive() || AppState.IsShowUIView || AppState.lockWidgets;

    private static bool IsGalleryEnabled => CPRemoteSettings.GetEnableCustomBannerAnalyticsValue();
    private static int MaxGalleryPositions => CPRemoteSettings.GetPositionScrollValue();

    /// <summary>The first icons open a gallery of all apps, those behind them a banner of their own.</summary>
    private bool IsSingleBanner => MaxGalleryPositions <= 0 || MaxGalleryPositions < AlwaysScrolls && MaxGalleryPositions < icon!.PositionForAnalytics;

    protected override void DoAwake()
    {
        icon = Owner.GetInParents<PromoIconCopy>();
        StoreProxy = IPromoFront.Current!.AppStoreProxy;
        Messages.Subscribe(OrunAppUIViewEvent.CloseUIView, OnCloseUIView);
        Messages.Subscribe("ov_pgSuccess", OnParentalGateSuccess);
        Messages.Subscribe("ov_pgReject", OnParentalGateClose);
        Messages.Subscribe("ov_pgClose", OnParentalGateClose);
        StoreProxy.ReturnFromStore += OnReturnFromStore;
    }

    protected override bool DoBreakTouch()
    {
        if (IsLocked || lockPromoTouches || base.DoBreakTouch()) return true;
        Raise(Clicked, icon!.Owner);
        return false;
    }

    protected override void DoTouch()
    {
        if (IsLocked || !widgetSettings.canExecute) return;
        icon!.SendAnalytics("touch");
        // What the last touch has opened may not have been closed yet.
        End(opened);
        if (IsGalleryEnabled && IPromoFront.Current!.ShowCrossPromoGallery(icon.appTag, IsSingleBanner))
        {
            opened = Opened.Gallery;
            Raise(BannerOpened);
        }
        else
        {
            opened = Opened.App;
            Raise(BannerOpened);
            OpenApp();
        }
    }

    protected override void DoDestroy()
    {
        Messages.Unsubscribe(OrunAppUIViewEvent.CloseUIView, OnCloseUIView);
        Messages.Unsubscribe("ov_pgSuccess", OnParentalGateSuccess);
        Messages.Unsubscribe("ov_pgReject", OnParentalGateClose);
        Messages.Unsubscribe("ov_pgClose", OnParentalGateClose);
        StoreProxy.ReturnFromStore -= OnReturnFromStore;
        // The icon goes with its map, and nobody else would close the gallery.
        if (opened == Opened.Gallery) IPromoFront.Current?.CloseGallery();
        End(opened);
        Raise(Destroyed);
    }

    private void OpenApp()
    {
        try
        {
            StoreProxy.OpenApp(icon!.appTag, CPAnalytics.BannerCustomEvent, OrunAppReferalsSource.Cross, null);
        }
        finally
        {
            if (AppState.IsShowParentalGate) opened = Opened.Gate;
            else if (!StoreProxy.waitForComeBack) End(Opened.App);
        }
    }

    private void OnCloseUIView(OrunAppUIViewMode mode)
    {
        if (mode == OrunAppUIViewMode.CrossPromotionView) End(Opened.Gallery);
    }

    private void OnParentalGateClose() => End(Opened.Gate);

    // A grown-up has passed the parental gate: the store proxy opens the store's page now.
    private void OnParentalGateSuccess()
    {
        if (opened == Opened.Gate) opened = Opened.App;
    }

    private void OnReturnFromStore(object? sender, EventArgs args) => End(Opened.App);

    private void End(Opened kind)
    {
        if (opened != kind || kind == Opened.Nothing) return;
        opened = Opened.Nothing;
        Raise(BannerClosed);
    }

    private void Raise(EventHandler<PromoItemEventArgs>? listeners, SceneObject? itemObject = null) =>
        listeners.Invoke(this, new(icon?.appTag ?? "", itemObject), Log);
}
