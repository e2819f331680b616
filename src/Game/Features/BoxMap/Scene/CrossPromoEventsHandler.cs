namespace Pexil.Game;

/// <summary>The belt stands still behind an open banner of another app.</summary>
public sealed class CrossPromoEventsHandler : IDisposable
{
    private readonly ConveyorScrollerModules conveyorScrollerModules;

    public CrossPromoEventsHandler(ConveyorScrollerModules conveyorScrollerModules)
    {
        this.conveyorScrollerModules = conveyorScrollerModules;
        CrossManager.BannerOpened += LockScrollerAndPagination;
        CrossManager.BannerClosed += UnlockScrollerAndPagination;
    }

    public void Dispose()
    {
        CrossManager.BannerOpened -= LockScrollerAndPagination;
        CrossManager.BannerClosed -= UnlockScrollerAndPagination;
    }

    private void LockScrollerAndPagination(object? sender, PromoItemEventArgs args)
    {
        if (CPRemoteSettings.GetEnableCustomBannerAnalyticsValue(true)) conveyorScrollerModules.Scroller.Lock();
    }

    private void UnlockScrollerAndPagination(object? sender, PromoItemEventArgs args) => conveyorScrollerModules.Scroller.Unlock();
}
