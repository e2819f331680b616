namespace Pexil.Config;

public sealed class AcceptAllFilter : IAnalyticsFilter
{
    public bool Accepts(string eventName, IDictionary<string, object?> parameters) => true;
    public bool Accepts(IAnalyticsEvent analyticsEvent) => true;
}

/// <summary>Accepts what all members accept; one that fails rejects the event.</summary>
public abstract class AllOfFilter<TMember> : IAnalyticsFilter
{
    private static readonly ILog Log = LogFactory.CreateFor<AllOfFilter<TMember>>();

    protected List<TMember> Members { get; } = [];

    public abstract bool Accepts(string eventName, IDictionary<string, object?> parameters);
    public abstract bool Accepts(IAnalyticsEvent analyticsEvent);

    protected bool AllAccept(object? name, Func<TMember, bool> accepts)
    {
        try
        {
            return Members.TrueForAll(m => accepts(m));
        }
        catch (Exception e)
        {
            Log.Error("filtering event '{0}' fail, '{1}'", name, e.Message);
            return false;
        }
    }
}

/// <summary>Judges events by their full key text and parameters.</summary>
public sealed class EventFilter : AllOfFilter<Func<string, IDictionary<string, object?>, bool>?>
{
    public EventFilter Add(Func<string, IDictionary<string, object?>, bool>? predicate)
    {
        Members.Add(predicate);
        return this;
    }

    public override bool Accepts(string eventName, IDictionary<string, object?> parameters) => AllAccept(eventName, p => p?.Invoke(eventName, parameters) == true);

    public override bool Accepts(IAnalyticsEvent analyticsEvent) =>
        AllAccept(analyticsEvent, p => p?.Invoke(analyticsEvent.Key.ToString(), analyticsEvent.ToDictionary()) == true);
}

public sealed class CompositeAndAnalyticsFilter : AllOfFilter<IAnalyticsFilter>
{
    public CompositeAndAnalyticsFilter And(IAnalyticsFilter? filter)
    {
        if (filter is not null) Members.Add(filter);
        return this;
    }

    public override bool Accepts(string eventName, IDictionary<string, object?> parameters) => AllAccept(eventName, f => f.Accepts(eventName, parameters));
    public override bool Accepts(IAnalyticsEvent analyticsEvent) => AllAccept(analyticsEvent, f => f.Accepts(analyticsEvent));
}
