using System.Text.RegularExpressions;

namespace Pexil.CrossPromo;

/// <summary>
/// Turns the names of packs into objects. Each pack is loaded once and kept for the run; everybody who asks gets a copy of what is in it,
/// once the call has returned. Only a failure may be told within the call.
/// </summary>
public sealed partial class CrossBundleManager : Component
{
    /// <summary>Where a pack comes from that was not downloaded.</summary>
    public const string CacheStorageName = "cache";

    private enum BundleState { InitialDownload = 0, RepeatedDownload = 1, Processing = 2, Unavailable = 3, Available = 4 }

    private sealed class BundleData(string name)
    {
        public TemplateRequestCallbacks Callbacks { get; } = new(name);
        public BundleState State { get; set; }
        public Pack? Bundle { get; set; }
        public string Storage { get; set; } = "";

        /// <summary>The name under which the pack was found, perhaps with the file's ending.</summary>
        public string ActualName { get; set; } = "";
    }

    private static readonly ILog Logger = LogFactory.CreateFor<CrossBundleManager>();

    private readonly Dictionary<string, BundleData> bundles = [];

    [GeneratedRegex($"google-{StringUtils.TemplateBundlePrefix}.*-({StringUtils.Icon}|{StringUtils.Banner})-.*")]
    private static partial Regex PromoPack { get; }

    /// <summary>For tests of what a first launch is like.</summary>
    public static void DeleteCachedBundles()
    {
        try
        {
            Logger.Info("Deleting cp bundles at {0} :", PackCache.Root);
            foreach (var name in PackCache.Names.Where(name => PromoPack.IsMatch(name)))
            {
                PackCache.Remove(name);
                Logger.Info("Deleted bundle named {0}", name);
            }

            Logger.Info("Finished deleting cp bundles.");
        }
        catch (Exception e)
        {
            Logger.Error("Failed to delete cp bundles: {0}.", e.Message);
        }
    }

    /// <summary>A failure that is not final is told at once; whoever asked still gets the copy when a later attempt succeeds.</summary>
    public void GetTemplateAsync(string bundleName, Action<PromoTemplateLoadEventArgs>? successHandler, Action<PromoTemplateLoadEventArgs>? failureHandler)
    {
        if (!bundles.TryGetValue(bundleName, out var data))
        {
            bundles[bundleName] = data = new(bundleName);
            data.Callbacks.AddCallbacks(successHandler, failureHandler);
            RunBundleLoader(bundleName);
            return;
        }

        switch (data.State)
        {
            case BundleState.RepeatedDownload:
                failureHandler?.Invoke(new(bundleName, completed: false, null));
                data.Callbacks.AddCallbacks(successHandler, null);
                break;
            case BundleState.Unavailable:
                failureHandler?.Invoke(new(bundleName, completed: true, null));
                break;
            default:
                data.Callbacks.AddCallbacks(successHandler, failureHandler);
                if (data.State == BundleState.Available) GetTemplateFromBundleAsync(bundleName, data, data.Bundle).Forget();
                break;
        }
    }

    private void RunBundleLoader(string name)
    {
        var loader = new SceneObject(StringUtils.GetBundleLoaderObjectName(name)).Add<CrossBundleLoader>();
        loader.FirstLoadFailed += OnFirstLoadFailed;
        loader.LoadCompleted += OnLoadCompleted;
        loader.LoadAsync(name);
    }

    private void OnFirstLoadFailed(object? sender, PromoBundleLoadEventArgs result)
    {
        var data = bundles[result.BundleName];
        data.State = BundleState.RepeatedDownload;
        data.Callbacks.PerformFailureCallbacks(willBeReloaded: true);
    }

    private void OnLoadCompleted(object? sender, PromoBundleLoadEventArgs result)
    {
        var data = bundles[result.BundleName];
        (data.ActualName, data.Storage) = (result.ActualBundleName, result.Storage.Or(CacheStorageName));
        if (result.Bundle is { } pack)
        {
            GetTemplateFromBundleAsync(result.BundleName, data, pack, result).Forget();
            return;
        }

        data.State = BundleState.Unavailable;
        data.Callbacks.PerformFailureCallbacks(willBeReloaded: false);
    }

    /// <summary>If <paramref name="download"/> is given, the pack has only just come, and analytics are told whether it can be used.</summary>
    private async Task GetTemplateFromBundleAsync(string name, BundleData data, Pack? pack, PromoBundleLoadEventArgs? download = null)
    {
        data.State = BundleState.Processing;
        await Wait.NextFrame(WhileAlive);
        var tag = StringUtils.GetAppTag(data.ActualName);
        if (!pack.IsLive())
        {
            Logger.Error("Lost bundle {0} somewhere. Does not suppose to happen.", name);
        }
        else if (TryGet(() => pack.Find<SceneObject>(tag)) is not { } template)
        {
            if (download is null) Logger.Error("Bundle {0} somehow lost its content even though it was fine previously. Does not suppose to happen.", name);
            else Logger.Error("Bundle {0} is supposed to contain asset named {1} so we can process it, but it does not contain it. Bundle is unusable and won't be reloaded.", name, tag);
        }
        else if (TryGet(() => template.Copy(Transform)) is not { } copy)
        {
            if (download is null) Logger.Error("Can not instantiate bundle's {0} content even though it was fine previously. Does not suppose to happen.", name);
            else Logger.Error("Can not instantiate bundle's {0} content. Bundle is unusable and won't be reloaded.", name);
        }
        else
        {
            if (download is not null && data.Storage != CacheStorageName)
                CPBundleLoadingAnalytics.SendSuccessfulLoadAnalytics(name, download.Attempt, data.Storage, download.DownloadSpeed);
            InvokeCallbacks(data, template, copy);
            (data.Bundle, data.State) = (pack, BundleState.Available);
            return;
        }

        if (download is not null) CPBundleLoadingAnalytics.SendFailedProcessingAnalytics(name, download.Attempt, data.Storage);
        BundleProcessingFailed(data, pack);
    }

    /// <summary>A callback may ask for the same pack again: it is served in the same loop.</summary>
    private void InvokeCallbacks(BundleData data, SceneObject template, SceneObject firstCopy)
    {
        SceneObject? copy = firstCopy;
        for (; data.Callbacks.HasSuccessCallbacks; copy = null)
        {
            copy ??= template.Copy(Transform);
            PrepareTemplateForUse(data, copy);
            Report.Guard(() => data.Callbacks.PerformNextSuccessCallback(copy), this);
        }

        copy?.Destroy();
    }

    private void PrepareTemplateForUse(BundleData data, SceneObject copy)
    {
        CrossUtils.SetParent(copy.Transform, Transform, resetToParent: true);
        CrossUtils.SafeAddComponent<ReApplyShadersBehaviour>(copy);
        AddStorageMarker(data.Storage, copy);
    }

    private static void BundleProcessingFailed(BundleData data, Pack? pack)
    {
        pack?.Destroy();
        (data.Bundle, data.State) = (null, BundleState.Unavailable);
        // The cache would bring the unusable pack back at each launch.
        Task.Run(() => PackCache.Remove(data.ActualName.Replace(CrossConstants.BundleFileSuffix, ""))).Forget();
        data.Callbacks.PerformFailureCallbacks(willBeReloaded: false);
    }

    // A pack comes from outside: whatever is wrong with it, the game goes on.
    private static T? TryGet<T>(Func<T?> get) where T : class
    {
        try
        {
            return get();
        }
        catch (Exception e)
        {
            Logger.Error("A pack cannot be used: {0}", e.Message);
            return null;
        }
    }
}
