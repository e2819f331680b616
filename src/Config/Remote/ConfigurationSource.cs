namespace Pexil.Config;

public interface IConfigurationProvider
{
    T? GetValue<T>(AnalyticsKey key) where T : class;
    bool HasValue(AnalyticsKey key);
}

public interface IConfigurationSource
{
    T? GetValue<T>(AnalyticsKey analyticsKey) where T : class;
    bool HasValue(AnalyticsKey key);
}

/// <summary>Asks its providers in order.</summary>
public sealed class ConfigurationSource(IReadOnlyList<IConfigurationProvider> providers) : IConfigurationSource
{
    public bool HasValue(AnalyticsKey key) => providers.Any(p => p.HasValue(key));

    public T? GetValue<T>(AnalyticsKey analyticsKey) where T : class =>
        (providers.FirstOrDefault(p => p.HasValue(analyticsKey))
            ?? throw new KeyNotFoundException($"Configuration key: {analyticsKey} not found from config providers")).GetValue<T>(analyticsKey);
}
