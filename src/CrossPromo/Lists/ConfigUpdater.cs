using System.Collections;

namespace Pexil.CrossPromo;

/// <summary>
/// Keeps a list at the version that remote configuration names, older ones included. A failed download is repeated, and the list
/// in use stays until a whole new one has come and is saved.
/// </summary>
public abstract class ConfigUpdater<T>(AnalyticsKey versionKey, ListAddress address, ILog log) where T : RemoteJsonConfig<T>, new()
{
    private const int None = -1;

    private bool isRunning;
    private int currentlyProcessedVersion = None;
    private Routine? retryRoutine;

    /// <summary>On the main thread, with a list that the device has saved.</summary>
    public event Action<T>? Updated;

    public bool ProcessingUpdate => currentlyProcessedVersion != None;

    protected abstract T CurrentInstance { get; }

    /// <summary>Checks the version whenever remote values arrive, and now if there are some already.</summary>
    public void Run()
    {
        if (isRunning) return;
        isRunning = true;
        RemoteConfig.Follow(UpdateRemoteConfigData);
    }

    public void UpdateRemoteConfigData(Source client)
    {
        var version = RemoteConfig.GetInteger(versionKey, out var source);
        if (source == Source.NoSource)
        {
            // So it is in the game as shipped: nobody needs to be warned.
            log.Info("Remote Config update failed; can not find key {0}. No further actions required. Remote Config client = {1}", versionKey, client);
            return;
        }

        log.Info("received remote update from Remote Config, client = {0}, value source = {1}", client, source);
        if (version < 1)
        {
            log.Warning("Remote Config update failed; can not process value. Key = {0}. No further actions required.", versionKey);
        }
        else if (version == currentlyProcessedVersion)
        {
            log.Info("received Remote Config update. Key = {0}, value = {1}. Value is the same as the currently processed, no further actions required.",
                versionKey, version);
        }
        else if (version == CurrentInstance.CodeVersion)
        {
            log.Info("received Remote Config update. Key = {0}, value = {1}. Value is the same as the one saved previously, no further actions required.",
                versionKey, version);
            CancelServerDownload();
        }
        else
        {
            log.Info("received Remote Config update. Key = {0}, value = {1}. Saved instance is of v {2}, so we'll proceed with config file update.",
                versionKey, version, CurrentInstance.CodeVersion);
            CancelServerDownload();
            currentlyProcessedVersion = version;
            DownloadFromServer();
        }
    }

    public void CancelServerDownload()
    {
        StopTimeoutRoutine();
        if (!ProcessingUpdate) return;
        log.Info("cancelled server download of config with version {0}", currentlyProcessedVersion);
        currentlyProcessedVersion = None;
    }

    private void DownloadFromServer()
    {
        if (!ProcessingUpdate) return;
        var version = currentlyProcessedVersion;
        var uri = address.BuildRemoteABUri(version, CPRemoteSettings.GetUseSharedConfigValue() ? "" : AppSettings.instance.appInfo.appTag);
        log.Info("requesting config from server at {0}", uri);
        FileLoader.GetTextBlob(LoadSet.CROSS_PROMO, response => ProcessServerResponse(response, version).Forget(), uri);
    }

    private async Task ProcessServerResponse(RestResponse response, int version)
    {
        // The download was cancelled meanwhile, or another one has begun.
        if (version != currentlyProcessedVersion) return;
        var (config, problem) = response.IsError ? (null, $"received server response with error. {response.ErrorMessage}.") : await ReadAndSave(response.Content ?? "", version);
        if (version != currentlyProcessedVersion) return;
        if (config is null)
        {
            log.Error("{0} Url: {1}", problem, response.Url);
            RetryServerDownload();
            return;
        }

        Updated.Raise(config, log);
        log.Info("successfully updated from server (new version is {0})", version);
        currentlyProcessedVersion = None;
        StopTimeoutRoutine();
    }

    /// <summary>Reads and saves a list. It has the version under which it was asked for, whatever it says itself.</summary>
    private async Task<(T? Config, string Problem)> ReadAndSave(string content, int version)
    {
        if (await Task.Run(() => RemoteJsonConfig<T>.CreateFromServerResponse(content, cacheContent: false)) is not { } config)
            return (null, "received server response. Can not process file content.");
        config.CodeVersion = version;
        return await config.SaveToFile(address.LocalUri) ? (config, "") : (null, "failed to save new data to the device.");
    }

    private void RetryServerDownload()
    {
        StopTimeoutRoutine();
        var seconds = CPRemoteSettings.GetBundleRequestDelayValue();
        log.Info("waiting {0} seconds to repeat download.", seconds);
        retryRoutine = RoutineHelper.StartRoutine(Later());

        IEnumerator Later()
        {
            yield return Wait.RealSeconds(seconds);
            retryRoutine = null;
            DownloadFromServer();
        }
    }

    private void StopTimeoutRoutine()
    {
        retryRoutine?.Stop();
        retryRoutine = null;
    }
}

public sealed class StateUpdater()
    : ConfigUpdater<State>(CPRemoteSettings.ConfigVersionKey, State.Address, LogFactory.CreateFor<StateUpdater>(LogConstants.CrossPromoStateLog))
{
    protected override State CurrentInstance => StateProvider.CurrentState;
}

public sealed class BundlesUpdater()
    : ConfigUpdater<Bundles>(CPRemoteSettings.BundleConfigVersionKey, Bundles.Address, LogFactory.CreateFor<BundlesUpdater>(LogConstants.CrossPromoBundlesLog))
{
    protected override Bundles CurrentInstance => StateProvider.Bundles;
}
