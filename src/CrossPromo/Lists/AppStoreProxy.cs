using System.Collections;

namespace Pexil.CrossPromo;

/// <summary>Where a trip out of the game went.</summary>
public enum ComeBackSource { StorePage = 0, StoreApp = 1, InstalledApp = 2 }

/// <summary>The one place where cross-promotion leaves the game, and notices when somebody comes back.</summary>
public sealed class AppStoreProxy : Component
{
    // Real seconds in which a page that opens takes the window's focus.
    private const double TimeToLeave = 2;

    private static readonly ILog Log = LogFactory.CreateFor<AppStoreProxy>();

    private static readonly string
        openLinkEventPrefsKey = CPLocalPrefs.CreateKey("openLinkEvent"),
        openLinkSourcePrefsKey = CPLocalPrefs.CreateKey("openLinkSource"),
        openLinkAliasPrefsKey = CPLocalPrefs.CreateKey("openLinkApp"),
        openLinkTagPrefsKey = CPLocalPrefs.CreateKey("openLinkTag"),
        openLinkTimePrefsKey = CPLocalPrefs.CreateKey("openLinkTime");

    private ComeBackSource comeBackSource;
    private Routine? departure;

    static AppStoreProxy() => Statics.Begin(() => StoreOpened = null);

    public static event Action<AppIdentifierInfo>? StoreOpened;

    /// <summary>Somebody is back from the store or from another app, or has never got there.</summary>
    public event EventHandler<EventArgs>? ReturnFromStore;

    public PromoSettings? PromoSettings { get; private set; }

    /// <summary>A trip has begun; <see cref="ReturnFromStore"/> will end it.</summary>
    public bool waitForComeBack { get; private set; }

    private static AppsIdentifiersContoller AppsIdentifiers => AppsIdentifiersContoller.instance!;

    public void Init(PromoSettings settings) => PromoSettings = settings;

    /// <summary>Starts the app, or opens its page in the store. False if nobody knows it.</summary>
    public bool OpenApp(string? appTag, string eventName, OrunAppReferalsSource referralSource, string? iconTag)
    {
        if (string.IsNullOrEmpty(appTag)) return false;
        SendAnalytics(eventName, "request", appTag, null, iconTag);
        if (!AppsIdentifiers.TryGetAppInfoByTag(appTag, out var entry))
        {
            SendAnalytics(eventName, "requestFailed", appTag, null, null);
            return false;
        }

        if (entry.ItemType == StoreItemType.App)
        {
            AppsIdentifiers.TryGetAppInfoByTag(AppsIdentifiersContoller.GetTagOfPaidVersionOfTheApp(appTag), out var paid);
            if (OpenInstalled(paid, appTag, eventName, iconTag) || OpenInstalled(entry, appTag, eventName, iconTag)) return true;
        }

        if (CPRemoteSettings.GetEnablePgBeforeAsvValue()) ParentalGate.GateService.CreateUIView(_ => OpenStore(entry, eventName, referralSource, iconTag));
        else OpenStore(entry, eventName, referralSource, iconTag);
        return true;
    }

    public void SendAnalytics(string eventName, string action, string? appTag, string? appAlias, string? iconTag)
    {
        var data = new Dictionary<string, object?> { ["action"] = action, ["tag"] = appTag };
        if (!string.IsNullOrEmpty(appAlias) && appAlias != appTag) data["app"] = appAlias;
        if (!string.IsNullOrEmpty(iconTag)) data["appIcon"] = iconTag;
        CPAnalytics.SendEvent(eventName, data, PromoSettings?.promoUsageLog.analytics);
        if (action.Contains("open", StringComparison.Ordinal)) NoteTrip(eventName, appTag, appAlias);
    }

    /// <summary>The store's pages cannot be loaded ahead here.</summary>
    public void PreloadAppStoreViewer(string appTag) { }

