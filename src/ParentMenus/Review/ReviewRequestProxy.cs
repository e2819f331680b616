namespace Pexil.ParentMenus;

/// <summary>The one way to the game's page in the store.</summary>
public static class ReviewRequestProxy
{
    private const string PlainPage = "appPage";

    private static readonly AnalyticsKey RemoteUrlKey = ReviewSettingManager.CreateAnalyticsKey("url");

    /// <summary>A remote value may name another link.</summary>
    public static void OpenStore()
    {
        var page = UriUtilities.GetAppStoreUriWithoutReferral(AppSettings.instance.appInfo.appId);
        var remote = RemoteConfig.GetString(RemoteUrlKey);
        if (remote == "") UriUtilities.OpenUri(page + "&reviewId=0");
        else UriUtilities.OpenUri(remote.Equals(PlainPage, StringComparison.OrdinalIgnoreCase) ? page : remote);
    }

    /// <summary>Here the store asks for a review on its page.</summary>
    public static void OpenReview() => OpenStore();
}
