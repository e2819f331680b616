// In a namespace of its own: the framework has an interface and a service of the same names, which the game's senders use.
namespace Pexil.OlderScenes.PlatformAnalytics;

public interface IAnalyticsService
{
    void Initialize();
    void TrackEvent(IAnalyticsEvent analyticsEvent);
    void TrackEvent(string @event, IDictionary<string, object?> parameters);
    void TrackEvent(string @event, string keyName, object? value);
    void TrackEvent(string @event, int value);
    void TrackEvent(string @event, string value);
    void TrackEvent(string @event, float value);
    void TrackEvent(string @event, object? value);
}

/// <summary>Hands events on to the toolkit's analytics, which others set up.</summary>
public sealed class ToolkitAnalyticsService : IAnalyticsService
{
    public void Initialize() => throw new NotImplementedException("The toolkit's analytics start by themselves");
    public void TrackEvent(IAnalyticsEvent analyticsEvent) => throw new NotImplementedException("Events have a name and parameters here");

    /// <summary>No event goes without a parameter.</summary>
    public void TrackEvent(string @event, IDictionary<string, object?> parameters)
    {
        if (parameters.Count == 0) parameters.Add("value", null);
        AnalyticsService.TrackEvent(@event, parameters);
    }

    public void TrackEvent(string @event, string keyName, object? value) => AnalyticsService.TrackEvent(@event, keyName, value);
    public void TrackEvent(string @event, int value) => AnalyticsService.TrackEvent(@event, value);
    public void TrackEvent(string @event, string value) => AnalyticsService.TrackEvent(@event, value);
    public void TrackEvent(string @event, float value) => AnalyticsService.TrackEvent(@event, value);
    public void TrackEvent(string @event, object? value) => AnalyticsService.TrackEvent(@event, value);
}
