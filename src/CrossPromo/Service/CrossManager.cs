using System.Collections;
using System.Globalization;

namespace Pexil.CrossPromo;

/// <summary>
/// What the game sees of cross-promotion. It has icons and banners of other apps loaded, hands out the icons that are there, and
/// tells what becomes of them. What is not there yet is not waited for.
/// </summary>
public sealed partial class CrossManager : GlobalSingletonBehaviourDI<CrossManager>, IPromoFront
{
    public const OrunAppUILang FallbackLanguage = OrunAppUILang.en;
    public const string CrossPromoName = "CrossPromo";

    private const string IconsNotAllowedReason = "because cross promotion is forbidden for this session or no minigames have been launched yet";

    private static readonly ILog Log = LogFactory.CreateFor<CrossManager>();
    private static readonly string wasMinigameLaunchedKey = CPLocalPrefs.CreateKey("manager.wasMinigameLaunched");

    // Far from every camera: what was loaded lives below.
    private static readonly Vector3 Storeroom = new(-10000, -10000, 10000);

    private readonly Dictionary<OrunAppUILang, int> numberOfPromosForLanguage = [], numberOfPlacesForLanguage = [];
    private readonly HashSet<OpenUIViewPromo> iconSubscriptions = [];
    private readonly HashSet<string> shownAdTags = [];

    [Inject] private readonly AppState appState = null!;

    private PromoSettings crossPromotionSettings = null!;
    private float loadNewLangDelay;
    private bool useFallbackLanguage, mayDownload;
    private int showAtSession = 1;
    private bool showOnlyAfterMinigame = true;
    private List<PromoIconOriginal>? iconOriginals;
    private IReadOnlyList<AppBundleInfo>? bundleInfosForIcons;
    private AppStoreProxy? appStoreProxy;
    private CrossBundleManager? bundleManager;
    private CrossItemLoader? crossItemLoader;

    static CrossManager() => Statics.Begin(() =>
    {
        IconClicked = BannerOpened = BannerClosed = null;
        IconsReturned = null;
    });

    /// <summary>Icons were handed out.</summary>
    public static event Action? IconsReturned;

    public static event EventHandler<PromoItemEventArgs>? IconClicked;
    public static event EventHandler<PromoItemEventArgs>? BannerOpened;
    public static event EventHandler<PromoItemEventArgs>? BannerClosed;

    public bool Initialized { get; private set; }

    public float UnloadUnusedPromoDelay { get; private set; }

    public AppStoreProxy AppStoreProxy => InitializeComponent(ref appStoreProxy, p => p.Init(crossPromotionSettings));
    public CrossBundleManager BundleManager => InitializeComponent(ref bundleManager);
    public CrossItemLoader CrossItemLoader => InitializeComponent(ref crossItemLoader);

    public OrunAppUILang CurrentLanguage => useFallbackLanguage ? FallbackLanguage : appState.CurrentLang;

    /// <summary>Once true, it stays so.</summary>
    public bool WasMinigameLaunched
    {
        get => CPLocalPrefs.GetBool(wasMinigameLaunchedKey, false);
        set
        {
            if (!value || WasMinigameLaunched) return;
            CPLocalPrefs.SetBool(wasMinigameLaunchedKey, true);
            CPLocalPrefs.TriggerSaveToFile();
        }
    }

    public bool AreIconsAllowedInThisSession => showAtSession > 0 && ZkvSomeAnalytics.instance!.GameLaunchCount >= showAtSession;
    public bool AreIconsAllowed => AreIconsAllowedInThisSession && (!showOnlyAfterMinigame || WasMinigameLaunched);
    public bool ArePromosDownloadingForCurrentLanguage => CrossItemLoader.IsDownloading(CrossPromoName, CurrentLanguage);
    public int GetPromosCountForCurrentLanguage() => AreIconsAllowed ? numberOfPromosForLanguage.GetValueOrDefault(CurrentLanguage) : 0;
    public int GetAvailableIconsCountForCurrentLanguage() => AreIconsAllowed ? StateProvider.CurrentState.ValidTags.Count : 0;

    public int FallbackLanguagePlacesCount =>
        numberOfPromosForLanguage.GetValueOrDefault(FallbackLanguage) is > 0 and var count ? count : numberOfPromosForLanguage.Values.FirstOrDefault(n => n > 0);

    [Inject]
    public void Init(PromoSettings promoSettings)
    {
        crossPromotionSettings = promoSettings;
        (loadNewLangDelay, UnloadUnusedPromoDelay) = (promoSettings.loadNewLangDelay, promoSettings.unloadUnusedPromoDelay);
    }

    // Beginning ------------------------------------------------------------------------------------------------------------

    protected override void DoAwake()
    {
        (Transform.Position, Transform.Rotation, Transform.LocalScale) = (Storeroom, Quaternion.Identity, Vector3.One);
        appState.AppLanguageChanged += _ => ChangedLanguage();
        // What is installed meanwhile is left out the next time.
        IconsReturned += static () => StateProvider.CurrentState.ClearCache();
    }

    protected override void FirstFrame() => StartRoutine(Start());

    private IEnumerator Start()
    {
        // Not before the first picture: to ask for the network takes longer than all the rest.
        yield return Wait.Frames(2);
        _ = AppStoreProxy;
        if (Device.IsOnline) yield return Wait.Seconds(1);
        ReadLoadingDelays();
        ReadSession();
        CPBundleLoadingAnalytics.SendAnalyticsFromPreviousSession();
        if (Device.IsDevelopment && CPRemoteSettings.GetDeleteCachedBundlesValue()) CrossBundleManager.DeleteCachedBundles();
        else PackCache.Expiry = TimeSpan.FromSeconds(CrossConstants.ClearCacheDelay);
        Task.Run(PackCache.RemoveExpired).Forget();
        Initialized = true;
        Log.Info("CrossManager is initialized");
    }

