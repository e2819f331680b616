using System.Diagnostics.CodeAnalysis;

namespace Pexil.CrossPromo;

/// <summary>The order in which other apps are shown, by kind of user and language. An opened app changes it, and the device keeps that.</summary>
public sealed class State : RemoteJsonConfig<State>
{
    public static readonly ListAddress Address = new("crosspromostate", revision: 3);

    private static readonly ILog Log = LogFactory.CreateFor<State>(LogConstants.CrossPromoStateLog);

    private readonly Dictionary<OrunAppUILang, IReadOnlyList<AppBundleInfo>> bundleCache = [];
    private readonly Dictionary<OrunAppUILang, IReadOnlyList<string>> validTagsCache = [];

    [Stored] private int codeVersion;
    [Stored] private UserTypeList?[]? priorities = null;

    /// <summary>Not for this game: it goes back into the file as it came.</summary>
    public PriorityListEntry?[]? inappPriorities;

    public override int FormatIteration => 0;
    public override string LocalPrefsTopic => "cps";
    public override bool StoreDependent => true;
    public override string NoSourceText => "cannot find source file; init empty instance, v 0";

    public override int CodeVersion
    {
        get => codeVersion;
        set => codeVersion = value;
    }

    /// <summary>A state without lists is one too: it ends all promotion.</summary>
    protected override int? AppCount => priorities?.Select(l => l?.LongestList ?? 0).DefaultIfEmpty().Max();

    // What the provider gives to the state in use.
    public IPromoFront CrossManager { get; set; } = null!;
    public Bundles Bundles { get; set; } = null!;
    public IPriorityListStorage CrossPromoStorage { get; set; } = null!;
    public UserType UserType { get; set; }

    private static string ThisAppTag => AppSettings.instance.appInfo.appTag;

    private OrunAppUILang Language => CrossManager.CurrentLanguage;
    private UserTypeList? CurrentList => priorities?.FirstOrDefault(l => l?.UserType == UserType);

    public static State CreateInstanceFromSavedData() => CreateFromSavedData(Address.LocalUri, Address.ResourceName, Log);

    /// <summary>The current language's own list. One that has none begins with a copy of the standard list.</summary>
    public PriorityListEntry CurrentIconsPriorityEntry
    {
        get
        {
            // Without lists for this kind of user there is nothing to show, and nothing to keep.
            if (CurrentList is not { } list) return new(Language, []);
            if (list.Find(Language) is { } existing) return existing;
            var languageless = list.Find(OrunAppUILang.none);
            if (languageless is null) Log.Error("couldn't find a priority list entry for the 'none' language");
            var entry = new PriorityListEntry(Language, languageless?.Tags.Select(t => t.Copy()) ?? []);
            list.Add(entry);
            return entry;
        }
    }

    public List<TagInfo> CurrentTags => CurrentIconsPriorityEntry.Tags;

    /// <summary>What may be shown now, in the list's order, as it was when first asked for.</summary>
    public IReadOnlyList<string> ValidTags
    {
        get
        {
            var language = Language;
            if (validTagsCache.TryGetValue(language, out var cached)) return cached;
            return validTagsCache[language] = [.. CurrentTags.Where(t => GetValidBundle(t.Tag, t.Weight, language, visible: true, out _)).Select(t => t.Tag).Distinct()];
        }
    }

    public int AvailableIconsCount => ValidTags.Count;

    /// <summary>The apps that can be shown, in the order of the algorithm, which is drawn once.</summary>
    public IReadOnlyList<AppBundleInfo> CurrentBundles
    {
        get
        {
            var language = Language;
            if (bundleCache.TryGetValue(language, out var cached)) return cached;
            return bundleCache[language] = [.. Listable(CrossPromoStorage.PickTags(), language)];
        }
    }

    public List<AppBundleInfo> Tags(int count) => [.. CurrentBundles.Take(count)];

    /// <summary>Forgets what is shown in the current language.</summary>
    public void ClearCache()
    {
        bundleCache.Remove(Language);
        validTagsCache.Remove(Language);
    }

    public void ClearTags() => ClearCache();

    /// <summary>The apps whose packs are worth loading, also those that are not shown now.</summary>
    public List<AppBundleInfo> GetPromoTagsListForLanguage(OrunAppUILang language)
    {
        var entry = CurrentList?.Find(language) ?? CurrentList?.Find(OrunAppUILang.none);
        return [.. Listable(entry?.Tags.Select(t => t.Tag) ?? [], language).Distinct()];
    }

    public string GetBannerBundleName(string appTag, OrunAppUILang language) => Bundles.GetBannerBundleName(appTag, language);

    public Task<bool> SaveToFile() => SaveToFile(Address.LocalUri);

    /// <summary>Somebody opened an app's page in the store: it makes room for others.</summary>
    public void ChangeCrossPromos(AppIdentifierInfo appIdentifier)
    {
        CrossPromoStorage.UpdateTags(appIdentifier);
        SaveToFile().Forget();
    }

    /// <summary>Whether an app can be listed, or also be shown now. The catalogue's entry is given even if not.</summary>
    public bool GetValidBundle(string tag, double weight, OrunAppUILang language, bool visible, [NotNullWhen(true)] out AppBundleInfo? bundle)
    {
        bundle = Bundles.GetBundleWithTag(tag);
        return bundle is { ItemIsValid: true } && bundle.IsLanguageAvailable(language)
            && (!visible || weight > 0 && tag != ThisAppTag && !bundle.IsInstalled && bundle.IsAvailableInCurrentCountry);
    }

    private IEnumerable<AppBundleInfo> Listable(IEnumerable<string> tags, OrunAppUILang language)
    {
        foreach (var tag in tags)
            if (GetValidBundle(tag, 0, language, visible: false, out var bundle)) yield return bundle;
    }
}
