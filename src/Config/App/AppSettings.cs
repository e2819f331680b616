namespace Pexil.Config;

/// <summary>What one platform and store's build is: its interface settings and its identity.</summary>
public sealed class AppSettings : DataAsset
{
    public const string assetName = "AppSettings";
    public const string subPath = "Settings/";

    private static AppSettings? installed;

    public UISettings ui = new();
    public AppInformation appInfo = new();

    static AppSettings() => Statics.OnReset(() => installed = null);

    public static AppSettings instance
    {
        get => installed ?? throw new NullReferenceException("AppSettings not installed");
        internal set => installed = value;
    }

    public static string assetFullName => PrjSettings.GetAssetNameToActivePlatform(assetName);
    public static OrunAppPlatform activePlatform => PrjSettings.ActiveRuntimePlatform;
    public UISettings UI => ui;

    public bool IsSupportLocalization(OrunAppUILang lang) => ui.SupportedLang.GetValueOrDefault(lang);
}

public sealed class UISettings
{
    /// <summary>A shorter list of languages is completed.</summary>
    public const int langCount = 19;

    public const string uriTexts = "UI/Texts/", uriTextures = "UI/Textures/", uriSounds = "UI/Sounds/";

    private const string DefaultClick = "SingleClick";

    [Stored] private bool isMultiLang = true;
    [Stored] private OrunAppUILang defaultLang = OrunAppUILang.en;
    [Stored] private Dictionary<OrunAppUILang, bool> supportedLang = [];
    [Stored] private string clickName = DefaultClick;

    /// <summary>Seconds until the screen sleeps; −2 keeps the system's own setting.</summary>
    public int sleepTimeout = -2;

    public bool IsMultiLang
    {
        get => isMultiLang;
        set
        {
            isMultiLang = value;
            if (value) defaultLang = OrunAppUILang.en;
        }
    }

    public OrunAppUILang DefaultLang
    {
        get => defaultLang;
        set
        {
            if (isMultiLang && (value == OrunAppUILang.none || !SupportedLang.GetValueOrDefault(value)))
                Report.Error($"AppSettings:DefaultLang: '{value}' is not suppoerted lang!".WithTime());
            else if (isMultiLang || value != OrunAppUILang.none) defaultLang = value;
        }
    }

    public string DefaultLangStr => defaultLang.ToString();

    public Dictionary<OrunAppUILang, bool> SupportedLang
    {
        get
        {
            if (supportedLang.Count >= langCount) return supportedLang;
            foreach (var lang in Enum.GetValues<OrunAppUILang>()) supportedLang.TryAdd(lang, false);
            supportedLang[OrunAppUILang.en] = true;
            return supportedLang;
        }
    }

    /// <summary>In their order in the parents' menu.</summary>
    public List<OrunAppUILang> OfferedLangs
    {
        get
        {
            var offered = new List<OrunAppUILang>();
            foreach (var (lang, isOffered) in SupportedLang)
                if (isOffered) offered.Add(lang);
            return offered;
        }
    }

    public string ClickName
    {
        get => clickName;
        set => clickName = string.IsNullOrEmpty(value) ? DefaultClick : value;
    }

    public string uriClick => uriSounds + clickName;
}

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

    public string GetBundleIdentifier(OrunAppType type)
    {
        var prefix = GetPrefixBundleId(type);
        return shortBundleIds.GetValueOrDefault(type, "") is { Length: > 0 } id ? $"{prefix}.{id}" : $"{prefix}.*";
    }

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
