namespace Pexil.OlderScenes;

/// <summary>A named value of an event. A name alone makes an empty one.</summary>
public abstract class AnalyticsParameter<T>(string name)
{
    public string Name => name;
    public T? Value { get; set; }

    public void Reset() => Value = default;
}

public sealed class BoolParameter(string name) : AnalyticsParameter<bool>(name)
{
    public static implicit operator BoolParameter(string name) => new(name);
}

public sealed class IntParameter(string name) : AnalyticsParameter<int>(name)
{
    public static implicit operator IntParameter(string name) => new(name);
}

/// <summary>A number that may be missing.</summary>
public sealed class NumberParameter(string name) : AnalyticsParameter<int?>(name)
{
    public static implicit operator NumberParameter(string name) => new(name);
}

public sealed class StringParameter(string name) : AnalyticsParameter<string>(name)
{
    public static implicit operator StringParameter(string name) => new(name);
}
