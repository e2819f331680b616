namespace Pexil.ParentMenus;

/// <summary>The names under which ratings, sharing and support keep and tell things, and the older prompt's remote switches.</summary>
public static class ReviewSettingManager
{
    public const string AnalyticsTopic = "rw", LocalPrefsPrefix = "zkv/rw/";

    private static readonly AnalyticsKey ParentalGateKey = CreateAnalyticsKey("pg");
    private static readonly AnalyticsKey MoveToStoreKey = CreateAnalyticsKey("moveToStore");
    private static readonly AnalyticsKey MaxShowsKey = CreateAnalyticsKey("maxShows");

    /// <summary>The rate buttons ask for a grown-up first.</summary>
    public static bool IsParentalGateEnabled => RemoteConfig.GetInteger(ParentalGateKey, 1) != 0;

    public static bool IsAlwaysStoreEnabled => RemoteConfig.GetInteger(MoveToStoreKey) != 0;

    /// <summary>How often the older prompt may be shown at all.</summary>
    public static int MaxShowCount => RemoteConfig.GetInteger(MaxShowsKey, 2);

    public static string CreateLocalPrefsKey(string action) => LocalPrefsPrefix + action;

    public static AnalyticsKey CreateAnalyticsKey(string action) => new ZkvAnalyticsKey(AnalyticsTopic, action).SetStore();

    /// <summary>Names an event.</summary>
    public static string CreateStringAnalyticsKey(string action) => CreateAnalyticsKey(action).ToStringWithoutStore();
}
