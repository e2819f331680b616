namespace Pexil.Config;

/// <summary>
/// The front through which all code reads its tunable values. A read never fails and never waits: without a remote value it
/// gives the caller's default.
/// </summary>
public static class RemoteConfig
{
    private static readonly ILog Log = LogFactory.Create(typeof(RemoteConfig), "TK/Remote");
    private static IRemoteConfig[]? clients;

    static RemoteConfig() => Statics.Begin(() =>
    {
        clients = null;
        IsInitialized = false;
        Initialized = null;
        ClientInitialized = null;
    });

    /// <summary>Raised once; who comes later asks <see cref="IsInitialized"/>.</summary>
    public static event Action? Initialized;

    public static event Action<Source>? ClientInitialized;

    public static bool IsInitialized { get; private set; }

    public static void Initialize()
    {
        clients = RemoteConfigServiceLocator.All();
        foreach (var client in clients)
        {
            client.Updated += Finish;
            client.Update();
        }
    }

    /// <summary>Calls an update now, if there are values, and in a later frame whenever a client has finished, until the returned action ends that.</summary>
    public static Action Follow(Action<Source> update)
    {
        if (IsInitialized) update(Source.NoSource);
        ClientInitialized += UpdateLater;
        return () => ClientInitialized -= UpdateLater;

        void UpdateLater(Source client) => MainThread.Post(() => update(client));
    }

    public static bool GetBool(AnalyticsKey key, bool @default = false, bool cache = true, Source targetSource = Source.NoSource) =>
        GetBool(key, out _, @default, cache, targetSource);

    public static bool GetBool(AnalyticsKey key, out Source source, bool @default = false, bool cache = true, Source targetSource = Source.NoSource) =>
        Value(c => c.GetBool(key, @default, cache), @default, targetSource, out source);

    public static int GetInteger(AnalyticsKey key, int @default = 0, bool cache = true, Source targetSource = Source.NoSource) =>
        GetInteger(key, out _, @default, cache, targetSource);

    public static int GetInteger(AnalyticsKey key, out Source source, int @default = 0, bool cache = true, Source targetSource = Source.NoSource) =>
        Value(c => c.GetInteger(key, @default, cache), @default, targetSource, out source);

    public static string GetString(AnalyticsKey key, string @default = "", bool cache = true, Source targetSource = Source.NoSource) =>
        GetString(key, out _, @default, cache, targetSource);

    public static string GetString(AnalyticsKey key, out Source source, string @default = "", bool cache = true, Source targetSource = Source.NoSource) =>
        Value(c => c.GetString(key, @default, cache), @default, targetSource, out source);

    public static float GetFloat(AnalyticsKey key, float @default = 1, bool cache = true, Source targetSource = Source.NoSource) =>
        GetFloat(key, out _, @default, cache, targetSource);

    public static float GetFloat(AnalyticsKey key, out Source source, float @default = 1, bool cache = true, Source targetSource = Source.NoSource) =>
        Value(c => c.GetFloat(key, @default, cache), @default, targetSource, out source);

    public static string[]? GetKeys(Source source)
    {
        var clients = Clients();
        if (clients.Length == 0) return null;
        if (Array.Find(clients, c => c.Source == source) is { } client)
        {
            var keys = client.GetKeys();
            Log.Debug("GetKeys    {0}   sourceClient.GetKeys() {1}", source, keys?.Length ?? 0);
            return keys;
        }

        Log.Error("You must call RemoteConfigBootstrap.Configure for {0} client before using {1} ", source, nameof(RemoteConfig));
        return null;
    }

    public static bool IsClientAvailableBy(Source clientSource) =>
        clients is not null && Array.Find(clients, c => (c.Source & clientSource) != 0) is { IsInitialized: true };

    private static T Value<T>(Func<IRemoteConfig, (T Value, bool Found)> read, T @default, Source target, out Source source)
    {
        foreach (var client in Clients())
        {
            if (target != Source.NoSource && client.Source != target || client.ProviderState != ProviderState.Initialized) continue;
            var (value, found) = read(client);
            if (!found) continue;
            source = client.Source;
            return value;
        }

        source = Source.NoSource;
        return @default;
    }

    private static IRemoteConfig[] Clients()
    {
        if (clients is not null) return clients;
        Log.Warning("You must call RemoteConfigBootstrap.Configure before using RemoteConfig. Default value will be returned.");
        return [];
    }

    private static void Finish(IRemoteConfig client)
    {
        Log.Debug("Finish initializing of {0} provider of state {1}", client.GetType().Name, client.ProviderState);
        client.Updated -= Finish;
        CheckInitialized();
        ClientInitialized.Raise(client.Source, Log);
    }

    // Complete as soon as a client holds values and all before it have finished, or when all have finished without.
    private static void CheckInitialized()
    {
        if (IsInitialized) return;
        var allBroken = false;
        foreach (var client in clients!)
        {
            if (client.ProviderState == ProviderState.Undefine) return;
            allBroken = client.ProviderState == ProviderState.Broken;
            if (allBroken) continue;
            Log.Debug("Finish initializing RemoteConfig by provider {0} thread {1}", client.GetType().Name, Environment.CurrentManagedThreadId);
            break;
        }

        if (allBroken) Log.Error("All registered IRemoteConfig clients is Broken");
        IsInitialized = true;
        Initialized.Raise(Log);
    }
}
