namespace Pexil.CrossPromo;

/// <summary>The packs of one app, for this game's versions from <see cref="AppVersion"/> on.</summary>
public sealed class AppBundleVersionInfo
{
    [Stored] private string? appVersion = "";
    [Stored] private string? icoBundleCode = "";
    [Stored] private string? bannerBundleCode = "";
    [Stored] private OrunAppUILang[]? languages = [];

    public string AppVersion => appVersion ?? "";
    public string IcoBundleCode => icoBundleCode ?? "";
    public string BannerBundleCode => bannerBundleCode ?? "";

    /// <summary>In which both packs exist.</summary>
    public IReadOnlyList<OrunAppUILang> Languages => languages ?? [];
}

/// <summary>One promoted app of the catalogue.</summary>
public sealed class AppBundleInfo
{
    private static readonly ILog Log = LogFactory.CreateFor<AppBundleInfo>(LogConstants.CrossPromoStateLog);

    private static Version? currentAppVersion;

    [Stored] private string? appTag = "";
    [Stored] private AppBundleVersionInfo?[]? versions = null;

    private bool? isValid;

    static AppBundleInfo() => Statics.Begin(() => currentAppVersion = null);

    public string AppTag => appTag ?? "";

    /// <summary>The newest entry that is not for a later version of this game.</summary>
    public AppBundleVersionInfo ActiveVersion => field ??= FindActiveVersion();

    public string IcoBundleCode => ActiveVersion.IcoBundleCode;
    public string BannerBundleCode => ActiveVersion.BannerBundleCode;
    public IReadOnlyList<OrunAppUILang> Languages => ActiveVersion.Languages;

    /// <summary>Checked only once, so that a problem is logged only once.</summary>
    public bool ItemIsValid => isValid ??= Validate();

    /// <summary>The device is asked anew each time.</summary>
    public bool IsInstalled => AppsIdentifiersContoller.instance?.IsInstalled(AppTag, forceCheck: true) == true;

    public bool IsAvailableInCurrentCountry =>
        AppsCountriesController.instance?.IsAvailableInCountry(AppTag, ZkvSomeAnalytics.instance?.CountryCode ?? OrunAppCountryCode.UN) == true;

    public bool IsLanguageAvailable(OrunAppUILang lang) => Languages.Contains(lang);

    public string GetIconBundleName(OrunAppUILang lang) => GetBundleName(StringUtils.Icon, IcoBundleCode, lang);
    public string GetBannerBundleName(OrunAppUILang lang) => GetBundleName(StringUtils.Banner, BannerBundleCode, lang);

    public string GetBundleName(string bundleType, string bundleCode, OrunAppUILang lang) =>
        $"{OrunAppStore.std.AutoDetect()}-{StringUtils.TemplateBundlePrefix}{AppTag}-{bundleType}-{bundleCode}-{lang}".ToLowerInvariant();

    /// <summary>This game's version, of three numbers at most.</summary>
    public static Version GetAppVersion() => currentAppVersion ??= ReadAppVersion();

    private static Version ReadAppVersion()
    {
        var text = AppVersionPlugin.GetAppVersion();
        var parts = text.Split('.');
        if (text.All(c => c == '.' || char.IsAsciiDigit(c)) && Version.TryParse(string.Join('.', parts.Take(3)), out var version)) return version;
        Log.Error("AppVersionPlugin.GetAppVersion() ({0}) cannot be parsed", text);
        return new(0, 0, 0);
    }

    private AppBundleVersionInfo FindActiveVersion()
    {
        var fitting = from entry in (versions ?? []).OfType<AppBundleVersionInfo>()
                      let version = ParseVersion(entry.AppVersion)
                      where version is not null && version <= GetAppVersion()
                      orderby version descending
                      select entry;
        return fitting.FirstOrDefault() ?? new();
    }

    /// <summary>Unlike the game's own, a version in the catalogue has all three numbers.</summary>
    private Version? ParseVersion(string text)
    {
        if (!Version.TryParse(text, out var version)) Log.Error("crosspromobundles: appVersion {0} for {1} could not be parsed", text, AppTag);
        else if (version.Build >= 0) return version;
        else if (Device.IsDevelopment) Log.Error("crosspromobundles: appVersion {0}  for {1} contains less than 3 numbers. Must be: Major.Minor.Patch", text, AppTag);
        return null;
    }

    private bool Validate()
    {
        // Tag and codes become names of objects and parts of addresses.
        var problem = !StringUtils.IsPlainName(AppTag) || Languages.Count == 0 || !StringUtils.IsPlainName(IcoBundleCode) || !StringUtils.IsPlainName(BannerBundleCode)
                ? "Check '_bundles' list in config file - this entry is unusable: _appTag = {0}"
            : AppsIdentifiersContoller.instance?.TryGetAppInfoByTag(AppTag, out _) != true ? "appsidentifiersstate config does not contain this entry: _appTag = {0}"
            : !AppsIdentifiersContoller.instance.HasCurrentPlatformEntry(AppTag)
                ? "Remove this app's entry from '_bundles' list in config file - it does not support current platform: _appTag = {0}"
            : !PromoBundleRevisions.IsRevisionSupported(StringUtils.GetBundleRevisionFromBundleCode(IcoBundleCode))
                ? "Icon bundle revision is not supported by this version of app: _appTag = {0}"
            : null;
        if (problem is not null) Log.Error(problem, AppTag);
        return problem is null;
    }
}
