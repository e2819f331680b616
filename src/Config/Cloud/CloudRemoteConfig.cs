namespace Pexil.Config;

/// <summary>Remote values of the cloud platform. A read gives the remote value, else one kept from an earlier read, else the default.</summary>
public sealed class CloudRemoteConfig(TimeSpan? fetchTime = null) : IRemoteConfig
{
    private const string CachePrefix = nameof(CloudRemoteConfig) + "_";
    private const string NothingNew = "Fetched configuration wasn't found or the configuration was previously activated.";

    private static readonly ILog Log = LogFactory.CreateFor<CloudRemoteConfig>("TK/Remote");
    private readonly TimeSpan cacheExpiration = fetchTime ?? TimeSpan.FromHours(12);

    public event Action<IRemoteConfig>? Updated;

    public bool IsInitialized { get; private set; }
    public ProviderState ProviderState { get; private set; }
    public Source Source => Source.CloudRemoteConfig;

    private static ICloudConfigService ConfigProvider => CloudPlatform.Current.Config;

    public void Update() => CloudServicesBootstrap.RegisterCallback(_ => Fetch().Forget());

    /// <summary>Whatever happens on the way, the update ends: the logo waits for it.</summary>
    private async Task Fetch()
    {
        try
        {
            await ConfigProvider.Fetch(cacheExpiration);
            Log.Info("Toolkit Fetch completed successfully!");
        }
        catch (OperationCanceledException)
        {
            Log.Warning("Toolkit Fetch canceled.");
        }
        catch (Exception e)
        {
            Log.Error(e, "Toolkit Fetch encountered an error: ");
        }

        FetchInfo info = default;
        try
        {
            info = ConfigProvider.Info;
            await Activate(info);
        }
        catch (Exception e)
        {
            Log.Error(e.Message);
        }

        Finish(info.Status);
    }

    private static async Task Activate(FetchInfo info)
    {
        switch (info.Status)
        {
            case LastFetchStatus.Success:
                await ConfigProvider.Activate();
                Log.Info("Toolkit Remote data loaded and ready (last fetch time {0}).\nFetch configuration was activated.", info.FetchTime);
                break;
            case LastFetchStatus.Failure when info.Reason == FetchFailureReason.Throttled:
                Log.Error("Toolkit Fetch throttled until {0}\n{1}", info.ThrottledUntil, NothingNew);
                break;
            case LastFetchStatus.Failure when info.Reason == FetchFailureReason.Error:
                Log.Error("Toolkit Fetch failed for unknown reason\n{0}", NothingNew);
                break;
            case LastFetchStatus.Pending:
                Log.Warning("Toolkit Latest Fetch call still pending.\n{0}", NothingNew);
                break;
        }
    }

    private void Finish(LastFetchStatus status)
    {
        var count = ConfigProvider.Keys.Count;
        if (count > 0)
        {
            if (ProviderState == ProviderState.Initialized) return;
            Log.Info("Toolkit init by cache.\n{0}", count);
            ProviderState = ProviderState.Initialized;
        }
        else
        {
            Log.Error("Toolkit remote keys are empty: {0}", count);
            ProviderState = ProviderState.Broken;
        }

        // Without any value the client counts as initialised only if the fetch has failed or still runs: values may yet come.
        IsInitialized = count > 0 || status != LastFetchStatus.Success;
        Updated.Raise(this, Log);
    }

    public string[]? GetKeys() => IsInitialized ? [.. ConfigProvider.Keys] : null;

    public (string, bool) GetString(AnalyticsKey key, string defaultValue = "", bool cache = true) =>
        Read(key, defaultValue, cache, v => v.Text, Prefs.Get, Prefs.Set);

    public (int, bool) GetInteger(AnalyticsKey key, int defaultValue = 0, bool cache = true) =>
        Read(key, defaultValue, cache, v => (int)v.Integer, Prefs.Get, Prefs.Set);

    public (float, bool) GetFloat(AnalyticsKey key, float defaultValue = 0, bool cache = true) =>
        Read(key, defaultValue, cache, v => (float)v.Number, Prefs.Get, Prefs.Set);

    public (bool, bool) GetBool(AnalyticsKey key, bool defaultValue = false, bool cache = true) =>
        Read(key, defaultValue, cache, v => v.Flag, (k, _) => Prefs.Get(k, 0) == 1, (k, v) => Prefs.Set(k, v ? 1 : 0));

    private (T, bool) Read<T>(AnalyticsKey key, T defaultValue, bool cache, Func<CloudValue, T> convert, Func<string, T, T> readCache, Action<string, T> writeCache)
    {
        var (remoteName, cacheKey) = key.RemoteAndCacheKeysWithoutStore(CachePrefix);
        var isKept = Prefs.Has(cacheKey);
        var fallback = isKept ? readCache(cacheKey, defaultValue) : defaultValue;
        if (IsInitialized && ConfigProvider.Keys.Contains(remoteName))
        {
            var value = fallback;
            try
            {
                value = convert(ConfigProvider.GetValue(remoteName));
                if (cache) writeCache(cacheKey, value);
            }
            catch (Exception e)
            {
                // A caller's default is never kept: it would beat other callers' defaults later.
                Log.Error(Report.Beginning(e.Message));
            }

            // A value that must not be cached is a secret, such as the storage's token: the log does not show it.
            Log.Debug("Source: Remote, key: '{0}', value: '{1}', default: '{2}'", remoteName, cache ? value : "***", defaultValue);
            return (value, true);
        }

        if (isKept) Log.Debug("Source Cache, key: '{0}', value: '{1}', default: '{2}'", remoteName, fallback, defaultValue);
        else Log.Debug("Source: Default, key: '{0}', value: '{1}', default: '{2}'", remoteName, defaultValue, defaultValue);
        return (fallback, isKept);
    }
}

public static class CloudRemoteConfigBootstrap
{
    private static CloudRemoteConfig? remoteProvider;

    static CloudRemoteConfigBootstrap() => Statics.Begin(() => remoteProvider = null);

    public static bool Initialized => remoteProvider is { IsInitialized: true };

    public static void Configure(TimeSpan? cacheExpiration = null)
    {
        if (Initialized) return;
        remoteProvider = new(cacheExpiration);
        RemoteConfigServiceLocator.Register(remoteProvider);
    }
}
