using System.Collections;

namespace Pexil.Ads;

/// <summary>
/// Starts all networks once some kind of ad is wanted and there is internet, again and again those that fail, and tells when ads may be asked for.
/// </summary>
public sealed class AdNetworkHealthCheckerService(IRoutineRunner routineRunner, ICommonAdSettings adSettings, IReadOnlyList<IAdNetwork> networks) : IDisposable
{
    /// <summary>In seconds, both while offline and after a failure.</summary>
    private const int RetryDelay = 10;

    private readonly ILog log = LogFactory.CreateFor<AdNetworkHealthCheckerService>(AdLog.Tag);

    // By name: two of one name are a mistake.
    private readonly Dictionary<string, IAdNetwork> adNetworks = networks.ToDictionary(n => n.Alias);
    private Routine? checkInstruction;

    /// <summary>All networks are ready, or for a second no further one has become so.</summary>
    public event EventHandler? InitializationComplete;

    public void Start()
    {
        routineRunner.StartRoutine(InitializeNetworks());
        checkInstruction = routineRunner.StartRoutine(CheckInitialization());
    }

    public void Dispose()
    {
        checkInstruction?.Stop();
        checkInstruction = null;
    }

    private IEnumerator InitializeNetworks()
    {
        while (!adSettings.BannerEnable && !adSettings.InterstitialEnable && !adSettings.RewardEnable) yield return Wait.RealSeconds(RetryDelay);
        yield return WaitForInternet();
        foreach (var network in adNetworks.Values) routineRunner.StartRoutine(InitializeNetwork(network));
    }

    private IEnumerator InitializeNetwork(IAdNetwork network)
    {
        while (true)
        {
            var task = network.Initialize(adSettings);
            yield return task;
            if (task.Status == InstructionStatus.Completed) yield break;
            log.Error("ad network {0} initialization error", network.Alias);
            yield return Wait.RealSeconds(RetryDelay);
            yield return WaitForInternet();
        }
    }

    private IEnumerator WaitForInternet()
    {
        while (!Device.IsOnline)
        {
            log.Warning("Something wrong with Internet connection... Waiting for {0}s to try again...", RetryDelay);
            yield return Wait.RealSeconds(RetryDelay);
        }
    }

    private IEnumerator CheckInitialization()
    {
        yield return Wait.RealSeconds(1);
        var (readyCount, mostReady) = (0, 0);
        while (readyCount != adNetworks.Count)
        {
            readyCount = adNetworks.Values.Count(n => n.Status == NetworkStatus.IsReady);
            if (readyCount == adNetworks.Count) log.Debug("All advertisement networks initialized");
            if (readyCount == adNetworks.Count || readyCount == mostReady) InitializationComplete?.Invoke(this, EventArgs.Empty);
            mostReady = Math.Max(mostReady, readyCount);
            yield return Wait.RealSeconds(1);
        }
    }
}
