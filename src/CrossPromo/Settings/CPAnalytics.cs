using System.Text;

namespace Pexil.CrossPromo;

/// <summary>The one way by which cross-promotion tells what a person sees and does with other apps.</summary>
public static class CPAnalytics
{
    public const string ServiceTopic = "cp";

    private static readonly ILog Log = LogFactory.Create(typeof(CPAnalytics));

    public static string IconEvent { get; } = CreateStoreSpecificKey("icon");

    /// <summary>One app's banner, from an icon; also an icon that leads to the app at once.</summary>
    public static string BannerCustomEvent { get; } = CreateStoreSpecificKey("bannerCustom");

    /// <summary>The gallery of all apps.</summary>
    public static string BannerScrollEvent { get; } = CreateStoreSpecificKey("bannerScroll");

    /// <summary>One app's banner, shown as an advertisement.</summary>
    public static string BannerAdsEvent { get; } = CreateStoreSpecificKey("bannerAds");

    public static string LoadingConfigEvent { get; } = CreateStoreSpecificKey("loadingConfig");
    public static string LoadingBundlesEvent { get; } = CreateStoreSpecificKey("loadingBundles");

    public static AnalyticsKey CreateStoreSpecificAnalyticsKey(string name) => new ZkvAnalyticsKey(ServiceTopic, name).SetStore();
    public static AnalyticsKey CreateTestStoreSpecificAnalyticsKey(string name) => CreateStoreSpecificAnalyticsKey(name).MarkAsTest();
    public static string CreateStoreSpecificKey(string name) => CreateStoreSpecificAnalyticsKey(name).ToString();
    public static string CreateTestStoreSpecificKey(string name) => CreateTestStoreSpecificAnalyticsKey(name).ToString();

    public static void SendEvent(string? eventName, Dictionary<string, object?>? eventData, PromoSettings.PromoUsageAnalyticsLog? logOptions = null) =>
        SendEvent(eventName, eventData, canLog: false, default);

    /// <summary>An event without a name or without parameters is dropped.</summary>
    public static void SendEvent(string? eventName, Dictionary<string, object?>? eventData, bool canLog, Color logColor)
    {
        var hasName = !string.IsNullOrEmpty(eventName);
        var hasData = eventData is { Count: > 0 };
        if (canLog)
        {
            if (!hasName) Log.Error("can't send anything, because event name is empty.");
            else if (!hasData) Log.Error("can't send anything, because there are no parameters to work with. Event name: {0}", eventName);
            else Log.Info(() => Describe(eventName!, eventData!));
        }

        if (hasName && hasData) AnalyticsService.TrackEvent(eventName, eventData!);
    }

    private static string Describe(string eventName, Dictionary<string, object?> eventData)
    {
        var text = new StringBuilder($"custom event = '{eventName}', {eventData.Count} parameter(s): ");
        foreach (var (name, value) in eventData) text.Append($"\n     * parameter = '{name}', value = '{value}'");
        return text.ToString();
    }
}
