namespace Pexil.Config;

/// <summary>Knows the maker's apps by tag and by store id, and which of them are installed.</summary>
public sealed class AppsIdentifiersContoller : GlobalSingletonBehaviour<AppsIdentifiersContoller>
{
    private const string PaidAppSuffix = "-paid";

    private static readonly ILog Log = LogFactory.CreateFor<AppsIdentifiersContoller>();

    private RemoteDocument<AppsIdentifiersState> document = null!;

    private IReadOnlyDictionary<string, AppIdentifierInfo> Apps => document.State.TagIdentifiers;

    /// <summary>Called when the program starts: <see cref="AppState"/> then makes the instance along with the toolkit's other services.</summary>
    public static void AddToInitialization() => AppState.AppsIdentifiersContollerInitialization += static () => Run();

    protected override void DoAwake()
    {
        document = new(AppsIdentifiersState.DocumentName, new ZkvAnalyticsKey("ai", "configVersion"), Log);
        document.Changed += UpdateAppLinks;
        UpdateAppLinks();
        document.Follow();
    }

    protected override void DoDestroy() => document.Dispose();

    public bool TryGetAppInfoByTag(string? tag, [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] out AppIdentifierInfo? info)
    {
        info = string.IsNullOrEmpty(tag) ? null : Apps.GetValueOrDefault(tag);
        return info is not null;
    }

    public bool HasCurrentPlatformEntry(string tag) => TryGetAppInfoByTag(tag, out var info) && info.HasCurrentPlatformEntry;

    public static bool IsPaidVersion(string? tag) => string.IsNullOrEmpty(tag) || tag.EndsWith(PaidAppSuffix, StringComparison.Ordinal);

    /// <summary>Empty for a tag that names the paid edition already.</summary>
    public static string GetTagOfPaidVersionOfTheApp(string? tag) => IsPaidVersion(tag) ? "" : tag + PaidAppSuffix;

    /// <summary>Whether the app or its paid edition is installed.</summary>
    public bool IsInstalled(string tag, bool forceCheck = false) =>
        TryGetAppInfoByTag(GetTagOfPaidVersionOfTheApp(tag), out var paid) && paid.IsInstalled(forceCheck)
        || TryGetAppInfoByTag(tag, out var info) && info.IsInstalled(forceCheck);

    public AppIdentifierInfo? GetAppIdentifierInfoById(string? appId) => GetAppEntryById(appId);
    public AppIdentifierInfo? GetAppEntryById(string? appId) => string.IsNullOrEmpty(appId) ? null : Apps.Values.FirstOrDefault(a => a.AppId == appId);

    public IReadOnlyList<AppIdentifierInfo> GetAppIdentifiers() => document.State.Identifiers;

    // An app that does not know its own tag finds it in the list.
    private void UpdateAppLinks()
    {
        var appInfo = AppSettings.instance.appInfo;
        if (appInfo.appTag == "" && GetAppEntryById(appInfo.appId) is { } entry) appInfo.UpdateAppTag(entry.CurrentTag);
    }
}
