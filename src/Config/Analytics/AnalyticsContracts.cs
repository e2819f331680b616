namespace Pexil.Config;

/// <summary>An event that carries its key and builds its parameters itself.</summary>
public interface IAnalyticsEvent
{
    AnalyticsKey Key { get; }
    IDictionary<string, object?> ToDictionary();
}

public interface IAnalyticsClient
{
    void Initialize();
    void TrackEvent(string eventName, IDictionary<string, object?> parameters);
    void TrackEvent(IAnalyticsEvent analyticsEvent);
}

public interface IAnalyticsFilter
{
    bool Accepts(string eventName, IDictionary<string, object?> parameters);
    bool Accepts(IAnalyticsEvent analyticsEvent);
}

/// <summary>Applies to every client and sees which one is asked.</summary>
public interface ICommonAnalyticsFilter
{
    bool Accepts(IAnalyticsClient client, string eventName, IDictionary<string, object?> parameters);
    bool Accepts(IAnalyticsClient client, IAnalyticsEvent analyticsEvent);
}

/// <summary>Where an identifier for analytics comes from.</summary>
public interface IAnalyticsId
{
    event Action<string?>? OnInitialized;
    bool Initialized { get; }
    string? AnalyticsId { get; }
}
