namespace Pexil.Config;

/// <summary>Which part of the game asks for a file.</summary>
public enum LoadSet { Default = 0, SHELL = 1, AUDIO_LOADER = 5, CROSS_PROMO = 6 }

/// <summary>The kinds of storage that there are.</summary>
public enum OrunAppStorageServices { OVH = 1 }

/// <summary>The one storage of the run. Remote configuration may tell who uses which kind; that is kept for when there is a second one.</summary>
public static class Client
{
    private static readonly Dictionary<LoadSet, string> KindActions = new()
    {
        [LoadSet.Default] = "ssSrv",
        [LoadSet.AUDIO_LOADER] = "alSrv",
        [LoadSet.CROSS_PROMO] = "cpSrv",
    };

    private static StorageServiceClient? client;
    private static StorageService? service;
    private static bool isInitialized;

    static Client() => Statics.Begin(() => (client, service, isInitialized) = (null, null, false));

    public static string AppConfigContainer => AppConfig.AppConfigContainer;
    public static string AppCommunicationContainer => AppConfig.AppCommunicationContainer;
    public static string AppFilesContainer => AppConfig.AppFilesContainer;

    /// <summary>Made when the first file is asked for: account and token stay as they are then.</summary>
    public static StorageServiceClient ovhClient
    {
        get
        {
            Init();
            return client ??= StorageServiceClient.Create();
        }
    }

    public static StorageService ovhStorageService => service ??= ovhClient.GetBlobService();

    // By purpose: whoever adds a second kind of storage tells them apart here.
    public static StorageServiceClient defaultClient => GetStorageClient(OrunAppStorageServices.OVH);
    public static StorageServiceClient audioLoaderClient => GetStorageClient(OrunAppStorageServices.OVH);
    public static StorageServiceClient crossPromotionClient => GetStorageClient(OrunAppStorageServices.OVH);
    public static StorageService StorageService => GetStorageService(OrunAppStorageServices.OVH);
    public static StorageService StorageServiceForShell => GetStorageService(OrunAppStorageServices.OVH);
    public static StorageService StorageServiceForAudioLoader => GetStorageService(OrunAppStorageServices.OVH);
    public static StorageService StorageServiceForCrossPromo => GetStorageService(OrunAppStorageServices.OVH);

    public static StorageServiceClient GetStorageClient(OrunAppStorageServices kind) => ovhClient;
    public static StorageService GetStorageService(OrunAppStorageServices kind) => ovhStorageService;

    public static void Init()
    {
        if (isInitialized) return;
        isInitialized = true;
        RemoteConfig.Initialized += UpdateRemoteSettingsValues;
        UpdateRemoteSettingsValues();
    }

    public static void UpdateRemoteSettingsValues()
    {
        foreach (var (_, action) in KindActions) ProcessRemoteSettingsValue(new ZkvAnalyticsKey("ss", action).SetStore());
    }

    private static void ProcessRemoteSettingsValue(AnalyticsKey key)
    {
        var kind = RemoteConfig.GetInteger(key, -1);
        if (!Enum.IsDefined((OrunAppStorageServices)kind)) return;
        if (kind != LocalPrefs.GetInt(key.ToString(), (int)OrunAppStorageServices.OVH)) LocalPrefs.SetInt(key.ToString(), kind);
    }
}
