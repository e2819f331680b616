namespace Pexil.CrossPromo;

/// <summary>
/// Decides which pack comes next, and keeps what came of it: of each listed app the icon, then the banner, one at a time and only in
/// the language in use. It stands on the front's own object.
/// </summary>
public sealed class CrossItemLoader : Component
{
    private static readonly ILog Logger = LogFactory.CreateFor<CrossItemLoader>();

    private readonly Dictionary<OrunAppUILang, Dictionary<string, CrossItem>> languageItems = [];
    private readonly OrderedDictionary<string, NamedQueue> queues = [];

    // The app whose icon or banner is being downloaded.
    private CrossItem? currentItem;
    private IPromoFront? front;
    private CrossBundleManager? bundleManager;

    public event Action<PromoIconOriginal>? OnIconDownloaded;
    public event Action<PromoBannerOriginal>? OnBannerDownloaded;

    private IPromoFront Front => front ??= Owner.Need<IPromoFront>();
    private CrossBundleManager BundleManager => bundleManager ??= Owner.GetOrAdd<CrossBundleManager>();

    // Lists ----------------------------------------------------------------------------------------------------------------

    /// <summary>Sets the list of a queue in a language. What is still on some list keeps what it has; all else goes.</summary>
    public void SetBundleInfos(string name, OrunAppUILang language, IEnumerable<AppBundleInfo>? bundleInfos, bool startDownloading)
    {
        var queue = EnsureQueue(name);
        var list = queue.GetOrAdd(language);
        list.Set(EnumerateItems(language, bundleInfos ?? []));
        CollectGarbage(language);
        if (!startDownloading) return;
        queue.IsActive = true;
        Logger.Debug(() => $"Loading sequence for {name} queue, {language} language:" + string.Concat(list.Select(item => $"\n     * {item.AppTag}")));
    }

    public int GetPriority(string name) => EnsureQueue(name).MaxPriority;

    public void SetPriority(string name, int priority) => EnsureQueue(name).MaxPriority = priority;

    /// <summary>Seconds of game time that are left; below 0 when they are over.</summary>
    public float GetPause(string name) => EnsureQueue(name).PauseUntilTime - (float)Clock.Time;

    public void SetPause(string name, float pauseDuration) => EnsureQueue(name).PauseUntilTime = (float)Clock.Time + pauseDuration;

    public void Remove(string name)
    {
        if (!queues.Remove(name)) return;
        foreach (var language in languageItems.Keys) CollectGarbage(language);
    }

    public bool IsDownloading(OrunAppUILang language) => queues.Values.Any(q => q.IsDownloading(language));

    /// <summary>Whether an app's pack is being loaded, also during a pause.</summary>
    public bool IsDownloading(string name, OrunAppUILang language) => queues.GetValueOrDefault(name)?.IsDownloading(language) == true;

    public IEnumerable<CrossItem> Enumerate(string name) => ItemsOf(ListsOf(name));
    public IEnumerable<CrossItem> Enumerate(string name, OrunAppUILang language) => ItemsOf(ListsOf(name).Where(list => list.Language == language));

    // An app shows only when both its icon and its banner are there.
    public IEnumerable<PromoIconOriginal> EnumerateIcons(string name) => IconsOf(Enumerate(name));
    public IEnumerable<PromoIconOriginal> EnumerateIcons(string name, OrunAppUILang language) => IconsOf(Enumerate(name, language));
    public IEnumerable<PromoBannerOriginal> EnumerateBanners(string name) => BannersOf(Enumerate(name));
    public IEnumerable<PromoBannerOriginal> EnumerateBanners(string name, OrunAppUILang language) => BannersOf(Enumerate(name, language));

    private IEnumerable<LanguageQueue> ListsOf(string name) => queues.Values.Where(queue => queue.Name == name).SelectMany(lists => lists);
    private static IEnumerable<CrossItem> ItemsOf(IEnumerable<LanguageQueue> lists) => lists.SelectMany(list => list).Where(item => !item.IsDisposed);
    private static IEnumerable<PromoIconOriginal> IconsOf(IEnumerable<CrossItem> items) => items.Where(item => item.IsUsable).Select(item => item.Icon!);
    private static IEnumerable<PromoBannerOriginal> BannersOf(IEnumerable<CrossItem> items) => items.Where(item => item.IsUsable).Select(item => item.Banner!);

    private NamedQueue EnsureQueue(string name)
    {
        if (!queues.TryGetValue(name, out var queue)) queues[name] = queue = new(name);
        return queue;
    }

    private IEnumerable<CrossItem> EnumerateItems(OrunAppUILang language, IEnumerable<AppBundleInfo> bundleInfos)
    {
        if (!languageItems.TryGetValue(language, out var items)) languageItems[language] = items = [];
        foreach (var info in bundleInfos.Where(info => info.AppTag != ""))
        {
            if (!items.TryGetValue(info.AppTag, out var item)) items[info.AppTag] = item = new(language);
            item.BundleInfo = info;
            yield return item;
        }
    }

