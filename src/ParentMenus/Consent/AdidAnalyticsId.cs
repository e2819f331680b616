namespace Pexil.ParentMenus;

/// <summary>An identifier that has to be asked for.</summary>
public interface AnalyticsIdWithRequest : IAnalyticsId
{
    void Request();
}

/// <summary>The device's advertising identifier, kept from one start to the next.</summary>
public sealed class AdidAnalyticsId : AnalyticsIdWithRequest
{
    public const string BindingId = "analytics_id_adid";

    private const string Key = "tk_att_adid";

    public event Action<string?>? OnInitialized;

    public bool Initialized { get; } = !string.IsNullOrEmpty(LocalPrefs.GetBy(Key));

    public string? AnalyticsId
    {
        get => LocalPrefs.GetBy(Key);
        private set => LocalPrefs.SetBy(Key, value ?? "");
    }

    public void Request() => AdvertisingIdFetcher.Request(id =>
    {
        if (string.IsNullOrEmpty(id)) return;
        AnalyticsId = id;
        OnInitialized?.Invoke(id);
    });
}

/// <summary>Asks the device for its advertising identifier. A computer has none, and nobody is called back.</summary>
public static class AdvertisingIdFetcher
{
    static AdvertisingIdFetcher() => Statics.Begin(() => Plugin = null);

    /// <summary>Set on a device that has one; it may answer on any thread.</summary>
    public static Action<Action<string?>>? Plugin { get; set; }

    public static void Request(Action<string?> callback) => Plugin?.Invoke(id => MainThread.Post(() => callback(id)));
}
