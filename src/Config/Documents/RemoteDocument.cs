namespace Pexil.Config;

/// <summary>
/// Keeps a document as new as remote configuration says. Until a whole new one has come and is saved, the last good one stays in use.
/// Its name, "folder/name", says where the device, the game and the storage have it.
/// </summary>
public sealed class RemoteDocument<T>(string name, AnalyticsKey versionKey, ILog log) : IDisposable where T : RemoteJsonConfig<T>, new()
{
    private T? state;
    private Action? unfollow;

    public event Action? Changed;

    public string LocalUri { get; } = $"{Device.DataFolder}/{name}.json";
    public string RemoteUri { get; } = $"{Client.AppConfigContainer}/{AppConfig.BuildModeContainer}/{Path.GetFileName(name)}.json";

    /// <summary>Read when first asked for: the start of the game doesn't pay for it.</summary>
    public T State => state ??= RemoteJsonConfig<T>.CreateFromSavedData(LocalUri, name, log);

    /// <summary>Updates the document now, if remote values are there, and whenever a source of remote values has become ready.</summary>
    public void Follow() => unfollow = RemoteConfig.Follow(_ => HandleRemoteUpdate());

    public void Dispose() => unfollow?.Invoke();

    public void HandleRemoteUpdate()
    {
        var version = RemoteConfig.GetInteger(versionKey, out var source);
        // Nobody has announced one: the game's own list is the newest.
        if (source == Source.NoSource) return;
        if (version <= 0)
        {
            log.Warning("Remote Config update failed; can not process value. Key = {0}. No further actions required.", versionKey);
            return;
        }

        if (version == State.CodeVersion)
        {
            log.Info("received Remote Config update. Key = {0}, value = {1}. Value is the same as the one saved previously, no further actions required.",
                versionKey, version);
            return;
        }

        log.Info("received Remote Config update. Key = {0}, value = {1}. Saved instance is of v {2}, so we'll proceed with config file update.",
            versionKey, version, State.CodeVersion);
        log.Info(State.RequestText, RemoteUri);
        FileLoader.GetTextBlob(LoadSet.CROSS_PROMO, response => ProcessRequestResponse(response, version).Forget(), RemoteUri);
    }

    private async Task ProcessRequestResponse(RestResponse response, int version)
    {
        if (response.IsError)
        {
            log.Error("received server response with error. {0}. Url: {1}", response.ErrorMessage, response.Url);
        }
        else if (await Task.Run(() => RemoteJsonConfig<T>.CreateFromServerResponse(response.Content ?? "")) is not { } document)
        {
            log.Error("received server response. Can not process file content. Url: {0}", response.Url);
        }
        else if (document.CodeVersion != version)
        {
            log.Warning("received server response. Version on server ({0}) is different from the requested one ({1}). Url: {2}",
                document.CodeVersion, version, response.Url);
        }
        else if (!await document.SaveToFile(LocalUri))
        {
            log.Error("failed to save new data to the device. Url: {0}", response.Url);
        }
        else
        {
            state = document;
            Changed.Raise(log);
            log.Info("successfully updated from server (new version is {0})", version);
        }
    }
}