    // The game may have been closed while the store was open: then its next start counts as the return.
    protected override void Wake() => SendComeBackAnalytics();

    protected override void Paused(bool paused)
    {
        departure?.Stop();
        if (paused) return;
        SendComeBackAnalytics();
        if (waitForComeBack) TellReturn();
    }

    private bool OpenInstalled(AppIdentifierInfo? entry, string appTag, string eventName, string? iconTag)
    {
        if (entry is null || !entry.IsInstalled()) return false;
        comeBackSource = ComeBackSource.InstalledApp;
        SendAnalytics(eventName, "openApp", appTag, entry.AnalyticsTag, iconTag);
        SystemUtilitiesProxy.OpenApp(UriUtilities.GetAppLocalUri(entry.AppId), checkIsInstalled: false);
        WatchDeparture(Task.FromResult(false));
        return true;
    }

    private void OpenStore(AppIdentifierInfo entry, string eventName, OrunAppReferalsSource referralSource, string? iconTag)
    {
        comeBackSource = ComeBackSource.StoreApp;
        SendAnalytics(eventName, "openStore", entry.AnalyticsTag, null, iconTag);
        WatchDeparture(UriUtilities.OpenUri(UriUtilities.GetAppStoreUri(entry.AppId, referralSource, entry.Brand)));
        StoreOpened.Raise(entry, Log);
    }

    /// <summary>A trip ends soon if the game isn't paused: the device may have opened nothing, or something behind the game's own window.</summary>
    private void WatchDeparture(Task<bool> opening)
    {
        waitForComeBack = true;
        departure?.Stop();
        departure = StartRoutine(Watch());

        IEnumerator Watch()
        {
            var latestDeparture = Clock.RealTime + TimeToLeave;
            do yield return null;
            while (Clock.RealTime < latestDeparture && opening is not { IsCompletedSuccessfully: true, Result: false });
            TellReturn();
        }
    }

    private void TellReturn()
    {
        waitForComeBack = false;
        ReturnFromStore.Invoke(this, EventArgs.Empty, Log);
    }

    // The record of a trip, which outlives the game ------------------------------------------------------------------------

    private void NoteTrip(string eventName, string? appTag, string? appAlias)
    {
        CPLocalPrefs.SetString(openLinkSourcePrefsKey, comeBackSource switch
        {
            ComeBackSource.StoreApp => "comeBackStore",
            ComeBackSource.InstalledApp => "comeBackApp",
            _ => "comeBackStorePage",
        });
        CPLocalPrefs.SetString(openLinkEventPrefsKey, eventName);
        CPLocalPrefs.SetString(openLinkAliasPrefsKey, appAlias ?? "");
        CPLocalPrefs.SetString(openLinkTagPrefsKey, appTag ?? "");
        CPLocalPrefs.SetCurrentTimeOffset(openLinkTimePrefsKey);
        CPLocalPrefs.TriggerSaveToFile();
    }

    private void SendComeBackAnalytics()
    {
        if (!CPLocalPrefs.HasKey(openLinkEventPrefsKey)) return;
        var left = CPLocalPrefs.GetTimeOffset(openLinkTimePrefsKey, Clock.UtcNow);
        if ((Clock.UtcNow - left).TotalSeconds < CPRemoteSettings.GetBannerComeBackTimeValue())
        {
            SendAnalytics(
                Noted(openLinkEventPrefsKey), Noted(openLinkSourcePrefsKey), Noted(openLinkTagPrefsKey), Noted(openLinkAliasPrefsKey), null);
        }

        foreach (var key in (string[])[openLinkEventPrefsKey, openLinkSourcePrefsKey, openLinkAliasPrefsKey, openLinkTagPrefsKey, openLinkTimePrefsKey])
            CPLocalPrefs.DeleteKey(key);
        CPLocalPrefs.TriggerSaveToFile();

        static string Noted(string key) => CPLocalPrefs.GetString(key, "") ?? "";
    }
}
