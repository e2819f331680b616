namespace Pexil.Foundation;

public static class AppVersionPlugin
{
    public static string GetAppVersion() => Device.AppVersion;
}
