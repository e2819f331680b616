namespace Pexil.Config;

public enum OrunAppReferalsSource { Push = 0, Cross = 1, Other = 5 }

/// <summary>The links that the toolkit forms, and the one way by which they are opened.</summary>
public static class UriUtilities
{
    public static string GetAppLocalUri(string appId) => appId;

    public static string GetAppStoreUriWithoutReferral(string appId) => $"market://details?id={appId}";

    public static string GetCampaignLinkSuffix(OrunAppReferalsSource referralsSource) =>
        $"&referrer=utm_source%3D{Uri.EscapeDataString(referralsSource.ToString())}%26utm_medium%3DAPP%26utm_campaign%3D{Uri.EscapeDataString(AppSettings.instance.appInfo.appTag)}";

    public static string GetAppStoreUri(string appId, OrunAppReferalsSource referralsSource) =>
        GetAppStoreUriWithoutReferral(appId) + GetCampaignLinkSuffix(referralsSource);

    // The other app's brand makes no difference to its link.
    public static string GetAppStoreUri(string appId, OrunAppReferalsSource referralsSource, OrunAppBrand targetAppBrand) => GetAppStoreUri(appId, referralsSource);
    public static string GetCampaignLinkSuffix(OrunAppReferalsSource referralsSource, OrunAppBrand targetAppBrand) => GetCampaignLinkSuffix(referralsSource);

    /// <summary>True once something has opened.</summary>
    public static Task<bool> GetAppInStore(string appId, OrunAppReferalsSource referralsSource, OrunAppBrand targetAppBrand) =>
        OpenUri(GetAppStoreUri(appId, referralsSource, targetAppBrand));

    /// <summary>True once something has opened.</summary>
    public static Task<bool> OpenUri(string? uri) => string.IsNullOrEmpty(uri) ? Task.FromResult(false) : Engine.Links.Open(uri);

    /// <summary>Counts the opening first, also if the platform then fails.</summary>
    public static void OpenUriWithAudit(string counterKey, string uri)
    {
        Engine.Prefs.Set(counterKey, Engine.Prefs.Get(counterKey, 0) + 1);
        Engine.Prefs.Save();
        OpenUri(uri);
    }

    public static void OpenUriWithAudit(EngineObject? sender, string uri)
    {
        if (sender.IsLive()) OpenUriWithAudit(GetObjectTypeForPrefs(sender), uri);
    }

    public static void OpenUriWithAudit<T>(string uri) => OpenUriWithAudit(GetTypeForPrefs<T>(), uri);

    public static string GetObjectTypeForPrefs(object obj) => AppConfig.ToolKitPrefsPrefix + obj.GetType().Name;
    public static string GetTypeForPrefs<T>() => AppConfig.ToolKitPrefsPrefix + typeof(T).Name;
}
