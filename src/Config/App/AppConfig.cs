namespace Pexil.Config;

/// <summary>The toolkit's constants and the current brand's values.</summary>
public static class AppConfig
{
    private static IAppBrandConfig? brandConfig;
    private static IAppBrandConfigIos? brandConfigIos;

    public const string ToolKitPrefsPrefix = "zkv_";
    public const string UIContainerName = "UIContainer";

    /// <summary>Begins the names of objects that code creates.</summary>
    public const string AutoObjectPrefix = "_auto_";

    /// <summary>Comes before a template's name when a UI object is made of it.</summary>
    public const string AutoFvtObjectPrefix = "_fvtAuto_";

    public const string AppConfigContainer = "app-config";
    public const string AppCommunicationContainer = "app-communication";
    public const string AppFilesContainer = "app-files";
    public const string BuildModeContainer = "release";

    /// <summary>Seconds before a menu view finishes its action.</summary>
    public const float TimeWaitFinishing = 0.2f;

    public const string BundleVersionPattern = @"^([\d\.]+)$";
    public const string DefaultProductName = "dummy";
    public const string UtcDateTimeFormat = StringExtensions.TimeFormat;

    /// <summary>There is no built-in one; a remote value may bring it.</summary>
    public const string OvhStorageToken = "";

    static AppConfig() => Statics.Begin(() => (brandConfig, brandConfigIos) = (null, null));

    public static void Init(OrunAppBrand brand) => Init(new AppBrandConfigFactory(brand).Create(), new AppBrandConfigIosFactory(brand).Create());

    public static void Init(IAppBrandConfig brand, IAppBrandConfigIos brandIos) => (brandConfig, brandConfigIos) = (brand, brandIos);

    public static string PrivacyPolicyUrl => Brand.PrivacyPolicyUrl;
    public static string SupportEmail => Brand.SupportEmail;
    public static string HomeUrl => Brand.HomeUrl;
    public static string DefaultBundleIdPrefix => Brand.DefaultBundleIdPrefix;
    public static OrunAppBrand CurrentBrand => Brand.Brand;
    public static string OVHStorageAccount => Brand.OvhStorageAccount;
    public static string OVHStorageUrl => BrandsData.Current.OVHStorageUrl;
    public static string OVHContainer => BrandsData.Current.OVHContainer;
    public static string GetCompanyName() => Brand.CompanyName;
    public static string MarketingCampaignProviderId => BrandIos.MarketingCampaignProviderId;
    public static string TeamId => BrandIos.TeamId;

    private static IAppBrandConfig Brand => brandConfig ?? throw new InvalidOperationException("No brand is configured");
    private static IAppBrandConfigIos BrandIos => brandConfigIos ?? throw new InvalidOperationException("No brand is configured");
}
