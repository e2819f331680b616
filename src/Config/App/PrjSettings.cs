namespace Pexil.Config;

/// <summary>The business model of the build, by which settings keep several values.</summary>
public enum OrunAppType { freemium = 0, paid = 1, free = 2, paywall = 4 }

/// <summary>The project: its brand, and what differs between platforms.</summary>
public sealed class PrjSettings : DataAsset
{
    public const string AssetName = "PrjSettings";
    public const string SubPath = "Settings/";

    private static PrjSettings? installed;

    public OrunAppBrand brand = OrunAppBrand.VEMO;
    public Dictionary<OrunAppPlatform, PrjPlatformSettings> platformSettings = [];
    public PrjPlatformSettings defaultSettings = new();

    static PrjSettings() => Statics.Begin(() => installed = null);

    public static PrjSettings instance
    {
        get => installed ?? throw new NullReferenceException("PrjSettings not installed");
        internal set => installed = value;
    }

    public OrunAppBrand Brand => brand;

    public PrjPlatformSettings ActivePlatformSettings
    {
        get => platformSettings[ActiveRuntimePlatform];
        set => platformSettings[ActiveRuntimePlatform] = value;
    }

    public static OrunAppPlatform ActiveRuntimePlatform => EnumExtensions.Platform;

    /// <summary>Settings assets exist for each platform and store: "AppSettings_android_google".</summary>
    public static string GetAssetNameToActivePlatform(string assetName) =>
        $"{assetName}_{ActiveRuntimePlatform}_{instance.ActivePlatformSettings.AppStore}";
}

/// <summary>What differs between platforms. Each switch stands for a symbol of the build; the running game reads only the store.</summary>
public sealed class PrjPlatformSettings
{
    [DefineSettings("ZKV_AMAZON", OrunAppStore.amazon)] public OrunAppStore AppStore = OrunAppStore.std;
    [BoolSettings("ORUN_ADS")] public bool UsingAds;
    [BoolSettings("ORUN_MACHINES")] public bool UsingStateMachinePackage;
    [BoolSettings("ORUN_SKELETAL")] public bool UsingSkeletalPackage;
    [BoolSettings("ORUN_SPRITES")] public bool UsingSpritePackage;
    [BoolSettings("ORUN_GS")] public bool UsingGalleryScreenshot;
    [BoolSettings("ORUN_CLOUD_ANALYTICS")] public bool UsingCloudAnalytics;
    [BoolSettings("ORUN_CLOUD_LINKS")] public bool UsingCloudLinks;
    [BoolSettings("ORUN_DEBUG")] public bool OrunDebug;
    [BoolSettings("ORUN_FS_DEBUG")] public bool FileStorageDebug;
    [BoolSettings("ORUN_TV_DEBUG")] public bool TvDebug;
    [BoolSettings("ORUN_PREFS_DEBUG")] public bool PrefsDebug;
    [BoolSettings("ORUN_A_DEBUG")] public bool AnalyticsDebug;

    public PrjPlatformSettings ShallowCopy() => (PrjPlatformSettings)MemberwiseClone();
}

public sealed class BrandHolder(PrjSettings settings) : IBrandHolder
{
    public OrunAppBrand Brand => settings.Brand;
}

/// <summary>The build symbol that stands for a value of a setting.</summary>
[AttributeUsage(AttributeTargets.Field)]
public class DefineSettingsAttribute(string define, object value) : Attribute
{
    public string Define => define;
    public object Value => value;
}

public sealed class BoolSettingsAttribute(string define) : DefineSettingsAttribute(define, true);
