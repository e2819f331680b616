using System.Globalization;

namespace Pexil.Ads;

public interface ISdkInitializer
{
    event EventHandler? OnInitialized;
    NetworkStatus Status { get; }
    void Execute(ICommonAdSettings adSettings);
}

/// <summary>Tells the network's software for whom the ads are, and starts it.</summary>
public sealed class SdkInitializer(IAdSdk sdk) : ISdkInitializer
{
    private readonly ILog log = LogFactory.CreateFor<SdkInitializer>(AdLog.Tag);

    public event EventHandler? OnInitialized;

    public NetworkStatus Status { get; private set; } = NetworkStatus.Created;

    /// <summary>Does nothing while a start is under way, and once one has worked.</summary>
    public void Execute(ICommonAdSettings adSettings)
    {
        if (Status is NetworkStatus.InProgressInitialization or NetworkStatus.IsReady) return;
        Status = NetworkStatus.InProgressInitialization;
        sdk.Configuration = new([.. adSettings.TestDeviceIds, "SIMULATOR"], adSettings.ForChild ? true : null, adSettings.ForUnderAge ? true : null, adSettings.ContentRating);
        sdk.Initialize(HandleInitCompleteAction);
    }

    private void HandleInitCompleteAction(IReadOnlyDictionary<string, AdAdapterStatus> adapters)
    {
        log.Debug("GoogleAdMob Initialization complete");
        Status = adapters.Values.Any(a => a.IsReady) ? NetworkStatus.IsReady : NetworkStatus.Broken;
        foreach (var (name, adapter) in adapters)
        {
            var state = adapter.IsReady ? "Ready" : "NotReady";
            if (Status == NetworkStatus.IsReady)
                log.Debug("GoogleAdMob adapter - {0} {1} Description: {2} Latency: {3}", name, state, adapter.Description, adapter.Latency);
            else
                log.Info("Log Time: {4} GoogleAdMob adapter - {0} {1} Description: {2} Latency: {3}",
                    name, state, adapter.Description, adapter.Latency, Clock.UtcNow.ToString(CultureInfo.InvariantCulture));
        }

        OnInitialized?.Invoke(null, EventArgs.Empty);
    }
}
