using System.Globalization;

namespace Pexil.Config;

/// <summary>
/// Every app writes only what is its own, and reads what the others wrote. A key without a dot is common to all: its values carry a
/// number, and the highest wins. A key that ends with "_" and an app's id belongs to that app.
/// </summary>
public sealed class AndroidShareService : ISharedPrefs
{
    private const string WasSharedInfoRequestedKey = "WasSharedInfoRequested";

    // The common values, each as it was when first read: what other apps write meanwhile is seen from the next run on.
    private static readonly Dictionary<string, GlobalInfo> CachedGlobalInfos = [];

    static AndroidShareService() => Statics.Begin(CachedGlobalInfos.Clear);

    /// <summary>The first one of an installation asks the other apps for what they know.</summary>
    public AndroidShareService()
    {
        if (LocalPrefs.GetInt(WasSharedInfoRequestedKey) != 0) return;
        AndroidInfoShare.RequestInfo();
        LocalPrefs.SetInt(WasSharedInfoRequestedKey, 1);
        LocalPrefs.Save();
    }

    public string? GetBy(string key) => Parse(key) switch
    {
        null => null,
        (var category, null) => GetGlobalInfo(category, autoUpdate: true).Value,
        var (category, package) => AndroidInfoShare.GetInfo(package, category),
    };

    public void Set(string key, string? value)
    {
        if (Parse(key) is not var (category, package)) return;
        if (package is null)
        {
            var info = new GlobalInfo(GetGlobalInfo(category, autoUpdate: false).Version + 1, value);
            AndroidInfoShare.SetInfo(category, info.ToString());
            CachedGlobalInfos[category] = info;
        }
        else if (package == AndroidInfoShare.ApplicationId)
        {
            AndroidInfoShare.SetInfo(category, value);
        }
    }

    public void DeleteKey(string key) => Set(key, null);

    /// <summary>The category, and the app that a key belongs to; null for a key that is neither.</summary>
    private static (string Category, string? Package)? Parse(string key)
    {
        var dot = key.IndexOf('.');
        if (dot < 0) return (key, null);
        var split = dot == 0 ? key.LastIndexOf('_') : key.LastIndexOf('_', dot);
        return split <= 0 || split == key.Length - 1 ? null : (key[..split], key[(split + 1)..]);
    }

    private static GlobalInfo GetGlobalInfo(string category, bool autoUpdate)
    {
        if (CachedGlobalInfos.TryGetValue(category, out var cached)) return cached;
        var ownInfo = GlobalInfo.Parse(AndroidInfoShare.GetInfo(category));
        var newest = ownInfo;
        foreach (var package in AndroidInfoShare.GetCachedInfoNames(all: true) ?? [])
        {
            var other = GlobalInfo.Parse(AndroidInfoShare.GetInfo(package, category));
            if (other.Version > newest.Version) newest = other;
        }

        // The newest value is copied to this app's own infos, where apps that are installed later find it, too.
        if (autoUpdate && newest.Version != ownInfo.Version) AndroidInfoShare.SetInfo(category, newest.ToString());
        return CachedGlobalInfos[category] = newest;
    }

    /// <summary>Written as the version, a line feed and the value.</summary>
    private readonly record struct GlobalInfo(ulong Version, string? Value)
    {
        private const char Separator = '\n';

        public override string ToString() => string.Create(CultureInfo.InvariantCulture, $"{Version}{Separator}{Value}");

        public static GlobalInfo Parse(string? text)
        {
            var end = text?.IndexOf(Separator) ?? -1;
            if (end <= 0) return new(0, text);
            return new(ulong.TryParse(text.AsSpan(0, end), NumberStyles.None, CultureInfo.InvariantCulture, out var version) ? version : 0, text![(end + 1)..]);
        }
    }
}
