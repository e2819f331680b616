namespace Pexil.ParentMenus;

/// <summary>A service that collects data, and stops when the parent says no.</summary>
public interface IAnalyticsDataCollection
{
    void SetCollectionEnabled(bool enabled);
}

/// <summary>Keeps the parent's choice on data collection, and applies it at each start.</summary>
public sealed class AnalyticsDataCollection(IReadOnlyList<IAnalyticsDataCollection> clients) : IInitializable
{
    private static readonly ILog Log = LogFactory.CreateFor<AnalyticsDataCollection>();

    /// <summary>Null until a parent has chosen.</summary>
    public bool? CollectionEnabled { get; private set; }

    public void Initialize()
    {
        if (LocalPrefs.HasKey(CloudAnalyticsClient.CollectionKey)) Apply(LocalPrefs.GetInt(CloudAnalyticsClient.CollectionKey, 1) == 1);
    }

    public void SetAnalyticsCollection(bool enabled)
    {
        LocalPrefs.SetInt(CloudAnalyticsClient.CollectionKey, enabled ? 1 : 0);
        LocalPrefs.Save();
        Apply(enabled);
    }

    private void Apply(bool enabled)
    {
        CollectionEnabled = enabled;
        Log.Debug("Set collection status : {0}", enabled);
        // If a client fails, the others still hear of a refusal.
        foreach (var client in clients) EventTools.Guard(() => client.SetCollectionEnabled(enabled), Log);
    }
}
