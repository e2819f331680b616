namespace Pexil.Game;

/// <summary>Takes the banner away while a menu or another app's banner is open.</summary>
public sealed class AddHider : NarvoSceneComponent, IInitializable, IDisposable
{
    private ViewState viewState = null!;
    private AdvertisementService advertisementService = null!;
    private RateAppService rateAppService = null!;
    private bool crossPromoBannerOpenned;

    /// <summary>Lays the scene out anew when its picture gets more room, or less.</summary>
    public AspectRatioPresetsAggregator? AspectRatioPresetsAggregator;

    public BannerPlacement BannerPlacement = BannerPlacement.All;

    private bool IsCovered => viewState.IsAnyViewOpened || rateAppService.IsOpen || crossPromoBannerOpenned;

    [Inject]
    public void Construct(ViewState viewState, AdvertisementService advertisementService, RateAppService rateAppService) =>
        (this.viewState, this.advertisementService, this.rateAppService) = (viewState, advertisementService, rateAppService);

    public void Initialize()
    {
        viewState.OnViewOpened += HideBanner;
        viewState.OnViewClosed += ShowBanner;
        CrossManager.BannerOpened += CrossManagerOnBannerOpened;
        CrossManager.BannerClosed += CrossManagerOnBannerClosed;
        rateAppService.OnOpened += RateAppServiceOnOnOpened;
        rateAppService.OnClosed += RateAppServiceOnOnClosed;
    }

    public void Dispose()
    {
        viewState.OnViewOpened -= HideBanner;
        viewState.OnViewClosed -= ShowBanner;
        CrossManager.BannerOpened -= CrossManagerOnBannerOpened;
        CrossManager.BannerClosed -= CrossManagerOnBannerClosed;
        rateAppService.OnOpened -= RateAppServiceOnOnOpened;
        rateAppService.OnClosed -= RateAppServiceOnOnClosed;
    }

    private void HideBanner(object? sender, ViewStateEventArgs<ViewType, ViewSource> args) => Hide();
    private void ShowBanner(object? sender, ViewStateEventArgs<ViewType, ViewSource> args) => Show();
    private void RateAppServiceOnOnOpened(object? sender, EventArgs args) => Hide();
    private void RateAppServiceOnOnClosed(object? sender, EventArgs args) => Show();

    private void CrossManagerOnBannerOpened(object? sender, PromoItemEventArgs args)
    {
        crossPromoBannerOpenned = true;
        Hide();
    }

    private void CrossManagerOnBannerClosed(object? sender, PromoItemEventArgs args)
    {
        crossPromoBannerOpenned = false;
        Show();
    }

    private void Hide()
    {
        if (!IsCovered) return;
        advertisementService.HideBanner();
        LayOut();
    }

    private void Show()
    {
        if (IsCovered) return;
        advertisementService.ShowBanner(BannerPlacement);
        LayOut();
    }

    private void LayOut() => AspectRatioPresetsAggregator.Live()?.SetupLater().Forget();
}

public static class AddHiderInjectExtensions
{
    public static void BindAddHider(this Bindings container, AddHider addHider) => container.Instance(addHider).As<IInitializable, IDisposable>();
}
