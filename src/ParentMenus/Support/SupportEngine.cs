namespace Pexil.ParentMenus;

/// <summary>The mail to support: addressed, with a subject, and with what support asks about the machine.</summary>
public static class SupportEngine
{
    private const string Ruler = "--------------------------------------";

    // The action begins with a Cyrillic letter: back ends know the name so.
    private static readonly string AnalyticsKey = ReviewSettingManager.CreateAnalyticsKey("\u0441ontactUs").ToString();

    public static string CreateSupportUri() =>
        $"mailto:{AppConfig.SupportEmail}?subject={Uri.EscapeDataString("Support for: " + BundleInfoBindings.BundleProductName)}&body={Uri.EscapeDataString(Body())}";

    public static void OpenSupport() => UriUtilities.OpenUri(CreateSupportUri());

    public static void SendAnalytics(ContactUsMenuEventArgs? analytics) => AnalyticsService.TrackEvent(
        AnalyticsKey, new Dictionary<string, object?> { ["action"] = analytics?.Action ?? "", ["menuType"] = analytics?.MenuType ?? "" });

    private static string Body()
    {
        var isRussian = AppState.instance!.CurrentLang == OrunAppUILang.ru;
        string[] lines =
        [
            Ruler,
            isRussian ? "ТЕХНИЧЕСКАЯ ИНФОРМАЦИЯ ДЛЯ СЛУЖБЫ ПОДДЕРЖКИ:" : "TECHNICAL INFORMATION FOR SUPPORT:",
            $" - BUNDLE: {Device.AppId};",
            $" - INTERNAL_NAME: {AppSettings.instance.appInfo.bundleIdentifier} ({Device.AppVersion});",
            $" - OS: {Device.System}; {Device.Model};",
            $" - CPU: {Device.Processor};",
            $" - GPU: {Device.Graphics}; GPU_VER: {Device.GraphicsVersion};",
            // No system tells the graphics device's own memory in the same way.
            $" - RAM: {Device.MemoryInMegabytes}; GPU_RAM: unknown;",
            $" - ENGINE_VER: {Environment.Version};",
            Ruler,
            isRussian ? "ТЕКСТ СООБЩЕНИЯ:" : "ENTER YOUR MESSAGE:",
            "",
        ];
        return string.Concat(lines.Select(l => l + "\n"));
    }
}
