namespace Pexil.ParentMenus;

/// <summary>The one way to the game's page in the store.</summary>
public static class ReviewRequestProxy
{
    private const string PlainPage = "appPage";

    private static readonly AnalyticsKey RemoteUrlKey = ReviewSettingManager.CreateAnalyticsKey("url");

    /// <summary>A remote value may name another link. True once the page has opened.</summary>
    public static Task<bool> OpenStore()
    {
        var page = UriUtilities.GetAppStoreUriWithoutReferral(AppSettings.instance.appInfo.appId);
        var remote = RemoteConfig.GetString(RemoteUrlKey);
        if (remote == "") page += "&reviewId=0";
        else if (!remote.Equals(PlainPage, StringComparison.OrdinalIgnoreCase)) page = remote;
        return UriUtilities.OpenUri(page);
    }

    /// <summary>Opens the store's page, which asks for a review itself.</summary>
    public static Task<bool> OpenReview() => OpenStore();
}
