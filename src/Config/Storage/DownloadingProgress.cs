namespace Pexil.Config;

/// <summary>Follows the download of one pack over several attempts. It ends once, with a pack or without.</summary>
public sealed class DownloadingProgress
{
    private const int NotFound = 404;

    private static readonly ILog Log = LogFactory.CreateFor<DownloadingProgress>();

    private readonly BundleVersion bundleVersion;
    private readonly Func<PackRequest?>? requestCreator;
    private PackRequest? restRequest;
    private int noConnection;
    private bool isStopped;

    /// <summary>A download that has its pack already.</summary>
    public DownloadingProgress(BundleVersion bundleVersion, Pack? pack)
    {
        this.bundleVersion = bundleVersion;
        (isDone, result, responseCode) = (true, pack, pack is null ? 0 : 200);
        StartTimeUTC = EndTimeUTC = Clock.UtcNow;
    }

    /// <summary>
    /// Starts at once. Without a <paramref name="requestCreator"/> there is only one attempt, since each needs a request of its own.
    /// </summary>
    public DownloadingProgress(PackRequest request, BundleVersion bundleVersion, Func<PackRequest?>? requestCreator, int attempts, float attemptsDelay)
    {
        this.bundleVersion = bundleVersion;
        this.requestCreator = requestCreator;
        restRequest = request;
        Attempts = requestCreator is null ? 1 : Math.Max(attempts, 1);
        AttemptsDelay = Math.Max(attemptsDelay, 0);
        StartTimeUTC = Clock.UtcNow;
        isLoadedFromCache = request.IsKept;
        ReTry();
    }

    public event Action<DownloadingProgress>? OnComplited;

    /// <summary>An attempt has failed, and another will follow.</summary>
    public event Action<DownloadingProgress>? OnRetry;

    public bool isDone { get; private set; }

    /// <summary>Of the last answer; 0 for none.</summary>
    public int responseCode { get; private set; }

    public Pack? result { get; private set; }
    public int Attempts { get; private set; }
    public int AttemptsPast { get; private set; }

    /// <summary>Seconds of game time.</summary>
    public float AttemptsDelay { get; private set; }

    public DateTime StartTimeUTC { get; }
    public DateTime EndTimeUTC { get; private set; }
    public bool isLoadedFromCache { get; }

    public string name => bundleVersion.Name;
    public string bundleSubpath => bundleVersion.Subpath;
    public BundleInfo bundleInfo => new(name, bundleSubpath);

    /// <summary>Of the present attempt, from 0 to 1.</summary>
    public float progress => restRequest?.Progress ?? 1;

    /// <summary>In percent: how many of the answers did not fail for want of a network.</summary>
    public int ConnectionQuality => noConnection == 0 ? 100 : (int)Math.Clamp(100 - 100f * noConnection / AttemptsPast, 0, 100);

    public TimeSpan TimePast => (isDone ? EndTimeUTC : Clock.UtcNow) - StartTimeUTC;
    public float TimePastInSeconds => (float)TimePast.TotalSeconds;

    /// <summary>Ends the download without any further event.</summary>
    public void StopAndDispose()
    {
        isStopped = true;
        EndTimeUTC = Clock.UtcNow;
        restRequest?.Dispose();
    }

    public void ReTry()
    {
        if (!isStopped && restRequest is not null) Attempt(restRequest).Forget();
    }

    private async Task Attempt(PackRequest request)
    {
        using var ended = request;
        var response = await request.GetAssetPack();
        if (isStopped) return;
        AttemptsPast++;
        responseCode = response.StatusCode;
        if (response.Data is null && response.StatusCode == NotFound) (Attempts, AttemptsDelay) = (0, 0);
        else if (response.Data is null && IsTriedAgain()) return;

        isDone = true;
        result = response.Data;
        EndTimeUTC = Clock.UtcNow;
        OnComplited.Raise(this, Log);
    }

    private bool IsTriedAgain()
    {
        if (!Device.IsOnline) noConnection++;
        if (AttemptsPast >= Attempts || requestCreator?.Invoke() is not { } next) return false;
        OnRetry.Raise(this, Log);
        restRequest = next;
        MainThread.Post(() => RoutineHelper.StartRoutine(RoutineHelper.WaitThenCallback(AttemptsDelay, ReTry)));
        return true;
    }
}
