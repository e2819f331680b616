namespace Pexil.Config;

public enum ProviderState { Undefine = 0, Initialized = 1, Broken = 2 }

/// <summary>The kinds of remote-configuration clients.</summary>
[Flags]
public enum Source
{
    NoSource = 0,
    EngineRemoteSettings = 1,
    EngineConfig = 2,
    CloudRemoteConfig = 4,
}

/// <summary>A source of remote values. A read says whether the client had a value, from its remote set or its cache.</summary>
public interface IRemoteConfig
{
    bool IsInitialized { get; }
    ProviderState ProviderState { get; }

    /// <summary>An update has finished; never raised inside <see cref="Update"/>.</summary>
    event Action<IRemoteConfig>? Updated;

    Source Source { get; }
    void Update();
    (string Value, bool Found) GetString(AnalyticsKey key, string defaultValue = "", bool cache = true);
    (int Value, bool Found) GetInteger(AnalyticsKey key, int defaultValue = 0, bool cache = true);
    (float Value, bool Found) GetFloat(AnalyticsKey key, float defaultValue = 0, bool cache = true);
    (bool Value, bool Found) GetBool(AnalyticsKey key, bool defaultValue = false, bool cache = true);
    string[]? GetKeys();
}

/// <summary>The clients, one of a kind, in the order of their registration.</summary>
public static class RemoteConfigServiceLocator
{
    private static readonly List<IRemoteConfig> Clients = [];

    private static readonly Dictionary<Source, Source> SourceConstraints = new()
    {
        [Source.EngineConfig] = Source.EngineRemoteSettings,
        [Source.EngineRemoteSettings] = Source.EngineConfig,
    };

    static RemoteConfigServiceLocator() => Statics.Begin(Clients.Clear);

    public static void Register(IRemoteConfig client)
    {
        ArgumentNullException.ThrowIfNull(client);
        if (SourceConstraints.TryGetValue(client.Source, out var partner) && Clients.Exists(c => c.Source == partner))
            Report.Error("The engine's configuration service must not be used along with its remote-settings service");
        Clients.RemoveAll(c => c.Source == client.Source);
        Clients.Add(client);
    }

    public static IRemoteConfig[] All() => Clients.Count > 0
        ? [.. Clients]
        : throw new InvalidOperationException("There are no remote config clients. Please, use bootstrap for remote config client to configure it");
}

public static class RemoteConfigBootstrap
{
    /// <summary>Starts all registered clients.</summary>
    public static void Configure() => RemoteConfig.Initialize();
}
