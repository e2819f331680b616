namespace Pexil.CrossPromo;

/// <summary>The remote values of cross-promotion.</summary>
public static class CPRemoteSettings
{
    private static readonly AnalyticsKey EnableCustomBannerKey = new ZkvAnalyticsKey("cp", "enableCustomBanner").SetStore();

    public static bool GetEnableCustomBannerAnalyticsValue(bool @default = true, bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetBool(EnableCustomBannerKey, @default, cache, targetSource);
}
