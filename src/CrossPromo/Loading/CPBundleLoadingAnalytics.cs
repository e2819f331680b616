namespace Pexil.CrossPromo;

/// <summary>Counts the packs that were asked for and that came, over the runs, and composes what could be told of them.</summary>
public static class CPBundleLoadingAnalytics
{
    public static string BundlesToLoadCounterKey { get; } = CPLocalPrefs.CreateKey("bundlesToLoadCounter");
    public static string DownloadedBundlesCounterKey { get; } = CPLocalPrefs.CreateKey("loadedBundlesCounter");

    /// <summary>A download from the server begins.</summary>
    public static void IncreaseBundlesToLoadCounter() => Increase(BundlesToLoadCounterKey);

    public static void SendStageAnalytics(string analyticsBundleName, string stage, int attempt, string server, Dictionary<string, object?>? otherParams = null)
    {
        var eventData = otherParams ?? [];
        (eventData["bundle"], eventData["stage"], eventData["attempt"], eventData["server"]) = (analyticsBundleName, stage, attempt, server);
        SendAnalytics(eventData);
    }

    /// <summary>For packs that came from the server, not from the cache.</summary>
    public static void SendSuccessfulLoadAnalytics(string fullBundleName, int attempt, string server, string downloadSpeed)
    {
        Increase(DownloadedBundlesCounterKey);
        SendStageAnalytics(StringUtils.GetAnalyticsBundleName(fullBundleName), "success", attempt, server, new() { ["downloadSpeed"] = downloadSpeed });
    }

    public static void SendFailedLoadAnalytics(string analyticsBundleName, int attempt, string server, string failureReason) =>
        SendStageAnalytics(analyticsBundleName, "failure", attempt, server, new() { ["failureReason"] = failureReason });

    /// <summary>The pack came, but it holds nothing that could be shown.</summary>
    public static void SendFailedProcessingAnalytics(string fullBundleName, int attempt, string server) =>
        SendFailedLoadAnalytics(StringUtils.GetAnalyticsBundleName(fullBundleName), attempt, server, "unusable");

    /// <summary>How many of the last run's downloads came; then both counters begin anew.</summary>
    public static void SendAnalyticsFromPreviousSession()
    {
        string[] counters = [.. new[] { BundlesToLoadCounterKey, DownloadedBundlesCounterKey }.Where(key => CPLocalPrefs.HasKey(key))];
        if (SuccessRate(CPLocalPrefs.GetInt(BundlesToLoadCounterKey), CPLocalPrefs.GetInt(DownloadedBundlesCounterKey)) is not { } rate) return;
        foreach (var key in counters) CPLocalPrefs.SetInt(key, 0);
        CPLocalPrefs.TriggerSaveToFile();
        SendAnalytics(new() { ["successRate"] = rate });
    }

    /// <summary>In steps of ten percent; null if nothing was loaded.</summary>
    public static string? SuccessRate(int started, int loaded)
    {
        if (started == 0 && loaded == 0) return null;
        if (started <= 0 || loaded < 0) return "unknown";
        if (loaded == 0) return "0%";
        if (loaded == started) return "100%";
        var tens = Math.Clamp((int)MathF.Floor((float)loaded / started * 100) / 10 * 10, 0, 90);
        return $"{(tens == 0 ? '(' : '[')}{tens}, {tens + 10})%";
    }

    /// <summary>Where composed events end: a child's downloads are nobody's business, so nothing is transmitted.</summary>
    public static void SendAnalytics(Dictionary<string, object?> eventData) { }

    private static void Increase(string key)
    {
        CPLocalPrefs.SetInt(key, CPLocalPrefs.GetInt(key) + 1);
        CPLocalPrefs.TriggerSaveToFile();
    }
}
