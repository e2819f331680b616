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

/// <summary>Reads records that remote configuration holds as JSON.</summary>
public sealed class RemoteSettingsProvider : IConfigurationProvider
{
    private readonly ILog logger = LogFactory.Create(typeof(RemoteSettingsProvider));

    public bool HasValue(AnalyticsKey key) => RemoteConfig.GetString(key) != "";

    public T? GetValue<T>(AnalyticsKey key) where T : class
    {
        var text = RemoteConfig.GetString(key);
        if (text == "") return null;
        try
        {
            return Json.ReadRecord<T>(text);
        }
        catch (Exception e)
        {
            logger.Error($"{e.Message}\n{e.Source}\n{e.StackTrace}");
            return null;
        }
    }
}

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
