namespace Pexil.Config;

public enum StoreItemType { Unknown = 0, App = 1, Bundle = 2 }

/// <summary>One app of the maker: its tags and its ids in the stores.</summary>
public sealed class AppIdentifierInfo
{
    [Stored] private string? _tag;
    [Stored] private string?[]? _aliases;
    [Stored] private string? _currentTag;
    [Stored] private string? _googlePackageName;
    [Stored] private string? _amazonPackageName;
    [Stored] private string? _appleId;
    [Stored] private string? _appleBrand;

    private string? analyticsTag;
    private bool? isInstalled;

    public string Tag => _tag ?? "";

    /// <summary>The tag now in use: an app may have been renamed.</summary>
    public string CurrentTag => _currentTag.Or(Tag);

    /// <summary>The tag by which the app was asked for.</summary>
    public string AnalyticsTag => analyticsTag ?? CurrentTag;

    public bool IsOriginalTagUsed => AnalyticsTag == CurrentTag;

    /// <summary>All tags under which the app is known, its own among them.</summary>
    public IReadOnlyList<string> Aliases => field ??= PrepareAliases();

    public OrunAppBrand Brand => OrunAppBrand.VEMO;
    public string AppId => _googlePackageName ?? "";
    public bool HasCurrentPlatformEntry => AppId != "";

    public StoreItemType ItemType => Tag == "" ? StoreItemType.Unknown
        : Tag.Split('-', StringSplitOptions.RemoveEmptyEntries) is [.., "bundle"] ? StoreItemType.Bundle : StoreItemType.App;

    /// <summary>The same app, asked for by another tag.</summary>
    public AppIdentifierInfo With(string tag) => new()
    {
        _tag = _tag,
        _aliases = _aliases,
        _currentTag = _currentTag,
        _googlePackageName = _googlePackageName,
        _amazonPackageName = _amazonPackageName,
        _appleId = _appleId,
        _appleBrand = _appleBrand,
        analyticsTag = tag,
    };

    /// <summary>The device is asked once, unless forced. A bundle of apps is never installed.</summary>
    public bool IsInstalled(bool forceCheck = false)
    {
        if (ItemType == StoreItemType.Bundle) return false;
        if (isInstalled is null || forceCheck) isInstalled = SystemUtilitiesProxy.AppIsInstalled(UriUtilities.GetAppLocalUri(AppId));
        return isInstalled.Value;
    }

    private IReadOnlyList<string> PrepareAliases()
    {
        string[] aliases = [.. (_aliases ?? []).OfType<string>().Where(a => a != "").Distinct()];
        return aliases.Contains(Tag) ? aliases : [Tag, .. aliases];
    }
}
