namespace Pexil.ParentMenus;

/// <summary>The cloud platform's collection: on only while the parent has agreed and no remote switch forbids it.</summary>
public sealed class CloudAnalyticsCollection : IAnalyticsDataCollection
{
    private const string PersonalizationProperty = "allow_personalized_ads", AdvertisingIdProperty = "device_adid";

    private static readonly ILog Log = LogFactory.CreateFor<CloudAnalyticsCollection>();
    private static readonly AnalyticsKey PersonalizationSwitch = new ZkvAnalyticsKey("pu", "personalizedSignals");

    private readonly AnalyticsIdWithRequest advertisingId;
    private bool? hasAgreed;

    public CloudAnalyticsCollection([Inject(Id = AdidAnalyticsId.BindingId)] AnalyticsIdWithRequest advertisingId)
    {
        this.advertisingId = advertisingId;
        // The choice is applied at the very start, when no remote switch is known yet.
        RemoteConfig.ClientInitialized += _ => Apply();
    }

    public void SetCollectionEnabled(bool enabled)
    {
        hasAgreed = enabled;
        Apply();
    }

    private void Apply()
    {
        if (hasAgreed is not { } agreed) return;
        var collects = agreed && IsOn(CloudAnalyticsClient.CollectionSwitch, true);
        CloudPlatform.Current.Analytics.SetCollectionEnabled(collects);
        CloudPlatform.Current.SetUserProperty(PersonalizationProperty, agreed || IsOn(PersonalizationSwitch, false) ? "yes" : "no");
        // An identifier that comes after a refusal goes nowhere.
        advertisingId.OnInitialized -= PassAdvertisingId;
        if (!collects) return;
        if (advertisingId.Initialized) PassAdvertisingId(advertisingId.AnalyticsId);
        else
        {
            advertisingId.OnInitialized += PassAdvertisingId;
            advertisingId.Request();
        }
    }

    private static bool IsOn(AnalyticsKey key, bool defaultValue) => RemoteConfig.IsInitialized ? RemoteConfig.GetBool(key, defaultValue) : defaultValue;

    private static void PassAdvertisingId(string? id)
    {
        if (string.IsNullOrEmpty(id)) return;
        Log.Debug("{0} set to: {1}", AdvertisingIdProperty, id);
        CloudPlatform.Current.SetUserProperty(AdvertisingIdProperty, id);
    }
}
