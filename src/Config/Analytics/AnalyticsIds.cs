namespace Pexil.Config;

/// <summary>The cloud platform's name for this installation, if the preferences hold one.</summary>
public sealed class CloudUserInfo : IAnalyticsId
{
    private const string CloudIdSaveKey = "CloudPseudoUserId";

    private static string? cloudId;

    static CloudUserInfo() => Statics.Begin(() => cloudId = null);

    public event Action<string?>? OnInitialized;

    public bool Initialized { get; private set; }

    public string? AnalyticsId
    {
        get => string.IsNullOrEmpty(cloudId) ? cloudId = LocalPrefs.GetBy(CloudIdSaveKey) : cloudId;
        internal set
        {
            if (string.IsNullOrEmpty(value)) return;
            cloudId = value;
            LocalPrefs.SetValue(CloudIdSaveKey, value);
        }
    }

    public void Configure()
    {
        if (string.IsNullOrEmpty(AnalyticsId)) return;
        Initialized = true;
        OnInitialized?.Invoke(AnalyticsId);
    }
}

public static class CloudUserInfoBootstrap
{
    static CloudUserInfoBootstrap() => Statics.Begin(() => CloudId = null);

    public static bool Initialized => CloudId is not null;
    public static CloudUserInfo? CloudId { get; private set; }

    /// <summary>Once in a run.</summary>
    public static void Configure()
    {
        if (Initialized) return;
        CloudId = new();
        CloudId.Configure();
    }
}

/// <summary>An id for development.</summary>
public sealed class SimulatedAnalyticsId(string? analyticsId = null, bool initialized = false) : IAnalyticsId
{
    // The id never changes, so this is never raised.
    event Action<string?>? IAnalyticsId.OnInitialized { add { } remove { } }

    public bool Initialized => initialized;
    public string? AnalyticsId => analyticsId;
}
