using System.Text;

namespace Pexil.Config;

/// <summary>Holds events back until its back end is ready, then sends them in their order.</summary>
public abstract class AnalyticsClient(bool logging = true) : IAnalyticsClient
{
    private readonly List<(string Name, IDictionary<string, object?> Parameters)> stashedEvents = [];
    private bool initialized;

    protected bool Logging { get; } = logging;
    protected abstract ILog Log { get; }

    public virtual bool IsInitialized
    {
        get => initialized;
        protected set
        {
            initialized = value;
            if (!value || stashedEvents.Count == 0) return;
            var events = stashedEvents.ToArray();
            stashedEvents.Clear();
            foreach (var (name, parameters) in events) SendEvent(name, parameters);
        }
    }

    public virtual void Initialize() => IsInitialized = true;

    public virtual void TrackEvent(string eventName, IDictionary<string, object?> parameters)
    {
        if (IsInitialized) SendEvent(eventName, parameters);
        else stashedEvents.Add((eventName, parameters));
    }

    public virtual void TrackEvent(IAnalyticsEvent analyticsEvent) => TrackEvent(analyticsEvent.Key.ToStringWithoutStore(), analyticsEvent.ToDictionary());

    /// <summary>A real client hands the event to its back end and calls this too, for the log.</summary>
    protected virtual void SendEvent(string eventName, IDictionary<string, object?>? parameters)
    {
        if (!Logging) return;
        var text = new StringBuilder($"{GetType().Name} |Event|: \"{eventName}\n|Parameter(s)|: ");
        if (parameters is null or { Count: 0 }) text.Append(" --- ");
        else foreach (var (name, value) in parameters) text.Append($"{name} : {value};\n");
        Log.Debug(text.ToString());
    }
}

/// <summary>Only logs; for development.</summary>
public sealed class SimulatedAnalyticsClient() : AnalyticsClient(true)
{
    protected override ILog Log { get; } = LogFactory.CreateFor<SimulatedAnalyticsClient>();
}

public static class SimulatedAnalyticsClientBootstrap
{
    private static bool initialized;

    static SimulatedAnalyticsClientBootstrap() => Statics.Begin(() => initialized = false);

    /// <summary>Once in a run.</summary>
    public static void Configure(IAnalyticsFilter? filter = null)
    {
        if (initialized) return;
        AnalyticsServiceLocator.Register(new SimulatedAnalyticsClient(), filter);
        initialized = true;
    }
}