    private void ReadLoadingDelays()
    {
        var delays = CPRemoteSettings.ParseStringValue(CPRemoteSettings.GetLangLoadingDelaysValue());
        if (TryReadInt(delays, "load", out var load)) loadNewLangDelay = load;
        if (TryReadInt(delays, "delete", out var delete)) UnloadUnusedPromoDelay = delete;
    }

    private void ReadSession()
    {
        var session = CPRemoteSettings.ParseStringValue(CPRemoteSettings.GetShowAtSessionValue());
        showAtSession = TryReadInt(session, "Session", out var number) ? number : 1;
        showOnlyAfterMinigame = bool.TryParse(session.GetValueOrDefault("Minigame"), out var afterMinigame) && afterMinigame;
    }

    private static bool TryReadInt(Dictionary<string, string> values, string key, out int number) =>
        int.TryParse(values.GetValueOrDefault(key), CultureInfo.InvariantCulture, out number);

    private T InitializeComponent<T>(ref T? field, Action<T>? initializer = null) where T : Component, new()
    {
        if (field.IsLive()) return field;
        field = Owner.GetOrAdd<T>();
        initializer?.Invoke(field);
        return field;
    }

    // Loading --------------------------------------------------------------------------------------------------------------

    /// <summary>The game tells how many places it has for icons; <see cref="OrunAppUILang.none"/> stands for all languages.</summary>
    public void SetNumberOfPromosForLanguage(OrunAppUILang language, int places)
    {
        numberOfPromosForLanguage[language] = StateProvider.CurrentState.GetPromoTagsListForLanguage(language).Count;
        numberOfPlacesForLanguage[language] = places;
        Log.Info("set number of promos to place for {0} lang: {1}", places, language);
    }

    public int GetPlacesCountForCurrentLanguage(int @default) => numberOfPlacesForLanguage.GetValueOrDefault(CurrentLanguage, @default);

    public void LoadPromoForCurrentLanguage() => LoadPromoForLanguage(CurrentLanguage);

    private void LoadPromoForLanguage(OrunAppUILang language)
    {
        var apps = StateProvider.CurrentState.GetPromoTagsListForLanguage(language);
        if (apps.Count > 0) Report.Plain("Loaded bundles: \n" + string.Concat(apps.Select(a => a.AppTag + "\n")));
        else
        {
            useFallbackLanguage = true;
            language = FallbackLanguage;
            apps = StateProvider.CurrentState.GetPromoTagsListForLanguage(language);
        }

        SetBundleInfos(language, apps, startDownloading: true);
    }

    // The loader looks for work in each frame: it is not made before there are apps. After the first request to download, later lists are loaded, too.
    private void SetBundleInfos(OrunAppUILang language, IReadOnlyList<AppBundleInfo> apps, bool startDownloading)
    {
        mayDownload |= startDownloading;
        if (apps.Count > 0 || crossItemLoader.IsLive()) CrossItemLoader.SetBundleInfos(CrossPromoName, language, apps, mayDownload);
    }

    private List<PromoIconOriginal> LoadedIcons() => [.. crossItemLoader.Live()?.EnumerateIcons(CrossPromoName) ?? []];
    private List<PromoIconOriginal> LoadedIcons(OrunAppUILang language) => [.. crossItemLoader.Live()?.EnumerateIcons(CrossPromoName, language) ?? []];

    public void ChangedLanguage()
    {
        Log.Info("language change (to {0}) registered. Waiting {1} to load promo for new language.", appState.CurrentLangStr, loadNewLangDelay);
        useFallbackLanguage = false;
        LoadPromoForLanguage(CurrentLanguage);
        crossItemLoader.Live()?.SetPause(CrossPromoName, loadNewLangDelay);
        LetGoOfOtherLanguages().Forget();
    }

    /// <summary>Waits a frame, in which a map replaces its icons: those in use cannot be marked as unused.</summary>
    private async Task LetGoOfOtherLanguages()
    {
        await Wait.NextFrame(WhileAlive);
        foreach (var original in LoadedIcons())
        {
            if (original.language == CurrentLanguage) original.UnmarkAsUnused();
            else original.MarkAsUnused();
        }
    }

    // Banners --------------------------------------------------------------------------------------------------------------

    public bool ShowCrossPromoGallery(string tag, bool isSingleBanner) => ShowCrossPromoGallery(tag, CurrentLanguage, isSingleBanner);

    public bool ShowCrossPromoGallery(string tag, OrunAppUILang language, bool isSingleBanner) => BannerGallery.instance!.Open(
        isSingleBanner ? CPAnalytics.BannerCustomEvent : CPAnalytics.BannerScrollEvent, language,
        bundleInfosForIcons ?? StateProvider.CurrentState.GetPromoTagsListForLanguage(language), tag,
        canAdd: true, isSingleBanner, showAdAlert: false, sendCloseAnalytics: false);

    public void CloseGallery() => BannerGallery.instance?.Close();

    /// <summary>One app's banner as an advertisement; each time another app's, if none is named.</summary>
    public bool ShowCrossPromoAd(string? tag) => ShowCrossPromoAd(tag, CurrentLanguage);

    public bool ShowCrossPromoAd(string? tag, OrunAppUILang language) => BannerGallery.instance!.Open(
        CPAnalytics.BannerAdsEvent, language,
        BannerGallery.FilterOneItem(StateProvider.CurrentState.GetPromoTagsListForLanguage(language), tag, language, shownAdTags), tag,
        canAdd: false, isSingleBanner: true, showAdAlert: true, sendCloseAnalytics: true);
}
