using System.Globalization;

namespace Pexil.CrossPromo;

/// <summary>How one download went.</summary>
public sealed class PromoBundleLoadEventArgs : EventArgs
{
    public PromoBundleLoadEventArgs(string bundleName, string storage, int attempt, string downloadSpeed, Pack bundle, string actualBundleName) =>
        (BundleName, Storage, Attempt, DownloadSpeed, Bundle, ActualBundleName) = (bundleName, storage, attempt, downloadSpeed, bundle, actualBundleName);

    public PromoBundleLoadEventArgs(string bundleName, string storage, int attempt, string error, string actualBundleName) =>
        (BundleName, Storage, Attempt, Error, ActualBundleName) = (bundleName, storage, attempt, error, actualBundleName);

    public string BundleName { get; }

    /// <summary>The name under which the pack was found: another one, with the file's ending, if the app has been renamed.</summary>
    public string ActualBundleName { get; }

    /// <summary>Where it came from; empty for the cache.</summary>
    public string Storage { get; }

    public int Attempt { get; }
    public string DownloadSpeed { get; } = "";
    public Pack? Bundle { get; }
    public string Error { get; } = "";
}

/// <summary>
/// Brings one pack, from the cache or from the server. It repeats the request until it gets the pack, a file that is no pack, or the
/// answer that there is none. Then it destroys its object.
/// </summary>
public sealed class CrossBundleLoader : Component
{
    private enum LoadState { Idle = 0, Downloading = 1, WaitingToRepeatRequest = 2, Completed = 3 }

    private static readonly (double Most, string Label)[] SpeedRanges =
    [
        (128, "<=128 KB/sec"), (256, "(128, 256] KB/sec"), (512, "(256, 512] KB/sec"), (1024, "(512, 1024] KB/sec"), (2048, "(1, 2] MB/sec"),
        (10240, "(2, 10] MB/sec"), (51200, "(10, 50] MB/sec"), (102400, "(50, 100] MB/sec"), (double.PositiveInfinity, ">100 MB/sec"),
    ];

    private static readonly ILog Logger = LogFactory.CreateFor<CrossBundleLoader>(LogConstants.LoadingBundlesLog);

    private string currentBundleName = "", actualBundleName = "", analyticsBundleName = "", url = "";
    private bool loadBundleFromCache, sendExtendedAnalytics;
    private int attempt;

    // By the system's clock: the game's own stands still in the background, and makes up for it in the first frame afterwards.
    private DateTime startTime;
    private TimeSpan savedTime;
    private LoadState state;

    /// <summary>The first attempt failed, and others will follow.</summary>
    public event EventHandler<PromoBundleLoadEventArgs>? FirstLoadFailed;

    /// <summary>Once, at the end.</summary>
    public event EventHandler<PromoBundleLoadEventArgs>? LoadCompleted;

    /// <summary>Seconds.</summary>
    public static int RepeatFailedRequestDelay => CPRemoteSettings.GetBundleRequestDelayValue();

    private bool SendRepeatedStageAnalytics => !loadBundleFromCache && (sendExtendedAnalytics || attempt == 1);

    /// <summary>The name comes without the file's ending.</summary>
    public void LoadAsync(string? bundleName)
    {
        if (state != LoadState.Idle)
        {
            Logger.Error("{0} - loader is already running, new download request is useless!", bundleName);
            return;
        }

        currentBundleName = actualBundleName = bundleName ?? "";
        if (currentBundleName == "")
        {
            Logger.Error("received empty bundle name, download will be cancelled!");
            CompleteLoading(Failure("", "wrong bundle name"));
            return;
        }

        Owner.SurviveScenes();
        FindPack();
        LogDownloadInformation();
        PerformDownload();
    }

    /// <summary>In KB a second.</summary>
    public static string GetSpeedRange(double speed) => SpeedRanges.First(range => speed <= range.Most).Label;

    // Time in the background counts for nothing.
    protected override void Paused(bool paused)
    {
        if (state != LoadState.Downloading) return;
        if (paused) savedTime += Clock.UtcNow - startTime;
        startTime = Clock.UtcNow;
    }

    /// <summary>What the cache has under another of the app's names needs no download.</summary>
    private void FindPack()
    {
        var tag = StringUtils.GetAppTag(currentBundleName);
        url = FormUrl(tag, currentBundleName);
        loadBundleFromCache = IsKept(currentBundleName);
        if (loadBundleFromCache || AppsIdentifiersContoller.instance?.TryGetAppInfoByTag(tag, out var app) != true) return;

        var pattern = StringUtils.GetBundleNameWithoutAppTag(currentBundleName);
        foreach (var alias in app!.Aliases.Where(StringUtils.IsPlainName))
        {
            var name = pattern.Replace("#", alias);
            if (!IsKept(name)) continue;
            (actualBundleName, url, loadBundleFromCache) = (name + CrossConstants.BundleFileSuffix, FormUrl(alias, name), true);
            return;
        }
    }

    private static bool IsKept(string name) => PackCache.Holds(name, FileLoader.PackHash.ToText());

    private static string FormUrl(string tag, string name) =>
        $"{Client.AppCommunicationContainer}/{AppConfig.BuildModeContainer}/{tag}/{name}{CrossConstants.BundleFileSuffix}";

