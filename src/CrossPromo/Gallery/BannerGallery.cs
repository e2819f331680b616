namespace Pexil.CrossPromo;

/// <summary>
/// Shows other apps over the whole picture: a row of icons at the bottom, above it the banner of the one in the middle.
/// A banner's button leads to its app.
/// </summary>
public sealed partial class BannerGallery : GlobalSingletonBehaviourDI<BannerGallery>
{
    public const OrunAppUIViewMode UIViewMode = OrunAppUIViewMode.CrossPromotionView;
    private const string GalleryOptionsPath = "UI/CrossPromotion_Gallery_Options", ElementsPath = "UI/CrossPromotion_Gallery_Elements";

    private readonly List<BannerGalleryItem> items = [];

    // What waits for an icon or a banner, by the name that the loaded object will have.
    private readonly Dictionary<string, Action<SceneObject>> itemInitializers = [];
    private readonly Dictionary<string, double> itemLoadTimes = [];
    private bool isSingleBanner, showAdAlert, sendCloseAnalytics, canAdd;
    private string? analyticsEvent, startingTag;

    // For trying things out: the most apps, the most seconds by which each is late, and options that hold for every opening.
    public int ItemsLimit = -1;
    public float RandomLoadingDuration;
    public bool ForceSingleBanner, ForceShowAdMode, ForceSendCloseAnalytics;

    public event Action? OnFailedToInitialize, OnZeroItems, OnFailedToOpen;

    /// <summary>OnOpened and OnClosed name the first app that is loaded, OnItemActivated the one whose banner was touched.</summary>
    public event EventHandler<CrossAdEventArgs>? OnOpened, OnItemActivated, OnClosed;

    public IEnumerable<AppBundleInfo> BundleInfos => items.Select(i => i.BundleInfo);
    public IEnumerable<AppBundleInfo> LoadedBundleInfos => items.Where(i => i.IsLoaded).Select(i => i.BundleInfo);
    public int ItemsCount => items.Count;
    public int LoadedItemsCount => items.Count(i => i.IsLoaded);
    public string AnalyticsEvent => analyticsEvent ?? "";
    public string StartingTag => startingTag ?? "";
    public bool IsSingleBanner => isSingleBanner;
    public bool IsAd => showAdAlert;
    public OrunAppUILang Language { get; private set; }
    public AppStoreProxy? StoreProxy => IPromoFront.Current?.AppStoreProxy;

    private bool IsOpen => IsInitialized && Owner.IsOn;

    /// <summary>The parental gate is open above the gallery, and touches are meant for it.</summary>
    private static bool IsCovered => AppState.instance!.IsShowParentalGate;

    // Open and close -----------------------------------------------------------------------------------------------------

    /// <param name="canAdd">Whether apps that load later join the gallery. If not, one must be loaded already.</param>
    /// <returns>Whether there is something to see.</returns>
    public bool Open(string analyticsEvent, OrunAppUILang language, IEnumerable<AppBundleInfo?> bundleInfos, string? startingTag,
        bool canAdd, bool isSingleBanner, bool showAdAlert, bool sendCloseAnalytics)
    {
        Close();
        Messages.Send(OrunAppUIViewEvent.BeforeCreateUIView, UIViewMode);
        Initialize();
        if (!IsInitialized)
        {
            Messages.Send(OrunAppUIViewEvent.ShowUIView, UIViewMode, false);
            OnFailedToInitialize?.Invoke();
            OnFailedToOpen?.Invoke();
            return false;
        }

        this.isSingleBanner = ForceSingleBanner || isSingleBanner;
        this.showAdAlert = ForceShowAdMode || showAdAlert;
        this.sendCloseAnalytics = ForceSendCloseAnalytics || sendCloseAnalytics;
        Language = language;
        if (this.isSingleBanner) (bundleInfos, canAdd) = (FilterOneItem(bundleInfos.OfType<AppBundleInfo>(), startingTag, language, null), false);
        Clear(canAdd, analyticsEvent, startingTag);
        AddItems(bundleInfos);
        RefreshItems(force: true);
        if (items.Count == 0 || !canAdd && LoadedItemsCount == 0)
        {
            OnZeroItems?.Invoke();
            OnFailedToOpen?.Invoke();
            Clear(false, null, null);
            Owner.IsOn = false;
            return false;
        }

        if (Options.StartLoadedItemsAtFullSize)
            foreach (var item in items) item.Progress = item.IsLoaded ? 1 : 0;
        Owner.IsOn = true;
        SetupElements();
        RefreshLayout();
        AppState.instance!.UIViewMode |= UIViewMode;
        Messages.Send(OrunAppUIViewEvent.ShowUIView, UIViewMode, true);
        OnOpened?.Invoke(this, new(LoadedBundleInfos.FirstOrDefault()?.AppTag));
        return true;
    }

