namespace Pexil.OlderScenes;

/// <summary>An event that is sent now, or kept until there is a network.</summary>
public interface IQueryMarker
{
    string Segment { get; }
    IDictionary<string, object?> Body { get; }
}

public interface IAnalyticsSender
{
    void TrackEvent<T>(T query) where T : IQueryMarker;
}

public interface IAnalyticsSerializer
{
    void Serialize<T>(T query) where T : IQueryMarker;
    List<T> Deserialize<T>() where T : IQueryMarker;
}

public sealed class InvalidQueryTypeException(string message) : Exception(message);

/// <summary>An event whose parameters are named by the members of an enumeration.</summary>
public abstract class AnalyticQuery<T> : IQueryMarker where T : notnull
{
    private string segment = "";

    protected AnalyticQuery(IDictionary<string, object?> body) => Body = body;

    /// <summary>One parameter has one value: of several the last one stays.</summary>
    protected AnalyticQuery(T key, IEnumerable<object?> values)
    {
        Body = new Dictionary<string, object?>();
        foreach (var value in values) Body[$"{key}"] = value;
    }

    /// <summary>The event's name.</summary>
    public string Segment => segment == "" ? segment = CreateSegment() : segment;

    public IDictionary<string, object?> Body { get; }

    protected abstract string CreateSegment();

    public static void CheckQueryType()
    {
        if (!typeof(T).IsEnum) throw new InvalidQueryTypeException("Analytics query T need been Enum");
    }
}

public abstract class AnalyticsHandler(IAnalyticsSender sender, IAnalyticsSerializer serializer)
{
    public IAnalyticsSender Sender => sender;
    public IAnalyticsSerializer Serializer => serializer;

    public abstract void Execute<T>(T query) where T : IQueryMarker;
}

public sealed class DefaultAnalyticsHandler(IAnalyticsSender sender, IAnalyticsSerializer serializer) : AnalyticsHandler(sender, serializer)
{
    public override void Execute<T>(T query)
    {
        if (Device.IsOnline) Sender.TrackEvent(query);
        else Serializer.Serialize(query);
    }
}

public sealed class DefaultAnalyticsSender : IAnalyticsSender
{
    public void TrackEvent<T>(T query) where T : IQueryMarker => AnalyticsService.TrackEvent(query.Segment, query.Body);
}

/// <summary>For those who add something to another serializer: by itself it only hands on.</summary>
public class AnalyticsSerializerDecorator(IAnalyticsSerializer inner) : IAnalyticsSerializer
{
    public virtual void Serialize<T>(T query) where T : IQueryMarker => inner.Serialize(query);
    public virtual List<T> Deserialize<T>() where T : IQueryMarker => inner.Deserialize<T>();
}
