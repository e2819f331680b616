namespace Pexil.ParentMenus;

/// <summary>Knows in which country the game is played.</summary>
public interface ICountryAnalyzer
{
    /// <summary><see cref="OrunAppCountryCode.UN"/>, if it is not known.</summary>
    OrunAppCountryCode UserCountry { get; }
}

/// <summary>Asks one source after another until one knows.</summary>
public sealed class CountrySelector : ICountryAnalyzer, IInitializable
{
    private static readonly ILog Log = LogFactory.CreateFor<CountrySelector>();
    private List<ICountryAnalyzer> sources = [];

    public OrunAppCountryCode UserCountry => sources.Select(s => s.UserCountry).FirstOrDefault(c => c != OrunAppCountryCode.UN);

    public void Initialize()
    {
        sources = [new TelephonyCountryWrapper(), new ConfigCountryAnalyser()];
        // If the web service cannot be asked, the other sources still answer.
        EventTools.Guard(() => sources.Add(new IpapiCountryCode().Init()), Log);
    }

    public CountrySelector Init()
    {
        Initialize();
        return this;
    }

    /// <summary>Finds a country by its two letters. Anything else that comes from outside, such as a number, is no country.</summary>
    internal static OrunAppCountryCode Find(string? code) =>
        code.ConvertToEnum(OrunAppCountryCode.UN) is var country && country.ConvertToString() == code ? country : OrunAppCountryCode.UN;
}

/// <summary>The country of the phone's network, or of the computer's settings.</summary>
public sealed class TelephonyCountryWrapper : ICountryAnalyzer
{
    private static readonly ILog Log = LogFactory.CreateFor<TelephonyCountryWrapper>();

    public OrunAppCountryCode UserCountry => CountrySelector.Find(CountryCode());

    private static string CountryCode()
    {
        Log.Debug("telephony native service detect country {0}", Device.Country);
        return Device.Country.ToUpperInvariant();
    }
}

/// <summary>What the engine's own service of remote values says, where there is one.</summary>
public sealed class ConfigCountryAnalyser : ICountryAnalyzer
{
    private static readonly ILog Log = LogFactory.CreateFor<ConfigCountryAnalyser>();
    private static readonly NativeRemoteKey CountryKey = new("country");

    public ConfigCountryAnalyser()
    {
        // The service may have finished before this object is made: then it raises no event any more.
        if (RemoteConfig.IsClientAvailableBy(Source.EngineConfig)) Read(Source.EngineConfig);
        RemoteConfig.ClientInitialized += Read;
    }

    public OrunAppCountryCode UserCountry { get; private set; }

    private void Read(Source client)
    {
        if (client != Source.EngineConfig) return;
        var code = RemoteConfig.GetString(CountryKey);
        UserCountry = CountrySelector.Find(code);
        Log.Debug("remote configuration detect country {0}", code);
    }
}

/// <summary>The name of a value that a remote service provides by itself, such as the country. Module, topic and store are no part of it.</summary>
public sealed class NativeRemoteKey(string key) : AnalyticsKey
{
    public override string ToStringWithoutStore() => key;
}
