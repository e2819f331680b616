namespace Pexil.ParentMenus;

/// <summary>What a parent did with a window.</summary>
public enum ATTWindowAnalyticsAction { Open = 0, No = 1, Agree = 2 }

/// <summary>The question about data collection was shown or answered.</summary>
public sealed class CloseDataCollectionEvent(ATTWindowAnalyticsAction action) : IAnalyticsEvent
{
    // The ninth letter is a Cyrillic one: back ends know the name so.
    public AnalyticsKey Key { get; } = new ZkvAnalyticsKey("pu", "allowTra\u0441king");

    public IDictionary<string, object?> ToDictionary() => new Dictionary<string, object?> { ["action"] = action };
}

/// <summary>The welcome was shown or confirmed.</summary>
public sealed class WelcomeParentsEvent(ATTWindowAnalyticsAction action) : IAnalyticsEvent
{
    public AnalyticsKey Key { get; } = new ZkvAnalyticsKey("pu", "terms");

    public IDictionary<string, object?> ToDictionary() => new Dictionary<string, object?> { ["action"] = action };
}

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
    public bool Enabled => switches.BannerEnabled && CanShow();

    public bool CanShow() => !appState.UIViewMode.HasFlag(OrunAppUIViewMode.AnalyticsATT) && dataCollection.CollectionEnabled is null;

    /// <summary>A parent who was not asked has not agreed: nothing is stored then.</summary>
    public bool Show(AnalyticsDataCollectionBannerSettings config, Action<AnalyticsDataCollectionBannerEventArgs>? callback) =>
        (config.Force || Enabled) && ForceShow(config, callback);

    public bool ForceShow(AnalyticsDataCollectionBannerSettings config, Action<AnalyticsDataCollectionBannerEventArgs>? callback)
    {
        if (!ui.ShowUI(config, Close)) return false;
        AnalyticsService.TrackEvent(new CloseDataCollectionEvent(ATTWindowAnalyticsAction.Open));
        return true;

        void Close(AnalyticsDataCollectionBannerEventArgs args)
        {
            dataCollection.SetAnalyticsCollection(args.Success);
            AnalyticsService.TrackEvent(new CloseDataCollectionEvent(args.Success ? ATTWindowAnalyticsAction.Agree : ATTWindowAnalyticsAction.No));
            callback?.Invoke(args);
        }
    }
}

/// <summary>Welcomes the parents. It asks nothing, and stores nothing.</summary>
public sealed class WelcomeParentsBanner(AppState appState, IWelcomeParentsUI ui, IAnalyticsBannerEnabled switches) : IWelcomeParentsBanner
{
    // Differs from the common switch in its first letter only.
    private static readonly AnalyticsKey Switch = new ZkvAnalyticsKey("pu", "EnablePrivacyBanner");

    public bool Enabled => CanShow();

    public bool CanShow() => switches.BannerEnabled && RemoteConfig.GetBool(Switch, true) && !appState.UIViewMode.HasFlag(OrunAppUIViewMode.AnalyticsATT);

    public bool Show(AnalyticsDataCollectionBannerSettings config, Action<MenuEventArgs>? callback) => (config.Force || CanShow()) && ForceShow(config, callback);

    public bool ForceShow(AnalyticsDataCollectionBannerSettings config, Action<MenuEventArgs>? callback)
    {
        if (!ui.ShowUI(config, Close)) return false;
        AnalyticsService.TrackEvent(new WelcomeParentsEvent(ATTWindowAnalyticsAction.Open));
        return true;

        void Close(MenuEventArgs args)
        {
            AnalyticsService.TrackEvent(new WelcomeParentsEvent(ATTWindowAnalyticsAction.Agree));
            callback?.Invoke(args);
        }
    }
}
