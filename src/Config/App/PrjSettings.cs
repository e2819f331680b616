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

    static PrjSettings() => Statics.OnReset(() => installed = null);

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

public sealed class PrjPlatformSettings
{
    public OrunAppStore AppStore = OrunAppStore.std;

    public PrjPlatformSettings ShallowCopy() => (PrjPlatformSettings)MemberwiseClone();
}

public sealed class BrandHolder(PrjSettings settings) : IBrandHolder
{
    public OrunAppBrand Brand => settings.Brand;
}