    public void Close()
    {
        if (!IsOpen) return;
        if (sendCloseAnalytics) StoreProxy?.SendAnalytics(AnalyticsEvent, "close", null, null, null);
        Messages.Send(OrunAppUIViewEvent.CloseUIView, UIViewMode);
        if (AppState.instance is { } state) state.UIViewMode &= ~UIViewMode;
        var first = LoadedBundleInfos.FirstOrDefault()?.AppTag;
        Clear(false, null, null);
        Owner.IsOn = false;
        Messages.Send(OrunAppUIViewEvent.AfterCloseUIView, UIViewMode);
        OnClosed?.Invoke(this, new(first));
    }

    protected override void DoDestroy() => Close();

    protected override void Late()
    {
        if (!IsInitialized) return;
        if (IsCovered) row.RestartWaits();
        else if (Keys.WentUp(RemoteKey.Back))
        {
            Keys.Take();
            Close();
            return;
        }

        RefreshItems(force: false);
        row.Distribute();
        row.SetStartingItem(startingTag);
        row.Step();
        RefreshLayout();
    }

    // Apps ---------------------------------------------------------------------------------------------------------------

    private void Clear(bool canAdd, string? analyticsEvent, string? startingTag)
    {
        (this.canAdd, this.analyticsEvent, this.startingTag) = (canAdd, analyticsEvent, startingTag);
        items.ForEach(i => i.Dispose());
        items.Clear();
        itemInitializers.Clear();
        itemLoadTimes.Clear();
        row.Reset();
    }

    private void AddItems(IEnumerable<AppBundleInfo?> bundleInfos)
    {
        var backdrop = FindBackdrop();
        foreach (var info in ItemsLimit < 0 ? bundleInfos : bundleInfos.Take(ItemsLimit))
        {
            if (info is null || info.AppTag.Length == 0 || items.Exists(i => i.Tag == info.AppTag) || !CanBePromoted(info)) continue;
            var index = items.Count;
            var item = new BannerGalleryItem(info, AnalyticsEvent, backdrop, itemsParent);
            item.Icon.MayAnimate = Options.UseIconAnimation;
            item.Banner.MayAnimate = Options.UseBannerAnimation;
            itemInitializers[StringUtils.GetIconObjName(info.AppTag, Language)] = loaded => item.LoadedIcon = loaded.Get<PromoIconOriginal>();
            itemInitializers[StringUtils.GetBannerObjName(info.AppTag, Language)] = loaded => item.LoadedBanner = loaded.Get<PromoBannerOriginal>();
            item.OnTouchIcon += () => row.OnTouchIcon(index);
            item.OnTouchBanner += () => OnItemActivated?.Invoke(this, new(item.Tag));
            item.Banner.VisibilityChanged += visible =>
            {
                if (visible) StoreProxy?.SendAnalytics(AnalyticsEvent, "show", item.Tag, null, isSingleBanner ? null : startingTag);
            };
            items.Add(item);
        }
    }

    /// <summary>Hands over what was loaded since the last time.</summary>
    private void RefreshItems(bool force)
    {
        if (!canAdd && !force || itemInitializers.Count == 0) return;
        foreach (var loadedObject in LoadedObjects)
            if (itemInitializers.TryGetValue(loadedObject.Name, out var initialize) && IsDue(loadedObject.Name))
            {
                initialize(loadedObject);
                itemInitializers.Remove(loadedObject.Name);
            }
    }

    private bool IsDue(string name)
    {
        if (RandomLoadingDuration <= 0) return true;
        if (!itemLoadTimes.TryGetValue(name, out var loadTime)) itemLoadTimes[name] = loadTime = Clock.Time + Chance.Between(0, RandomLoadingDuration);
        return Clock.Time >= loadTime;
    }

    private static IEnumerable<SceneObject> LoadedObjects => IPromoFront.Current!.Transform.Children.Where(c => !c.IsDestroyed);

    private static bool CanBePromoted(AppBundleInfo info) => !info.IsInstalled && info.IsAvailableInCurrentCountry;

    /// <summary>One app to be shown alone: the named one, or any that is loaded.</summary>
    /// <param name="shownApps">Those that had their turn; none comes twice before all have come.</param>
    public static IEnumerable<AppBundleInfo?> FilterOneItem(IEnumerable<AppBundleInfo> bundleInfos, string? tag, OrunAppUILang language, ISet<string>? shownApps)
    {
        if (string.IsNullOrEmpty(tag)) return [FindAnyAvailableItem(bundleInfos, language, shownApps)];
        return bundleInfos.Where(i => i.AppTag == tag);
    }

    private static AppBundleInfo? FindAnyAvailableItem(IEnumerable<AppBundleInfo> bundleInfos, OrunAppUILang language, ISet<string>? shownApps)
    {
        var loadedNames = LoadedObjects.Select(o => o.Name).ToHashSet();
        var available = bundleInfos.Where(i => CanBePromoted(i)
            && loadedNames.Contains(StringUtils.GetIconObjName(i.AppTag, language)) && loadedNames.Contains(StringUtils.GetBannerObjName(i.AppTag, language))).ToArray();
        if (shownApps is null) return available.FirstOrDefault();
        var next = available.FirstOrDefault(i => !shownApps.Contains(i.AppTag));
        if (next is null)
        {
            shownApps.Clear();
            next = available.FirstOrDefault();
        }

        if (next is not null) shownApps.Add(next.AppTag);
        return next;
    }
}
