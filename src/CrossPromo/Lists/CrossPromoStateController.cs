namespace Pexil.CrossPromo;

/// <summary>Keeps the lists new for the whole run, and answers what others ask of them.</summary>
public sealed class CrossPromoStateController : GlobalSingletonBehaviour<CrossPromoStateController>
{
    private static readonly ILog Log = LogFactory.CreateFor<CrossPromoStateController>();

    private readonly Dictionary<OrunAppUILang, List<AppBundleInfo>> requestedPromoTags = [];
    private readonly StateUpdater stateUpdater = new();
    private readonly BundlesUpdater bundlesUpdater = new();

    static CrossPromoStateController() => Statics.Begin(() => (CrossPromoStateUpdated, CrossPromoBundlesUpdated) = (null, null));

    public static event Action<State>? CrossPromoStateUpdated;
    public static event Action<Bundles>? CrossPromoBundlesUpdated;

    /// <summary>One of the calls at the start of the game. The front comes after the lists.</summary>
    public static void AddToInitialization()
    {
        AppState.CrossPromoInitialization += static () => Run();
        AppState.CrossPromoInitialization += static () => Context.Project!.Get<IPromoFront>();
    }

    protected override void DoAwake()
    {
        stateUpdater.Updated += static config => CrossPromoStateUpdated.Raise(config, Log);
        stateUpdater.Run();
        bundlesUpdater.Updated += static config => CrossPromoBundlesUpdated.Raise(config, Log);
        bundlesUpdater.Run();
    }

    /// <summary>From the catalogue that the state in use has; empty for an app that is not in it.</summary>
    public string GetBannerBundleName(string appTag, OrunAppUILang lang) => StateProvider.CurrentState.GetBannerBundleName(appTag, lang);

    /// <summary>The apps whose packs may be loaded, as they were at the first call, without those installed since.</summary>
    public List<AppBundleInfo> GetPromoAppList(OrunAppUILang lang)
    {
        if (requestedPromoTags.TryGetValue(lang, out var tags)) return Offered(tags);
        Log.Info("using v {0} in bundle loading.", StateProvider.CurrentState.CodeVersion);
        return requestedPromoTags[lang] = Offered(StateProvider.CurrentState.GetPromoTagsListForLanguage(lang).Where(a => a.IsAvailableInCurrentCountry));

        static List<AppBundleInfo> Offered(IEnumerable<AppBundleInfo> apps) => [.. apps.Where(a => !a.IsInstalled).DistinctBy(a => a.AppTag)];
    }
}
