using System.Globalization;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Pexil.Config;

/// <summary>Where remote values come from: a document shipped with the game, or one at an address.</summary>
public sealed class RemoteDocumentSettings : DataAsset
{
    /// <summary>An HTTPS address, or "" for the shipped document alone.</summary>
    public string Address = "";

    /// <summary>After so many seconds the game goes on with what it has.</summary>
    public double TimeLimit = 3;

    public Dictionary<string, string> Shipped = [];
}

/// <summary>What one feature adds to the shipped document: a file of its own in assets/settings/remote.</summary>
public sealed class RemoteValues : DataAsset
{
    public Dictionary<string, string> Shipped = [];
}

/// <summary>Stands in for the cloud platform: values from a document, events into a local file.</summary>
public sealed class LocalCloudPlatform : ICloudPlatform
{
    public ICloudConfigService Config { get; } = new DocumentConfigService();
    public ICloudAnalyticsService Analytics { get; } = new FileAnalyticsService();

    public async Task<DependencyStatus> CheckDependencies()
    {
        await Wait.NextFrame();
        return DependencyStatus.Available;
    }

    public void SetUserProperty(string name, string? value) { }
}

/// <summary>
/// One flat JSON object, name to value: from its address, else the last one that worked. What it doesn't name has the shipped value.
/// </summary>
internal sealed class DocumentConfigService : ICloudConfigService
{
    private Dictionary<string, string> fetched = [], active = [];

    public FetchInfo Info { get; private set; }
    public IReadOnlyCollection<string> Keys => active.Keys;

    private static string CacheFile => Path.Combine(Device.DataFolder, "remote.json");

    public async Task Fetch(TimeSpan cacheExpiration)
    {
        var settings = Assets.Find<RemoteDocumentSettings>("RemoteDocument") ?? new();
        fetched = Shipped(settings);
        if (settings.Address != "")
        {
            var isRecent = (Clock.UtcNow - File.GetLastWriteTimeUtc(CacheFile)).Duration() < cacheExpiration;
            foreach (var (name, value) in (isRecent ? null : await Download(settings)) ?? LastThatWorked() ?? []) fetched[name] = value;
        }

        await Wait.NextFrame();
        Info = new(LastFetchStatus.Success, FetchFailureReason.None, default, Clock.UtcNow);
    }

    private static Dictionary<string, string> Shipped(RemoteDocumentSettings settings)
    {
        var values = new Dictionary<string, string>(settings.Shipped);
        foreach (var address in Assets.Addresses("settings", "remote/"))
        {
            foreach (var (name, value) in Assets.Need<RemoteValues>(address).Shipped)
                if (!values.TryAdd(name, value)) Report.Error("'{0}' has the value '{1}', which another feature has too", address, name);
        }

        return values;
    }

    public async Task Activate()
    {
        await Wait.NextFrame();
        active = fetched;
    }

    public CloudValue GetValue(string name) => new(active[name]);

    private static async Task<Dictionary<string, string>?> Download(RemoteDocumentSettings settings)
    {
        if (!Uri.TryCreate(settings.Address, UriKind.Absolute, out var uri) || uri.Scheme != Uri.UriSchemeHttps && !uri.IsLoopback)
        {
            Report.Error("Remote values come over HTTPS only, not from '{0}'", settings.Address);
            return null;
        }

        using var request = new WebRequest(settings.Address) { TimeLimit = settings.TimeLimit };
        var response = await request.Send();
        if (!response.IsSuccess || Parse(response.Text) is not { } document) return null;
        // The key to the storage is never written down.
        SaveCache(JsonConvert.SerializeObject(document.Where(v => v.Key != StorageServiceClient.ServerTokenKey.ToStringWithoutStore()).ToDictionary(), Formatting.Indented));
        return document;
    }

    private static void SaveCache(string text)
    {
        try
        {
            Files.WriteText(CacheFile, text);
        }
        catch (Exception e) when (Files.IsFileError(e))
        {
            Report.Warning("The remote values could not be kept: {0}", e.Message);
        }
    }

    private static Dictionary<string, string>? LastThatWorked()
    {
        try
        {
            return Files.ReadText(CacheFile) is { } text ? Parse(text) : null;
        }
        catch (Exception e) when (Files.IsFileError(e))
        {
            return null;
        }
    }

    /// <summary>
    /// Null for a document without any of the game's values: a server that has lost it may send an empty one, or an error message.
    /// </summary>
    private static Dictionary<string, string>? Parse(string text)
    {
        try
        {
            var values = (Json.ReadRemote<JObject>(text) ?? []).Properties().Where(p => p.Value.Type != JTokenType.Null).ToDictionary(p => p.Name,
                p => p.Value is JValue value ? Convert.ToString(value.Value, CultureInfo.InvariantCulture) ?? "" : p.Value.ToString(Formatting.None));
            return values.Keys.Any(name => name.AnalyticsKeyParts().Module != "legacy") ? values : throw new JsonException("it has no value for this game");
        }
        catch (JsonException e)
        {
            Report.Error("The remote document cannot be read: {0}", e.Message);
            return null;
        }
    }
}
