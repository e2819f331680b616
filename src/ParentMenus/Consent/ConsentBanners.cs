namespace Pexil.ParentMenus;

/// <summary>What a parent did with a window.</summary>
public enum ATTWindowAnalyticsAction { Open = 0, No = 1, Agree = 2 }

/// <summary>Whether parents may still be asked at all.</summary>
public interface IAnalyticsBannerEnabled
{
    bool BannerEnabled { get; }
}

/// <summary>Parents see the banner until they have chosen, unless a remote switch forbids it.</summary>
public sealed class DefaultAnalyticsBannerEnabled(AnalyticsDataCollection dataCollection) : IAnalyticsBannerEnabled
{
    private static readonly AnalyticsKey Switch = new ZkvAnalyticsKey("pu", "enablePrivacyBanner");

    public bool BannerEnabled => RemoteConfig.GetBool(Switch, true) && dataCollection.CollectionEnabled is null;
}

/// <summary>Asks a parent whether data may be collected.</summary>
public sealed class AnalyticsDataCollectionBanner(
    AppState appState, AnalyticsDataCollection dataCollection, IAnalyticsDataCollectionUI ui, IAnalyticsBannerEnabled switches) : IAnalyticsDataCollectionBanner
{
    // The ninth letter is a Cyrillic one: back ends know the name so.
    private static readonly AnalyticsKey CloseDataCollectionEvent = new ZkvAnalyticsKey("pu", "allowTra\u0441king");

    public bool Enabled => switches.BannerEnabled && CanShow();

    public bool CanShow() => !appState.UIViewMode.HasFlag(OrunAppUIViewMode.AnalyticsATT) && dataCollection.CollectionEnabled is null;

    /// <summary>A parent who was not asked has not agreed: nothing is stored then.</summary>
    public bool Show(AnalyticsDataCollectionBannerSettings config, Action<AnalyticsDataCollectionBannerEventArgs>? callback) =>
        (config.Force || Enabled) && ForceShow(config, callback);

    public bool ForceShow(AnalyticsDataCollectionBannerSettings config, Action<AnalyticsDataCollectionBannerEventArgs>? callback)
    {
        if (!ui.ShowUI(config, Close)) return false;
        CloseDataCollectionEvent.Send(ATTWindowAnalyticsAction.Open);
        return true;

        void Close(AnalyticsDataCollectionBannerEventArgs args)
        {
            dataCollection.SetAnalyticsCollection(args.Success);
            CloseDataCollectionEvent.Send(args.Success ? ATTWindowAnalyticsAction.Agree : ATTWindowAnalyticsAction.No);
            callback?.Invoke(args);
        }
    }
}

/// <summary>Welcomes the parents. It asks nothing, and stores nothing.</summary>
public sealed class WelcomeParentsBanner(AppState appState, IWelcomeParentsUI ui, IAnalyticsBannerEnabled switches) : IWelcomeParentsBanner
{
    private static readonly AnalyticsKey WelcomeParentsEvent = new ZkvAnalyticsKey("pu", "terms");

    // Differs from the common switch in its first letter only.
    private static readonly AnalyticsKey Switch = new ZkvAnalyticsKey("pu", "EnablePrivacyBanner");

    public bool Enabled => CanShow();

    public bool CanShow() => switches.BannerEnabled && RemoteConfig.GetBool(Switch, true) && !appState.UIViewMode.HasFlag(OrunAppUIViewMode.AnalyticsATT);

    public bool Show(AnalyticsDataCollectionBannerSettings config, Action<MenuEventArgs>? callback) => (config.Force || CanShow()) && ForceShow(config, callback);

    public bool ForceShow(AnalyticsDataCollectionBannerSettings config, Action<MenuEventArgs>? callback)
    {
        if (!ui.ShowUI(config, Close)) return false;
        WelcomeParentsEvent.Send(ATTWindowAnalyticsAction.Open);
        return true;

        void Close(MenuEventArgs args)
        {
            WelcomeParentsEvent.Send(ATTWindowAnalyticsAction.Agree);
            callback?.Invoke(args);
        }
    }
}

internal static class ConsentEvents
{
    public static void Send(this AnalyticsKey key, ATTWindowAnalyticsAction action) =>
        AnalyticsService.TrackEvent(key.ToStringWithoutStore(), new Dictionary<string, object?> { ["action"] = action });
}
