namespace Pexil.CrossPromo;

/// <summary>The remote values of cross-promotion. Each is read once more whenever values arrive, so that the next launch knows it.</summary>
public static partial class CPRemoteSettings
{
    public const int DefaultShiftingValue = 4, DefaultBundleRequestDelay = 300, DefaultBannerComeBackTime = 600;
    public const bool DefaultEnableCustomBannerAnalytics = true;

    public static AnalyticsKey ConfigVersionKey { get; } = Key("configVersion");
    public static AnalyticsKey BundleConfigVersionKey { get; } = Key("bundleConfigVersion");
    public static AnalyticsKey IsPayingUserKey { get; } = Key("isPayingUser");
    public static AnalyticsKey UseSharedConfigKey { get; } = Key("useSharedConfig");
    public static AnalyticsKey ChangeListAlgorithmKey { get; } = Key("changeListAlgorithm");
    public static AnalyticsKey ShiftingValueKey { get; } = Key("shiftingValue");
    public static AnalyticsKey BundleRequestDelayKey { get; } = Key("bundleRequestDelay");
    public static AnalyticsKey ExtendedBundleAnalyticsKey { get; } = Key("fullBundleAnalytics");
    public static AnalyticsKey ShowBundleStorageKey { get; } = Key("showBundleStorage").MarkAsTest();
    public static AnalyticsKey DeleteCachedBundlesKey { get; } = Key("deleteCachedBundles").MarkAsTest();
    public static AnalyticsKey LangLoadingDelaysKey { get; } = Key("langLoadingDelays");
    public static AnalyticsKey IconAnalyticsKey { get; } = Key("iconAnalytics");
    public static AnalyticsKey IconAnimationKey { get; } = Key("iconAnimation");
    public static AnalyticsKey PositionScrollKey { get; } = Key("positionScroll");
    public static AnalyticsKey BannerComeBackTimeKey { get; } = Key("bannerComeBackTime");
    public static AnalyticsKey BannerAnimationKey { get; } = Key("bannerAnimation");
    public static AnalyticsKey EnableCustomBannerAnalyticsKey { get; } = Key("enableCustomBanner");
    public static AnalyticsKey EnablePgBeforeAsvKey { get; } = Key("enablePgBeforeAsv");
    public static AnalyticsKey ShowAtSessionKey { get; } = Key("showAtSession");

    static CPRemoteSettings() => Statics.Begin(static () => RemoteConfig.Follow(static _ => UpdateRemoteConfigData()));

    public static bool GetIsPayingUserValue(bool @default = false, bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetBool(IsPayingUserKey, @default, cache, targetSource);

    /// <summary>Whether the lists are those that all apps share.</summary>
    public static bool GetUseSharedConfigValue(bool @default = false, bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetBool(UseSharedConfigKey, @default, cache, targetSource);

    /// <summary>A <see cref="SwitchingListAlgorithm"/>.</summary>
    public static int GetChangeListAlgorithmValue(int @default = 0, bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetInteger(ChangeListAlgorithmKey, @default, cache, targetSource);

    /// <summary>By how many places an opened app moves down.</summary>
    public static int GetShiftingValue(int @default = DefaultShiftingValue, bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetInteger(ShiftingValueKey, @default, cache, targetSource);

    /// <summary>Seconds before a failed request is repeated: at least one, or a server that fails would be asked in every frame.</summary>
    public static int GetBundleRequestDelayValue(int @default = DefaultBundleRequestDelay, bool cache = true, Source targetSource = Source.NoSource) =>
        Math.Max(RemoteConfig.GetInteger(BundleRequestDelayKey, @default, cache, targetSource), 1);

    public static bool GetExtendedBundleAnalyticsValue(bool @default = false, bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetBool(ExtendedBundleAnalyticsKey, @default, cache, targetSource);

    public static string GetShowBundleStorageValue(string @default = "", bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetString(ShowBundleStorageKey, @default, cache, targetSource);

    public static bool GetDeleteCachedBundlesValue(bool @default = false, bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetBool(DeleteCachedBundlesKey, @default, cache, targetSource);

    /// <summary>Seconds: "load" after a change of language, "delete" before an unused icon goes.</summary>
    public static string GetLangLoadingDelaysValue(string @default = "", bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetString(LangLoadingDelaysKey, @default, cache, targetSource);

    public static string GetIconAnalyticsValue(string @default = "", bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetString(IconAnalyticsKey, @default, cache, targetSource);

    public static string GetIconAnimationValue(string @default = "", bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetString(IconAnimationKey, @default, cache, targetSource);

    /// <summary>The last place on the map whose icon opens the gallery of all apps: 0 for none, 100 for all.</summary>
    public static int GetPositionScrollValue(int @default = 0, bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetInteger(PositionScrollKey, @default, cache, targetSource);

    /// <summary>The longest absence, in seconds, that still counts as a return.</summary>
    public static int GetBannerComeBackTimeValue(int @default = DefaultBannerComeBackTime, bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetInteger(BannerComeBackTimeKey, @default, cache, targetSource);

    public static string GetBannerAnimationValue(string @default = "", bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetString(BannerAnimationKey, @default, cache, targetSource);

    public static bool GetEnableCustomBannerAnalyticsValue(
        bool @default = DefaultEnableCustomBannerAnalytics, bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetBool(EnableCustomBannerAnalyticsKey, @default, cache, targetSource);

    /// <summary>Whether a store's page waits for the parental gate.</summary>
    public static bool GetEnablePgBeforeAsvValue(bool @default = false, bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetBool(EnablePgBeforeAsvKey, @default, cache, targetSource);

    /// <summary>The launch ("Session") from which icons show, and whether a round comes first ("Minigame").</summary>
    public static string GetShowAtSessionValue(string @default = "", bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetString(ShowAtSessionKey, @default, cache, targetSource);

    /// <summary>Reads all values but the versions of the lists, which <see cref="ConfigUpdater{T}"/> follows.</summary>
    public static void UpdateRemoteConfigData()
    {
        GetIsPayingUserValue();
        GetUseSharedConfigValue();
        GetChangeListAlgorithmValue();
        GetShiftingValue();
        GetBundleRequestDelayValue();
        GetExtendedBundleAnalyticsValue();
        GetShowBundleStorageValue();
        GetDeleteCachedBundlesValue();
        GetLangLoadingDelaysValue();
        GetIconAnalyticsValue();
        GetIconAnimationValue();
        GetPositionScrollValue();
        GetBannerComeBackTimeValue();
        GetBannerAnimationValue();
        GetEnableCustomBannerAnalyticsValue();
        GetEnablePgBeforeAsvValue();
        GetShowAtSessionValue();
    }

    private static AnalyticsKey Key(string name) => CPAnalytics.CreateStoreSpecificAnalyticsKey(name);
}
