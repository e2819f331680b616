namespace Pexil.Config;

/// <summary>The system's store for secrets on iOS. This build has none, and says so to whoever asks.</summary>
public static class Keychain
{
    public const string DefaultService = "default";
    public const string DefaultGroup = "COMMON";

    public static string GetValue(string keyName, string serviceName = DefaultService) => throw new NotSupportedException();
    public static void SetValue(string keyName, string value, string serviceName = DefaultService) => throw new NotSupportedException();
    public static void DeleteValue(string keyName, string serviceName = DefaultService) => throw new NotSupportedException();

    public static string GetSharedValue(string keyName, string group = DefaultGroup, string serviceName = DefaultService) => throw new NotSupportedException();
    public static void SetSharedValue(string keyName, string value, string group = DefaultGroup, string serviceName = DefaultService) => throw new NotSupportedException();
    public static void DeleteSharedValue(string keyName, string group = DefaultGroup, string serviceName = DefaultService) => throw new NotSupportedException();
}
