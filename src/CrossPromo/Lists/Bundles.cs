namespace Pexil.CrossPromo;

/// <summary>The catalogue: which app has which packs.</summary>
public sealed class Bundles : RemoteJsonConfig<Bundles>
{
    public static readonly ListAddress Address = new("crosspromobundles", revision: 2);

    [Stored] private int codeVersion;
    [Stored] private AppBundleInfo?[]? bundles = null;

    public override int FormatIteration => 0;
    public override string LocalPrefsTopic => "cpb";
    public override bool StoreDependent => true;

    public override int CodeVersion
    {
        get => codeVersion;
        set => codeVersion = value;
    }

    /// <summary>A catalogue without apps is one too: it ends all promotion.</summary>
    protected override int? AppCount => bundles?.Length;

    /// <summary>By tag. Of two entries with the same tag the first counts.</summary>
    private Dictionary<string, AppBundleInfo> Apps => field ??= (bundles ?? []).OfType<AppBundleInfo>().DistinctBy(b => b.AppTag).ToDictionary(b => b.AppTag);

    public AppBundleInfo? GetBundleWithTag(string appTag) => Apps.GetValueOrDefault(appTag);

    public string GetBannerBundleName(string appTag, OrunAppUILang language) => GetBundleWithTag(appTag)?.GetBannerBundleName(language) ?? "";

    public Task<bool> SaveToFile() => SaveToFile(Address.LocalUri);
}
