namespace Pexil.Config;

/// <summary>Reads records that remote configuration holds as JSON.</summary>
public sealed class RemoteSettingsProvider : IConfigurationProvider
{
    private readonly ILog logger = LogFactory.CreateFor<RemoteSettingsProvider>();

    public bool HasValue(AnalyticsKey key) => RemoteConfig.GetString(key) != "";

    public T? GetValue<T>(AnalyticsKey key) where T : class
    {
        var text = RemoteConfig.GetString(key);
        if (text == "") return null;
        try
        {
            return Json.ReadRemote<T>(text);
        }
        catch (Exception e)
        {
            logger.Error($"{e.Message}\n{e.Source}\n{e.StackTrace}");
            return null;
        }
    }
}
