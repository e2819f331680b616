namespace Pexil.CrossPromo;

public static class PromoBundleRevisions
{
    public static bool IsRevisionSupported(int bundleRevision) => throw new NotImplementedException();
    public static bool DoesRevisionSupportScenario(int bundleRevision) => throw new NotImplementedException();
}

public static class CPAnalytics
{
    public static string IconEvent => throw new NotImplementedException();
    public static string BannerCustomEvent => throw new NotImplementedException();
    public static string BannerScrollEvent => throw new NotImplementedException();
    public static string BannerAdsEvent => throw new NotImplementedException();
    public static void SendEvent(string? eventName, Dictionary<string, object>? eventData, PromoSettings.PromoUsageAnalyticsLog? logOptions = null) => throw new NotImplementedException();
}

public static class CPBundleLoadingAnalytics
{
    public static void IncreaseBundlesToLoadCounter() => throw new NotImplementedException();
    public static void SendStageAnalytics(string analyticsBundleName, string stage, int attempt, string server, Dictionary<string, object>? otherParams = null) => throw new NotImplementedException();
    public static void SendSuccessfulLoadAnalytics(string fullBundleName, int attempt, string server, string downloadSpeed) => throw new NotImplementedException();
    public static void SendFailedLoadAnalytics(string analyticsBundleName, int attempt, string server, string failureReason) => throw new NotImplementedException();
    public static void SendFailedProcessingAnalytics(string fullBundleName, int attempt, string server) => throw new NotImplementedException();
    public static void SendAnalyticsFromPreviousSession() => throw new NotImplementedException();
}
