namespace Pexil.Config;

public static class BundleInfoBindings
{
    public static string BundleIdentifier => Device.AppId;
    public static string BundleVersion => Device.AppVersion;
    public static string BundleDisplayName => Device.AppName;
    public static string BundleProductName => $"{BundleDisplayName} {BundleVersion}";
}
