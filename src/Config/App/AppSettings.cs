namespace Pexil.Config;

/// <summary>What one platform and store's build is: its interface settings and its identity.</summary>
public sealed class AppSettings : DataAsset
{
    public const string assetName = "AppSettings";
    public const string subPath = "Settings/";

    private static AppSettings? installed;

    public UISettings ui = new();
    public AppInformation appInfo = new();

    static AppSettings() => Statics.Begin(() => installed = null);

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
        set => clickName = value.Or(DefaultClick);
    }

    public string uriClick => uriSounds + clickName;
}
