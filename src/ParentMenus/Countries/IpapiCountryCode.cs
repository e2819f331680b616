using Newtonsoft.Json;

namespace Pexil.ParentMenus;

/// <summary>A web service that tells from where it is asked.</summary>
public sealed class CountryServiceSettings : DataAsset
{
    /// <summary>It answers with JSON that has a "country_code". Without an address nobody is asked.</summary>
    public string Address = "";
}

/// <summary>Asks the web service, and keeps the country that it once told.</summary>
public sealed class IpapiCountryCode : ICountryAnalyzer, IInitializable
{
    private const string Key = "tk_country_ippi";

    private static readonly ILog Log = LogFactory.CreateFor<IpapiCountryCode>();

    private readonly string address = Assets.Find<CountryServiceSettings>(nameof(CountryServiceSettings))?.Address ?? "";

    public OrunAppCountryCode UserCountry
    {
        get => CountrySelector.Find(LocalPrefs.GetBy(Key));
        private set
        {
            if (value == OrunAppCountryCode.UN) return;
            LocalPrefs.SetBy(Key, value.ToString());
            LocalPrefs.Save();
        }
    }

    public void Initialize() => Request().Forget();

    public IpapiCountryCode Init()
    {
        Initialize();
        return this;
    }

    // The answer also tells the place and the network: nothing of it but the country is written down.
    private async Task Request()
    {
        if (address == "" || LocalPrefs.HasKey(Key)) return;
        using var request = new WebRequest(address);
        var response = await request.Send();
        if (!response.IsSuccess) Log.Error("ippi error send request to server error: {0}, result: {1}, code: {2}", response.Error, response.StatusName, response.Status);
        else if (Read(response.Text) is not { Length: > 0 } code) Log.Error("ippi error deserialuze json to object");
        else if (CountrySelector.Find(code) is var country and not OrunAppCountryCode.UN)
        {
            UserCountry = country;
            Log.Debug("ippi country code is {0}", country);
        }
        else Log.Error("ippi error parsing json or country code not found in OrunAppCountryCode: {0}", code);
    }

    private static string? Read(string json)
    {
        try
        {
            return Json.ReadRecord<JsonBody>(json)?.country_code;
        }
        catch (JsonException)
        {
            return null;
        }
    }

    private sealed class JsonBody
    {
        public string? country_code = null;
    }
}
