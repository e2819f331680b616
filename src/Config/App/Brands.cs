using System.Text.RegularExpressions;

namespace Pexil.Config;

public enum OrunAppBrand { VEMO = 2, VEMOTRAL = 20, ZUPKASMERI = 40, VEMOSEL = 50 }

public interface IAppBrandConfig
{
    OrunAppBrand Brand { get; }
    string PrivacyPolicyUrl { get; }
    string TermsOfUseUrl { get; }
    string SupportEmail { get; }
    string HomeUrl { get; }
    string CompanyName { get; }
    string DefaultBundleIdPrefix { get; }
    string OvhStorageAccount { get; }
}

public interface IAppBrandConfigIos
{
    string MarketingCampaignProviderId { get; }
    string TeamId { get; }
}

/// <summary>Anything that knows the current brand.</summary>
public interface IBrandHolder
{
    OrunAppBrand Brand { get; }
}

/// <summary>One brand's pages, address and accounts, as the settings file "Brands" holds them.</summary>
public sealed class BrandData
{
    public string PrivacyPolicyUrl = "", TermsOfUseUrl = "", HomeUrl = "", SupportEmail = "";
    public string CompanyName = "", DefaultBundleIdPrefix = "", OvhStorageAccount = "";
    public string MarketingCampaignProviderId = "", TeamId = "";
}

/// <summary>The brands' data. A brand without a storage account of its own uses the common one.</summary>
public sealed class BrandsData : DataAsset
{
    public string OvhStorageAccount = "";
    public string OVHStorageUrl = "";
    public string OVHContainer = "";

    /// <summary>The page that opens instead of the store's own links (market://), which a desktop has no program for.</summary>
    public string StorePage = "";
    public Dictionary<OrunAppBrand, BrandData> Brands = [];

    public static BrandsData Current => Assets.Need<BrandsData>("Brands");
}

/// <summary>A brand's values; four of them can be replaced remotely, which shows at the next read.</summary>
public sealed partial class BrandConfig(OrunAppBrand brand, BrandData data, string baseAccount) : IAppBrandConfig, IAppBrandConfigIos
{
    private static readonly AnalyticsKey SupportEmailKey = new ZkvAnalyticsKey("apc", "supportEmail").SetStore();
    private static readonly AnalyticsKey HomeUrlKey = new ZkvAnalyticsKey("apc", "homeUrl").SetStore();
    private static readonly AnalyticsKey PrivacyPolicyUrlKey = new ZkvAnalyticsKey("apc", "PrivacyPolicyUrl").SetStore();
    private static readonly AnalyticsKey TermsOfUserUrlKey = new ZkvAnalyticsKey("apc", "TermsOfUseUrl").SetStore();

    public OrunAppBrand Brand => brand;
    public string PrivacyPolicyUrl => Remote(PrivacyPolicyUrlKey, data.PrivacyPolicyUrl);
    public string TermsOfUseUrl => Remote(TermsOfUserUrlKey, data.TermsOfUseUrl);
    public string SupportEmail => OneAddress.Match(Remote(SupportEmailKey, "")) is { Success: true, Groups: var found } ? found[1].Value : data.SupportEmail;
    public string HomeUrl => Remote(HomeUrlKey, data.HomeUrl);
    public string CompanyName => data.CompanyName;
    public string DefaultBundleIdPrefix => data.DefaultBundleIdPrefix;
    public string OvhStorageAccount => data.OvhStorageAccount.Or(baseAccount);
    public string MarketingCampaignProviderId => data.MarketingCampaignProviderId;
    public string TeamId => data.TeamId;

    // One address, alone or in <> behind a name. Anything else would end up in the "mailto:" link, where it could add recipients and attachments.
    [GeneratedRegex(@"^(?:[^<]*<)?([\w.+'-]+@[\w.-]+)>?\s*\z")]
    private static partial Regex OneAddress { get; }

    private static string Remote(AnalyticsKey key, string defaultValue) => RemoteConfig.GetString(key).Or(defaultValue);
}

public sealed class AppBrandConfigFactory(OrunAppBrand brand) : IFactory<IAppBrandConfig>
{
    [Inject]
    public AppBrandConfigFactory(IBrandHolder holder) : this(holder.Brand) { }

    public IAppBrandConfig Create() => Create(brand);

    internal static BrandConfig Create(OrunAppBrand brand)
    {
        var brands = BrandsData.Current;
        return brands.Brands.TryGetValue(brand, out var data) ? new(brand, data, brands.OvhStorageAccount) : throw new ArgumentException("! brand");
    }
}

public sealed class AppBrandConfigIosFactory(OrunAppBrand brand) : IFactory<IAppBrandConfigIos>
{
    [Inject]
    public AppBrandConfigIosFactory(IBrandHolder holder) : this(holder.Brand) { }

    public IAppBrandConfigIos Create() => AppBrandConfigFactory.Create(brand);
}
