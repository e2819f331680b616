namespace Pexil.ParentMenus;

/// <summary>Hands the link to the game to others. A desktop has no sheet of programs to share with: the link is copied, and a line says so.</summary>
public static class ShareEngine
{
    private const string SharedNotice = "UI/shareCopied", NotOpenedNotice = "UI/addressCopied", MailScheme = "mailto:";

    private static readonly string AnalyticsKey = ReviewSettingManager.CreateStringAnalyticsKey("sharingLink");

    static ShareEngine() => Statics.Begin(Analytics.Clear);

    /// <summary>The game's page in the store.</summary>
    public static string Link => $"{Links.StorePage}?id={AppSettings.instance.appInfo.appId}";

    /// <summary>Holds the design of the share menu that was shown last, as "menuType".</summary>
    public static Dictionary<string, string> Analytics { get; } = [];

    public static void Share(string text)
    {
        SendAnalytics(new() { Action = "openMenu", MenuType = Analytics.GetValueOrDefault("menuType", "") });
        Copy(text, SharedNotice);
    }

    /// <summary>For a page or a mail that did not open: whoever asked for it can paste its address.</summary>
    public static void Offer(string address) =>
        Copy(address.StartsWith(MailScheme, StringComparison.Ordinal) ? address[MailScheme.Length..].Split('?')[0] : address, NotOpenedNotice);

    public static void SendAnalytics(ShareMenuEventArgs analyticsData) =>
        AnalyticsService.TrackEvent(AnalyticsKey, new Dictionary<string, object?> { ["action"] = analyticsData.Action, ["menuType"] = analyticsData.MenuType });

    private static void Copy(string text, string noticeTemplate)
    {
        if (!Device.Copy(text) || Assets.Find<SceneObject>(noticeTemplate) is not { } template) return;
        // The next game begins meanwhile, and the line is still there.
        var notice = template.Copy();
        notice.SurviveScenes();
        notice.Transform.Position = AppState.instance!.UIContainer!.Transform.Position - new Vector3(0, 0, 2);
    }
}

/// <summary>A notice that goes by itself.</summary>
public sealed class PassingNotice : Component
{
    public float Seconds = 2.5f;

    protected override void FirstFrame() => Owner.Destroy(Seconds);
}
