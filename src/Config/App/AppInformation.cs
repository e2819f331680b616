namespace Pexil.Config;

/// <summary>The app's name, version and ids; each kept by business model.</summary>
public sealed partial class AppInformation
{
    private const string FirstVersion = "1.0.0.0";

    [Stored] private Dictionary<OrunAppType, string> productNames = [];
    [Stored] private Dictionary<OrunAppType, string> bundleVersions = [];
    [Stored] private Dictionary<OrunAppType, string> shortBundleIds = [];
    [Stored] private Dictionary<OrunAppType, string> prefixBundleId = [];
    [Stored] private Dictionary<OrunAppType, string> appIds = [];
    [Stored] private Dictionary<OrunAppType, string> googleProjectNumber = [];
    [Stored] private Dictionary<OrunAppType, bool> splitBinary = [];

    public OrunAppType activeAppType = OrunAppType.paid;
    public string appTag = "";
    public bool prerenderedIcon = true;

    public event Action<OrunAppType>? orunAppTypeEvent;

    public string activeAppTypeStr => activeAppType.ToString();
    public bool isAndroid => true;

    public string companyName => AppConfig.GetCompanyName();

    public string productName
    {
        get => OrAdd(productNames, AppConfig.DefaultProductName);
        set => productNames[activeAppType] = value;
    }

    public string bundleVersion
    {
        get => OrAdd(bundleVersions, FirstVersion);
        set => bundleVersions[activeAppType] = GetVersion(value).ToString();
    }

    public string ShortBundleId
    {
        get => shortBundleIds.GetValueOrDefault(activeAppType, "");
        set => shortBundleIds[activeAppType] = value;
    }

    public string PrefixBundleId
    {
        get => GetPrefixBundleId(activeAppType);
        set => prefixBundleId[activeAppType] = value;
    }

    public string GoogleProjectNumber
    {
        get => googleProjectNumber.GetValueOrDefault(activeAppType, "");
        set => googleProjectNumber[activeAppType] = value;
    }

    public bool SplitBinary
    {
        get => OrAdd(splitBinary.Count > 0 ? splitBinary : SetValueForEnumKeys(splitBinary, false), false);
        set => splitBinary[activeAppType] = value;
    }

    public string bundleIdentifier => GetBundleIdentifier(activeAppType);
    public string appId => bundleIdentifier;
    public string appUrlScheme => bundleIdentifier;
    public int assetBundleCode => GetAssetBundleCode(GetVersion(bundleVersion));

    public Version GetVersion(string text) => GetAppVersion(text);
    public int GetBundleCode(Version version) => GetAppBundleCode(version);
    public void UpdateBuildVersion(string newVersion, bool flag = false) => bundleVersion = newVersion;

    /// <summary>Gives each member of the enumeration that names the entries the same value, or a new one of its own.</summary>
    public static Dictionary<TKey, TValue> SetValueForEnumKeys<TKey, TValue>(Dictionary<TKey, TValue> dictionary, TValue value, bool createInstance = false) where TKey : notnull
    {
        if (typeof(TKey).IsEnum)
            foreach (TKey key in Enum.GetValues(typeof(TKey))) dictionary[key] = createInstance ? Activator.CreateInstance<TValue>() : value;
        else Report.Error("Bad EnumKey: " + typeof(TKey).Name);
        return dictionary;
    }

    public void NotifyOrunAppType(OrunAppType type) => orunAppTypeEvent?.Invoke(type);

    public string GetPrefixBundleId(OrunAppType type) => prefixBundleId.GetValueOrDefault(type, "");
    public string GetLowerInvariantPrefixBundleId() => PrefixBundleId.ToLowerInvariant();

    public string GetBundleIdentifier(OrunAppType type) => $"{GetPrefixBundleId(type)}.{shortBundleIds.GetValueOrDefault(type).Or("*")}";

    public string GetShortBundleId(OrunAppType type)
    {
        CompleteShortIds();
        return shortBundleIds[type];
    }

    public bool IsCurrentAppProduct(string shortBundleId)
    {
        CompleteShortIds();
        return ((OrunAppType[])[OrunAppType.free, OrunAppType.freemium, OrunAppType.paid]).Any(t => shortBundleIds.GetValueOrDefault(t) == shortBundleId);
    }

    /// <summary>Keeps a tag that is there.</summary>
    public void UpdateAppTag(string tag)
    {
        if (appTag == "") appTag = tag;
    }

    private void CompleteShortIds()
    {
        if (shortBundleIds.Count > 0) return;
        foreach (var type in (OrunAppType[])[OrunAppType.freemium, OrunAppType.paid, OrunAppType.free]) shortBundleIds[type] = $"dummy{type}";
    }

    private T OrAdd<T>(Dictionary<OrunAppType, T> values, T first)
    {
        values.TryAdd(activeAppType, first);
        return values[activeAppType];
    }
}
