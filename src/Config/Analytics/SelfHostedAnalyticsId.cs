namespace Pexil.Config.SelfHosted;

/// <summary>The id that a self-hosted collector knows in development; it can be changed at any time.</summary>
public sealed class SimulatedAnalyticsId(string? analyticsId) : IAnalyticsId
{
    event Action<string?>? IAnalyticsId.OnInitialized { add { } remove { } }

    public bool Initialized => true;
    public string? AnalyticsId { get; set; } = analyticsId;
}