    private void LogDownloadInformation()
    {
        var fileName = currentBundleName + CrossConstants.BundleFileSuffix;
        if (loadBundleFromCache)
        {
            Logger.Info("{0} - starting download from cache.", fileName);
            return;
        }

        Logger.Info("{0} - starting download from server.", fileName);
        CPBundleLoadingAnalytics.IncreaseBundlesToLoadCounter();
        analyticsBundleName = StringUtils.GetAnalyticsBundleName(fileName);
        sendExtendedAnalytics = CPRemoteSettings.GetExtendedBundleAnalyticsValue();
    }

    private void PerformDownload()
    {
        if (state == LoadState.Downloading) return;
        (state, savedTime, startTime) = (LoadState.Downloading, TimeSpan.Zero, Clock.UtcNow);
        attempt++;
        Logger.Info(GetLogStageMessage(loadBundleFromCache ? "requesting download." : $"requesting download. Folder hierarchy = {url}."));
        if (SendRepeatedStageAnalytics) CPBundleLoadingAnalytics.SendStageAnalytics(analyticsBundleName, "request", attempt, CrossStorageUtils.GetCurrentStorageType());
        FileLoader.GetAssetPack(LoadSet.CROSS_PROMO, BundleDownloadCompleted, url, FileLoader.PackHash);
    }

    private void BundleDownloadCompleted(IRestResponse<Pack> response)
    {
        if (IsDestroyed) return;
        var storage = CrossStorageUtils.GetStorageTypeFromUrl(response.Url);
        var elapsed = (Clock.UtcNow - startTime + savedTime).TotalSeconds;
        if (response.IsError)
        {
            var reason = CrossStorageUtils.ParseErrorFromServerResponse(response.StatusCode, response.ErrorMessage);
            Logger.Error(GetLogStageMessage($"received server response with error. Response error status = {reason}. Url = {response.Url}"));
            // What came whole and cannot be used would be the same the next time.
            BundleDownloadFailed(storage, reason, repeat: response.StatusCode is not (200 or 404));
        }
        else if (response.Data is not { } pack)
        {
            Logger.Error(GetLogStageMessage($"failed to process responce content (empty data). Url = {response.Url}"));
            BundleDownloadFailed(storage, "emptyContent", repeat: true);
        }
        else if (loadBundleFromCache)
        {
            Logger.Info(GetLogStageMessage($"cache download finished successfully! Download time = {Round(elapsed)} sec."));
            CompleteLoading(Success(pack, "", ""));
        }
        else CompleteLoading(Success(pack, storage, GetDownloadSpeedRange(response, elapsed)));
    }

    private void BundleDownloadFailed(string storage, string reason, bool repeat)
    {
        if (SendRepeatedStageAnalytics) CPBundleLoadingAnalytics.SendFailedLoadAnalytics(analyticsBundleName, attempt, storage, reason);
        if (!repeat)
        {
            CompleteLoading(Failure(storage, reason));
            return;
        }

        if (attempt == 1) FirstLoadFailed?.Invoke(this, Failure(storage, reason));
        state = LoadState.WaitingToRepeatRequest;
        WaitAndRepeatRequest().Forget();
    }

    private async Task WaitAndRepeatRequest()
    {
        Logger.Info(GetLogStageMessage($"waiting {RepeatFailedRequestDelay} seconds to repeat request."));
        await Wait.Seconds(RepeatFailedRequestDelay, WhileActive);
        PerformDownload();
    }

    private string GetDownloadSpeedRange(IRestResponse<Pack> response, double elapsed)
    {
        var label = "";
        if (elapsed <= 0)
        {
            Logger.Warning(GetLogStageMessage(
                $"download finished successfully, but download timer failed to follow bundle loading process, so no download speed data available. Url = {response.Url}"));
            label = "zeroTime";
        }

        if (response.Size == 0)
        {
            Logger.Warning(GetLogStageMessage($"download finished successfully, but bundle size is 0, so no download speed data available. Url = {response.Url}"));
            return label == "" ? "zeroSize" : label + "AndSize";
        }

        if (label != "") return label;
        var size = response.Size / 1024.0;
        var speed = size / elapsed;
        Logger.Info(GetLogStageMessage($"server download finished successfully! Bundle size = {Round(size)} KB; download time = {Round(elapsed)} sec; "
            + $"download speed = {Round(speed)} KB/sec. Url = {response.Url}"));
        return GetSpeedRange(speed);
    }

    private PromoBundleLoadEventArgs Success(Pack pack, string storage, string speed) => new(currentBundleName, storage, attempt, speed, pack, actualBundleName);
    private PromoBundleLoadEventArgs Failure(string storage, string error) => new(currentBundleName, storage, attempt, error, actualBundleName);

    private void CompleteLoading(PromoBundleLoadEventArgs result)
    {
        state = LoadState.Completed;
        Logger.Info(result.Bundle is null ? "{0} - loading finished with failure." : "{0} - loading finished successfully.", currentBundleName);
        try
        {
            LoadCompleted?.Invoke(this, result);
        }
        finally
        {
            Owner.Destroy();
        }
    }

    private string GetLogStageMessage(string message) => $"{currentBundleName} (attempt #{attempt}) - {message}";

    private static string Round(double number) => Math.Round(number, 2, MidpointRounding.AwayFromZero).ToString(CultureInfo.InvariantCulture);
}
