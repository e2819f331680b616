namespace Pexil.Config;

/// <summary>Looks once for what the cloud platform needs, then tells all who wait for it.</summary>
public static class CloudServicesBootstrap
{
    private static readonly ILog Log = LogFactory.Create(typeof(CloudServicesBootstrap));
    private static readonly Lock InitializeMethodsLocker = new();
    private static readonly List<Action<DependencyStatus>> InitializeMethods = [];
    private static DependencyStatus dependencyStatus;
    private static bool initialized;

    static CloudServicesBootstrap() => Statics.Begin(() =>
    {
        InitializeMethods.Clear();
        initialized = false;
    });

    public static void Configure()
    {
        if (!initialized) Check().Forget();
    }

    /// <summary>Called once: at once if the platform is ready, else when the check has ended.</summary>
    public static void RegisterCallback(Action<DependencyStatus> callback)
    {
        lock (InitializeMethodsLocker)
        {
            if (!initialized)
            {
                InitializeMethods.Add(callback);
                return;
            }
        }

        callback(dependencyStatus);
    }

    private static async Task Check()
    {
        var status = await CloudPlatform.Current.CheckDependencies();
        if (CloudAnalyticsClient.IsCollectionAllowed) EventTools.Guard(TellUserId, Log);
        Action<DependencyStatus>[] callbacks;
        lock (InitializeMethodsLocker)
        {
            dependencyStatus = status;
            initialized = status == DependencyStatus.Available;
            callbacks = [.. InitializeMethods];
            InitializeMethods.Clear();
        }

        if (status != DependencyStatus.Available) Log.Error("Could not resolve all dependencies of the cloud platform: {0}", status);
        // Outside the lock: a callback may register another.
        foreach (var callback in callbacks) EventTools.Guard(() => callback(status), Log);
    }

    // Called only if the parent has allowed data collection: otherwise the cloud platform gets no id of this device.
    private static void TellUserId()
    {
        var id = new VemoAnalyticsId().AnalyticsId;
        CloudPlatform.Current.SetUserProperty("vemo_id", id);
        Report.Plain("VemoId : " + id);
    }
}

public static class CloudInjectExtensions
{
    /// <summary>The check runs after all services of the usual order.</summary>
    public static Bindings BindCloudServices(this Bindings container)
    {
        container.Single<CloudServicesInstaller>().As<IInitializable>().AtOnce().InOrder(100);
        return container;
    }

    private sealed class CloudServicesInstaller : IInitializable
    {
        public void Initialize() => CloudServicesBootstrap.Configure();
    }
}
