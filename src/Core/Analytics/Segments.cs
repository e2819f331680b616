namespace Pexil.Core;

/// <summary>Where the game's senders hand their events; the toolkit's interface of the same name takes all kinds.</summary>
public interface IAnalyticsService
{
    void TrackEvent(string @event, Dictionary<string, object?> parameters);
}

/// <summary>Hooks itself to the game's events when called.</summary>
public interface IEventsSubscriber
{
    void Subscribe();
}

/// <summary>Marks every event with the kind of build.</summary>
public sealed class ToolkitAnalyticsService : IAnalyticsService
{
    public void TrackEvent(string @event, Dictionary<string, object?> parameters)
    {
        parameters.Add("buildType", Device.IsDevelopment ? "development" : "release");
        AnalyticsService.TrackEvent(@event, parameters);
    }
}

public readonly record struct AnalyticParameter(string Name, object? Value);

/// <summary>An analytics sender: turns named parameters into one event.</summary>
public abstract class Segment : DataAsset
{
    [Inject] private readonly IAnalyticsService analyticsSender = null!;

    public void Send(string eventKey, params ReadOnlySpan<AnalyticParameter> parameters) => analyticsSender.TrackEvent(eventKey, BuildPayload(parameters));

    /// <summary>The name of one of the game's events in this store.</summary>
    protected static string EventKey(string topic, string action) => new AppAnalyticsKey(topic, action, setStore: true).ToString();

    protected static Dictionary<string, object?> BuildPayload(ReadOnlySpan<AnalyticParameter> parameters)
    {
        var payload = new Dictionary<string, object?>();
        foreach (var (name, value) in parameters) payload.Add(name, value);
        return payload;
    }
}
