namespace Pexil.Config;

/// <summary>
/// Downloads packs of sounds by name, in the version that belongs to this version of the game. The file that tells it comes with the
/// game, and remote configuration may announce a newer one.
/// </summary>
public static class AudioLoader
{
    private const string VersionKey = "_AL_VERSION";
    private const string VersionFile = "versioncontrol.json";

    private static readonly ILog Log = LogFactory.Create(typeof(AudioLoader));
    private static readonly AnalyticsKey ConfigVersion = new ZkvAnalyticsKey("al", "configVersion").SetStore();
    private static readonly Version MinVersion = new(0, 0, 0);

    private static readonly Dictionary<string, DownloadingProgress> Downloads = [];
    private static AssetPackCache loadedPacks = null!;
    private static AudioVersions_r1? audioVersions;

    static AudioLoader() => Statics.Begin(() =>
    {
        Downloads.Clear();
        (loadedPacks, audioVersions, isInited, isUpdated) = (new(), null, false, false);
    });

    public static bool isInited { get; set; }

    /// <summary>Nothing newer has been announced, or it has come.</summary>
    public static bool isUpdated { get; set; }

    private static string BasePath =>
        $"{Client.AppFilesContainer}/{AppConfig.BuildModeContainer}/{AppSettings.instance.appInfo.appTag}/{PrjSettings.instance.ActivePlatformSettings.AppStore}/audio/";

    // Read when first needed: the start of the game doesn't pay for it.
    private static AudioVersions_r1 Versions => audioVersions ??= Newest();

    public static void Init()
    {
        if (isInited) return;
        isInited = true;
        RemoteConfig.Initialized += UpdateRemoteSettingsValue;
        UpdateRemoteSettingsValue();
    }

    public static void UpdateRemoteSettingsValue()
    {
        var announced = RemoteConfig.GetInteger(ConfigVersion);
        if (announced > 0 && announced > Versions.VersionOfFile) FileLoader.GetTextBlob(LoadSet.AUDIO_LOADER, TakeVersionFile, BasePath + VersionFile);
        else isUpdated = true;
    }

    /// <summary>The pack's download, which may have ended already; null for a pack that this version of the game does not have.</summary>
    public static DownloadingProgress? GetAssetPack(string bundleName, int attempts, float attemptsDelay)
    {
        Init();
        var version = GetBundleVersion(bundleName);
        if (version < 0) return null;
        var identity = new BundleVersion(bundleName, "", FileLoader.PackHash.ToText(), 0);
        if (loadedPacks.Get(bundleName) is { } pack) return new(identity, pack);
        var request = Request();
        if (request.Address == "") return null;
        // One that had its pack is of no use any more: the pack has been unloaded.
        if (Downloads.TryGetValue(request.Address, out var running) && running.result is null) return running;
        var download = Downloads[request.Address] = new(request, identity, Request, attempts, attemptsDelay);
        download.OnComplited += finished => loadedPacks.Add(bundleName, finished.result);
        return download;

        PackRequest Request() => FileLoader.GetAssetPackRequest(LoadSet.AUDIO_LOADER, $"{BasePath}{bundleName}_{version}", FileLoader.PackHash, 0);
    }

    /// <summary>−1 for none.</summary>
    public static int GetBundleVersion(string bundleName)
    {
        var app = AppInformation.GetAppVersion(AppSettings.instance.appInfo.bundleVersion);
        return GetHighestSupportedBundleVersion(new(app.Major, app.Minor, app.Build), bundleName);
    }

    /// <summary>From the highest version of the game, up to this one, that lists the pack; −1 for none.</summary>
    public static int GetHighestSupportedBundleVersion(Version appVersion, string bundleName) =>
        (Versions.VersionsInfo ?? [])
            .Where(entry => entry.GetAppVersion is { } version && version > MinVersion && version <= appVersion)
            .OrderByDescending(entry => entry.GetAppVersion)
            .SelectMany(entry => entry.BundleVersions ?? [])
            .FirstOrDefault(bundle => bundle.Name == bundleName)?.Version ?? -1;

    private static void TakeVersionFile(RestResponse response)
    {
        if (response.IsError) return;
        var content = response.Content ?? "";
        // Some editors write a byte order mark before the text.
        var text = content[Math.Max(content.IndexOf('{'), 0)..].Trim();
        if (Read(text) is not { } file || file.VersionOfFile < Versions.VersionOfFile) return;
        audioVersions = file;
        LocalPrefs.SetBy(VersionKey, text);
        LocalPrefs.Save();
        isUpdated = true;
    }

    private static AudioVersions_r1 Newest()
    {
        var shipped = AudioVersionsEditor.GetVersionConfig;
        return LocalPrefs.GetBy(VersionKey) is { } text && Read(text) is { } cached && cached.VersionOfFile > shipped.VersionOfFile ? cached : shipped;
    }

    /// <summary>Null for a file with a fault: the one in use stays.</summary>
    private static AudioVersions_r1? Read(string text)
    {
        try
        {
            var file = Json.ReadRemote<AudioVersions_r1>(text);
            var problem = file is null ? "it is empty" : file.ErrorCheck();
            if (problem == "") return file;
            Log.Warning("The version file of the sounds cannot be used: {0}", problem);
        }
        catch (Newtonsoft.Json.JsonException e)
        {
            Log.Warning("The version file of the sounds cannot be read: {0}", e.Message);
        }

        return null;
    }
}
