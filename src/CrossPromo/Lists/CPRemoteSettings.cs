namespace Pexil.CrossPromo;

/// <summary>The remote values of cross-promotion.</summary>
public static class CPRemoteSettings
{
    public const int DefaultShiftingValue = 4, DefaultBundleRequestDelay = 300, DefaultBannerComeBackTime = 600;

    private static readonly AnalyticsKey EnableCustomBannerKey = new ZkvAnalyticsKey("cp", "enableCustomBanner").SetStore();

    public static bool GetEnableCustomBannerAnalyticsValue(bool @default = true, bool cache = true, Source targetSource = Source.NoSource) =>
        RemoteConfig.GetBool(EnableCustomBannerKey, @default, cache, targetSource);

    public static int GetBundleRequestDelayValue(int @default = DefaultBundleRequestDelay, bool cache = true, Source targetSource = Source.NoSource) => throw new NotImplementedException();
    public static bool GetExtendedBundleAnalyticsValue(bool @default = false, bool cache = true, Source targetSource = Source.NoSource) => throw new NotImplementedException();
    public static string GetShowBundleStorageValue(string @default = "", bool cache = true, Source targetSource = Source.NoSource) => throw new NotImplementedException();
    public static bool GetDeleteCachedBundlesValue(bool @default = false, bool cache = true, Source targetSource = Source.NoSource) => throw new NotImplementedException();
    public static string GetLangLoadingDelaysValue(string @default = "", bool cache = true, Source targetSource = Source.NoSource) => throw new NotImplementedException();
    public static int GetPositionScrollValue(int @default = 0, bool cache = true, Source targetSource = Source.NoSource) => throw new NotImplementedException();
    public static int GetBannerComeBackTimeValue(int @default = DefaultBannerComeBackTime, bool cache = true, Source targetSource = Source.NoSource) => throw new NotImplementedException();
    public static bool GetEnablePgBeforeAsvValue(bool @default = false, bool cache = true, Source targetSource = Source.NoSource) => throw new NotImplementedException();
    public static string GetShowAtSessionValue(string @default = "", bool cache = true, Source targetSource = Source.NoSource) => throw new NotImplementedException();
    public static Dictionary<string, string> ParseStringValue(string? text) => throw new NotImplementedException();
}

public static class CPIconRemoteSettings
{
    public enum BoundsType { Collider = 0, Visual = 1 }

    public static float visibilityProportion => throw new NotImplementedException();
    public static float visibilityMinTime => throw new NotImplementedException();
    public static BoundsType visibilityBoundsType => throw new NotImplementedException();
    public static bool enableTestDrawBounds => throw new NotImplementedException();
    public static bool enableVisibilityAnalytics => throw new NotImplementedException();
}

public static class CPAnimRemoteSettings
{
    public static PromoAnimationSettings iconSettings => throw new NotImplementedException();
    public static PromoAnimationSettings bannerSettings => throw new NotImplementedException();
    public static bool tieIconAnimToVisibility => throw new NotImplementedException();
    public static float visibilityProportion => throw new NotImplementedException();
}

public static class CPLocalPrefs
{
    public static string CreateKey(string name) => "zkv.cp." + name;
}

public sealed class PromoSettings : DataAsset
{
    public enum IconMovementType { Static = 0, Dynamic = 1 }
    public enum IconAnimationControlType { Auto = 0, ManualBckg = 1 }

    public int loadNewLangDelay = 60;
    public int unloadUnusedPromoDelay = 120;
    public IconMovementType iconMovementType;
    public IconAnimationControlType iconAnimationControlType;
    public bool logMessages;
    [NotStored] public PromoUsageLog promoUsageLog = new();

    public static PromoSettings GetPromoSettings() => throw new NotImplementedException();

    public sealed class PromoUsageLog
    {
        public PromoUsageAnalyticsLog analytics = new(), animation = new();
    }

    public sealed class PromoUsageAnalyticsLog
    {
        public bool enabled => throw new NotImplementedException();
        public bool drawIconBoundingBox => throw new NotImplementedException();
        public Color iconIsVisibleColor, iconIsChangingStateColor, iconIsHiddenColor, cameraColor, iconOverlappingObjectsColor;
    }
}
