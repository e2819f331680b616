using System.Globalization;

namespace Pexil.Config;

/// <summary>The front through which everything sends its events; each client judges for itself what it takes.</summary>
public static class AnalyticsService
{
    private static readonly ILog Log = LogFactory.Create(typeof(AnalyticsService));
    private static IReadOnlyList<ClientFilterModel>? clientSettings;
    private static IReadOnlyList<ICommonAnalyticsFilter> commonFilter = null!;

    static AnalyticsService() => Statics.Begin(() => (clientSettings, commonFilter) = (null, []));

    /// <summary>May run more than once: clients accept a repeated call.</summary>
    public static void Initialize()
    {
        clientSettings = AnalyticsServiceLocator.All();
        commonFilter = AnalyticsServiceLocator.Filters();
        foreach (var model in clientSettings.ToArray()) model.Client.Initialize();
    }

    public static void TrackEvent(IAnalyticsEvent analyticsEvent)
    {
        foreach (var model in Clients())
            if (commonFilter.All(f => f.Accepts(model.Client, analyticsEvent)) && model.Filter.Accepts(analyticsEvent)) model.Client.TrackEvent(analyticsEvent);
    }

    public static void TrackEvent(string? eventName, IDictionary<string, object?> parameters)
    {
        var clients = Clients();
        if (string.IsNullOrWhiteSpace(eventName))
        {
            Log.Error("Couldn't track track event without name");
            return;
        }

        if (parameters.Values.Any(v => v is null)) Log.Warning("Are you sure you want track event {0} without data?", eventName);
        foreach (var model in clients)
            if (commonFilter.All(f => f.Accepts(model.Client, eventName, parameters)) && model.Filter.Accepts(eventName, parameters))
                model.Client.TrackEvent(eventName, parameters);
    }

    public static void TrackEvent(string? eventName, string keyName, object? value) =>
        TrackEvent(eventName, new Dictionary<string, object?> { [keyName] = Text(value) });

    public static void TrackEvent(string? eventName, int value) => Track(eventName, value);
    public static void TrackEvent(string? eventName, float value) => Track(eventName, value);
    public static void TrackEvent(string? eventName, string? value) => Track(eventName, value);
    public static void TrackEvent(string? eventName, object? value) => Track(eventName, Text(value));

    // A number's text is the same whatever the computer's language, so that events of all computers can be counted together.
    private static string? Text(object? value) => value is null ? null : Convert.ToString(value, CultureInfo.InvariantCulture);

    private static void Track(string? eventName, object? value) => TrackEvent(eventName, new Dictionary<string, object?> { ["value"] = value });

    private static IReadOnlyList<ClientFilterModel> Clients()
    {
        if (clientSettings is not null) return clientSettings;
        Log.Error("You must call {0}.{1} before using {2}", nameof(AnalyticsServiceBootstrap), nameof(AnalyticsServiceBootstrap.Configure), nameof(AnalyticsService));
        return [];
    }
}

/// <summary>The front for analytics events, for those who get their services from the container.</summary>
public interface IAnalyticsService
{
    void TrackEvent(IAnalyticsEvent analyticsEvent);
    void TrackEvent(string? eventName, IDictionary<string, object?> parameters);
    void TrackEvent(string? eventName, string keyName, object? value);
    void TrackEvent(string? eventName, int value);
    void TrackEvent(string? eventName, float value);
    void TrackEvent(string? eventName, string? value);
    void TrackEvent(string? eventName, object? value);
}

public sealed class AnalyticsServiceInstance : IAnalyticsService, IInitializable
{
    public void Initialize() => AnalyticsService.Initialize();

    public void TrackEvent(IAnalyticsEvent analyticsEvent) => AnalyticsService.TrackEvent(analyticsEvent);
    public void TrackEvent(string? eventName, IDictionary<string, object?> parameters) => AnalyticsService.TrackEvent(eventName, parameters);
    public void TrackEvent(string? eventName, string keyName, object? value) => AnalyticsService.TrackEvent(eventName, keyName, value);
    public void TrackEvent(string? eventName, int value) => AnalyticsService.TrackEvent(eventName, value);
    public void TrackEvent(string? eventName, float value) => AnalyticsService.TrackEvent(eventName, value);
    public void TrackEvent(string? eventName, string? value) => AnalyticsService.TrackEvent(eventName, value);
    public void TrackEvent(string? eventName, object? value) => AnalyticsService.TrackEvent(eventName, value);
}

public static class AnalyticsServiceBootstrap
{
    public static void Configure() => AnalyticsService.Initialize();
}

public sealed record ClientFilterModel(IAnalyticsClient Client, IAnalyticsFilter Filter);

/// <summary>The clients and common filters, in the order of their registration.</summary>
public static class AnalyticsServiceLocator
{
    private static readonly ILog Log = LogFactory.Create(typeof(AnalyticsServiceLocator));
    private static readonly List<ClientFilterModel> Clients = [];
    private static readonly List<ICommonAnalyticsFilter> CommonFilters = [];

    static AnalyticsServiceLocator() => Statics.Begin(() =>
    {
        Clients.Clear();
        CommonFilters.Clear();
    });

    /// <summary>One client of a class: a second one is not added.</summary>
    public static void Register<T>(T? client, IAnalyticsFilter? filter) where T : class, IAnalyticsClient
    {
        if (client is null)
        {
            Log.Error("Argument '{0}' cannot be null", "client");
            return;
        }

        filter ??= new AcceptAllFilter();
        if (!Clients.Exists(m => m.Client is T)) Clients.Add(new(client, filter));
        Log.Debug("Client '{0}' registered with '{1}' filter", client.GetType().Name, filter.GetType().Name);
    }

    public static void RegisterCommonFilter(ICommonAnalyticsFilter? filter)
    {
        if (filter is null) Log.Error("Argument '{0}' cannot be null", "filter");
        else CommonFilters.Add(filter);
    }

    public static IReadOnlyList<ClientFilterModel> All()
    {
        if (Clients.Count == 0) Log.Error("There are no analytics clients. Please, use bootstrap for analytics client to configure it");
        return Clients;
    }

    public static IReadOnlyList<ICommonAnalyticsFilter> Filters() => CommonFilters;
}
