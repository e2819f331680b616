namespace Pexil.ParentMenus;

/// <summary>Hands the link to the game to others. A desktop has no sheet of programs to share with: the link is copied, and a line says so.</summary>
public static class ShareEngine
{
    private const string NoticeTemplate = "UI/shareCopied";

    private static readonly string AnalyticsKey = ReviewSettingManager.CreateStringAnalyticsKey("sharingLink");

    static ShareEngine() => Statics.OnReset(Analytics.Clear);

    /// <summary>The game's page in the store.</summary>
    public static string Link => $"{Links.StorePage}?id={AppSettings.instance.appInfo.appId}";

    /// <summary>Holds the design of the share menu that was shown last, as "menuType".</summary>
    public static Dictionary<string, string> Analytics { get; } = [];

    public static void Share(string text)
    {
        SendAnalytics(new() { Action = "openMenu", MenuType = Analytics.GetValueOrDefault("menuType", "") });
        if (!Device.Copy(text) || Assets.Find<SceneObject>(NoticeTemplate) is not { } template) return;
        // The next game begins meanwhile, and the line is still there.
        var notice = template.Copy();
        notice.SurviveScenes();
        notice.Transform.Position = AppState.instance!.UIContainer!.Transform.Position - new Vector3(0, 0, 2);
    }

    public static void SendAnalytics(ShareMenuEventArgs analyticsData) =>
        AnalyticsService.TrackEvent(AnalyticsKey, new Dictionary<string, object?> { ["action"] = analyticsData.Action, ["menuType"] = analyticsData.MenuType });
}

/// <summary>Goes by itself.</summary>
public sealed class PassingNotice : Component
{
    public float Seconds = 2.5f;

    protected override void FirstFrame() => Owner.Destroy(Seconds);
}