    private void CollectGarbage(OrunAppUILang language)
    {
        if (!languageItems.TryGetValue(language, out var items)) return;
        var listed = queues.Values.SelectMany(q => q.Get(language) ?? Enumerable.Empty<CrossItem>()).ToHashSet();
        foreach (var (tag, item) in items.Where(i => !listed.Contains(i.Value)).ToArray())
        {
            items.Remove(tag);
            item.Dispose();
        }
    }

    // Downloads ------------------------------------------------------------------------------------------------------------

    protected override void Frame()
    {
        if (!Front.Initialized || currentItem?.IsFinished == false) return;
        while (SelectMaxPriorityItem(Front.CurrentLanguage) is { } item)
        {
            currentItem = item;
            if (item.IconState == DownloadState.NotStarted) LoadIcon(item);
            // Without a banner the app is of no use: the next one's turn.
            else if (!LoadBanner(item)) continue;
            return;
        }

        currentItem = null;
    }

    private CrossItem? SelectMaxPriorityItem(OrunAppUILang language)
    {
        NamedQueue? best = null;
        CrossItem? nextItem = null;
        foreach (var queue in queues.Values)
        {
            if (!queue.IsActive || queue.PauseUntilTime > (float)Clock.Time || best is not null && queue.Priority < best.Priority) continue;
            if (queue.Get(language)?.GetNextItem() is { } item) (best, nextItem) = (queue, item);
        }

        if (best is not null) best.Priority--;
        return nextItem;
    }

    private void LoadIcon(CrossItem item)
    {
        item.IconState = DownloadState.InProgress;
        BundleManager.GetTemplateAsync(item.IconBundleName, args => OnIconSuccessfulDownload(item, args), _ =>
        {
            if (EndsDownload(item, item.IconState)) item.IconState = DownloadState.Failed;
        });
    }

    private bool LoadBanner(CrossItem item)
    {
        var name = item.BannerBundleName;
        if (name == "" || !PromoBundleRevisions.IsRevisionSupported(StringUtils.GetBundleRevisionFromBundleName(name)))
        {
            item.BannerState = DownloadState.Invalid;
            return false;
        }

        item.BannerState = DownloadState.InProgress;
        BundleManager.GetTemplateAsync(name, args => OnBannerSuccessfulDownload(item, args), _ =>
        {
            if (EndsDownload(item, item.BannerState)) item.BannerState = DownloadState.Failed;
        });
        return true;
    }

    private void OnIconSuccessfulDownload(CrossItem item, PromoTemplateLoadEventArgs args)
    {
        EndsDownload(item, item.IconState);
        // The icon gets a square collider later. Those that the pack brought could lie over the whole map.
        args.Template!.ForComponentsInChildren<Collider>(c => c.Destroy());
        var icon = item.Icon = InitializeTemplate<PromoIconOriginal>(args, StringUtils.GetIconObjName, out var appTag, out var language);
        item.IconState = DownloadState.Succeeded;
        icon.Init(appTag, language, StringUtils.GetBundleRevisionFromBundleName(args.BundleName));
        if (item.IsDisposed) item.Dispose();
        else OnIconDownloaded?.Invoke(icon);
    }

    private void OnBannerSuccessfulDownload(CrossItem item, PromoTemplateLoadEventArgs args)
    {
        EndsDownload(item, item.BannerState);
        var banner = item.Banner = InitializeTemplate<PromoBannerOriginal>(args, StringUtils.GetBannerObjName, out var appTag, out _);
        item.BannerState = DownloadState.Succeeded;
        (banner.appTag, banner.bundleRevision) = (appTag, StringUtils.GetBundleRevisionFromBundleName(args.BundleName));
        if (item.IsDisposed) item.Dispose();
        else OnBannerDownloaded?.Invoke(banner);
    }

    /// <summary>
    /// Whether an answer is the one that is waited for; then it is the next one's turn. A pack that failed at first may still come
    /// while others are on the way: it goes to its own app, and changes nothing for them.
    /// </summary>
    private bool EndsDownload(CrossItem item, DownloadState state)
    {
        if (state != DownloadState.InProgress) return false;
        if (item == currentItem) currentItem = null;
        return true;
    }

    /// <summary>Puts what a pack brought below a new object, and adds the component that hands out copies of it.</summary>
    private T InitializeTemplate<T>(PromoTemplateLoadEventArgs args, Func<string, OrunAppUILang, string> nameOf, out string appTag, out OrunAppUILang language)
        where T : PromoTemplateOriginal, new()
    {
        (appTag, language) = (StringUtils.GetAppTag(args.BundleName), StringUtils.GetLangFromBundleName(args.BundleName));
        var holder = new SceneObject(nameOf(appTag, language), Transform);
        args.Template!.Name = holder.Name;
        CrossUtils.SetParent(args.Template.Transform, holder.Transform, resetToParent: true);
        return holder.Add<T>();
    }
}
