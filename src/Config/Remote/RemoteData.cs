namespace Pexil.Config;

/// <summary>Remote values that are whole documents: read once, answered with the caller's default when missing or unreadable.</summary>
public static class RemoteData
{
    private static readonly AnalyticsKey MeetingKey = new ZkvAnalyticsKey("pu", "Meeting");
    private static readonly AnalyticsKey TypeCountriesKey = new ZkvAnalyticsKey("ia", "TypeCountries");
    private static readonly AnalyticsKey TrayKey = new ZkvAnalyticsKey("pu", "Tray");
    private static readonly AnalyticsKey CrossPromoPositionKey = new ZkvAnalyticsKey("cp", "Position");

    static RemoteData() => Statics.OnReset(() => Initialize(null, null, null, null, read: false));

    public static Meeting? GetMeeting { get; private set; }
    public static TypeCountries? GetTypeCountries { get; private set; }
    public static Tray? GetTray { get; private set; }
    public static CrossPromo? GetCrossPromo { get; private set; }

    public static void Initialize(Meeting? defaultMeeting, TypeCountries? defaultTypeCountries, Tray? defaultTray, CrossPromo? defaultCrossPromo) =>
        Initialize(defaultMeeting, defaultTypeCountries, defaultTray, defaultCrossPromo, read: true);

    private static void Initialize(Meeting? meeting, TypeCountries? typeCountries, Tray? tray, CrossPromo? crossPromo, bool read)
    {
        GetMeeting = (read ? Read<Meeting>(MeetingKey) : null) ?? meeting;
        GetTypeCountries = (read ? Read<TypeCountries>(TypeCountriesKey) : null) ?? typeCountries;
        GetTray = (read ? Read<Tray>(TrayKey) : null) ?? tray;
        GetCrossPromo = (read ? Read<CrossPromo>(CrossPromoPositionKey) : null) ?? crossPromo;
    }

    private static T? Read<T>(AnalyticsKey key) where T : class
    {
        var text = RemoteConfig.GetString(key);
        if (text == "") return null;
        try
        {
            return Json.ReadRemote<T>(text);
        }
        catch (Exception e)
        {
            Report.Exception(e, key);
            return null;
        }
    }
}
