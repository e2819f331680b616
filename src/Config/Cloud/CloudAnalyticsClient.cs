using System.Globalization;

namespace Pexil.Config;

/// <summary>Sends events to the cloud platform, as far as the parent has allowed it.</summary>
public sealed class CloudAnalyticsClient(bool logging = true) : AnalyticsClient(logging)
{
    /// <summary>The parent's stored choice: 1 allows it; without a choice nothing is collected.</summary>
    public const string CollectionKey = "zkv_att_collectionEnabled";

    /// <summary>The remote switch that can forbid it all the same.</summary>
    public static readonly AnalyticsKey CollectionSwitch = new ZkvAnalyticsKey("pu", "collectionEnabled");

    protected override ILog Log { get; } = LogFactory.CreateFor<CloudAnalyticsClient>();

    internal static bool IsCollectionAllowed => LocalPrefs.GetInt(CollectionKey) == 1;

    public override string ToString() => nameof(CloudAnalyticsClient);

    public override void Initialize() => CloudServicesBootstrap.RegisterCallback(status =>
    {
        if (status != DependencyStatus.Available)
        {
            Log.Error("Could not resolve all dependencies of the cloud platform: {0}", status);
            return;
        }

        if (!IsInitialized) IsInitialized = true;
    });

    protected override void SendEvent(string eventName, IDictionary<string, object?>? parameters)
    {
        var service = CloudPlatform.Current.Analytics;
        // Asked each time, so that a refusal holds from the very next event.
        service.SetCollectionEnabled(IsCollectionAllowed && RemoteConfig.GetBool(CollectionSwitch, true));
        service.LogEvent(eventName, parameters.ToCloudParameters());
        base.SendEvent(eventName, parameters);
    }
}

public static class CloudParameterExtensions
{
    public static IReadOnlyList<(string Name, object Value)> ToCloudParameters(this IDictionary<string, object?>? dictionary) =>
        [.. dictionary?.Select(p => CreateCloudParameter(p.Key, p.Value)) ?? []];

    /// <summary>The service takes texts, whole numbers of 64 bits and doubles.</summary>
    public static (string Name, object Value) CreateCloudParameter(string? name, object? value) => (name.Or("value"), value switch
    {
        null => "null",
        string text => text,
        int or long => Convert.ToInt64(value, CultureInfo.InvariantCulture),
        float or double => Convert.ToDouble(value, CultureInfo.InvariantCulture),
        _ => Convert.ToString(value, CultureInfo.InvariantCulture) ?? "",
    });
}

public static class CloudAnalyticsBootstrap
{
    public static void Configure(bool logging = true) => AnalyticsServiceLocator.Register(new CloudAnalyticsClient(logging), null);
}
