namespace Pexil.Config;

/// <summary>A record from configuration, or a default until one is found.</summary>
public interface IOptions<out T> where T : class
{
    T? Value { get; }
    bool IsDefaultValue { get; }
}

/// <summary>Looks again at each read until a record is there, and keeps that one.</summary>
public sealed class Options<T>(IConfigurationSource configurationSource, AnalyticsKey analyticsKey, T? defaultValue = null) : IOptions<T> where T : class
{
    private T? value;

    public AnalyticsKey Key => analyticsKey;
    public bool IsDefaultValue => value is null;

    public T? Value
    {
        get
        {
            if (value is null && configurationSource.HasValue(analyticsKey)) value = configurationSource.GetValue<T>(analyticsKey);
            return value ?? defaultValue;
        }
    }
}
