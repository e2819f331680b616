namespace Pexil.CrossPromo;

/// <summary>In which countries each app is offered.</summary>
public sealed class AppsCountriesState : RemoteJsonConfig<AppsCountriesState>
{
    private const int Revision = 1;

    public static readonly string DocumentName = $"svc-dynamic-links/appscountriesstate-{Revision}";

    [Stored] private string _schemaVersion = "20181211";
    [Stored] private int _codeVersion;
    [Stored] private AppCountriesInfo?[]? _apps = null;

    public string SchemaVersion => _schemaVersion;
    public override int FormatIteration => 0;
    public override string LocalPrefsTopic => "ac";
    public override bool StoreDependent => false;
    public override string NoSourceText => "Can not find source file; init empty instance, v 0";
    public override string RequestText => "requesting config: {0}";

    public override int CodeVersion
    {
        get => _codeVersion;
        set => _codeVersion = value;
    }

    protected override int? AppCount => _apps?.Length;

    /// <summary>By tag. Of two entries with the same tag the first counts.</summary>
    public IReadOnlyDictionary<string, AppCountriesInfo> apps => field ??=
        (_apps ?? []).OfType<AppCountriesInfo>().Where(a => a.tag != "").DistinctBy(a => a.tag).ToDictionary(a => a.tag);
}

/// <summary>One app's countries, as its store has them.</summary>
public sealed class AppCountriesInfo
{
    public enum CountryListUsageMode { None = 0, LimitToList = 1, ExcludeList = 2, All = 3 }

    [Stored] private string? _tag = "";

    // Names or numbers of countries. "UN" among them turns the list into its opposite. Other stores have lists of their own.
    [Stored] private string?[]? _google = null;

    private (CountryListUsageMode Mode, HashSet<OrunAppCountryCode> Countries)? offer;

    public string tag => _tag ?? "";

    /// <summary>While the country is unknown (UN), an app counts as available if it is offered anywhere.</summary>
    public bool IsAvailableInCountry(OrunAppCountryCode countryCode)
    {
        var (mode, countries) = offer ??= Interpret();
        return mode switch
        {
            CountryListUsageMode.LimitToList => countryCode == OrunAppCountryCode.UN || countries.Contains(countryCode),
            CountryListUsageMode.ExcludeList => countryCode == OrunAppCountryCode.UN || !countries.Contains(countryCode),
            _ => mode == CountryListUsageMode.All,
        };
    }

    private (CountryListUsageMode, HashSet<OrunAppCountryCode>) Interpret()
    {
        if (_google is not { Length: > 0 }) return (CountryListUsageMode.All, []);
        var countries = new HashSet<OrunAppCountryCode>();
        foreach (var text in _google)
            if (CPRemoteSettings.TryParseEnum<OrunAppCountryCode>(text, out var country)) countries.Add(country);
        if (!countries.Remove(OrunAppCountryCode.UN)) return (CountryListUsageMode.LimitToList, countries);
        return (countries.Count > 0 ? CountryListUsageMode.ExcludeList : CountryListUsageMode.None, countries);
    }
}
