namespace Pexil.Config;

/// <summary>Remote values that are whole documents: read once, answered with the caller's default when missing or unreadable.</summary>
public static class RemoteData
{
    private static readonly AnalyticsKey MeetingKey = new ZkvAnalyticsKey("pu", "Meeting");
    private static readonly AnalyticsKey TypeCountriesKey = new ZkvAnalyticsKey("ia", "TypeCountries");
    private static readonly AnalyticsKey TrayKey = new ZkvAnalyticsKey("pu", "Tray");
    private static readonly AnalyticsKey CrossPromoPositionKey = new ZkvAnalyticsKey("cp", "Position");

    static RemoteData() => Statics.Begin(() => (GetMeeting, GetTypeCountries, GetTray, GetCrossPromo) = (null, null, null, null));

    public static Meeting? GetMeeting { get; private set; }
    public static TypeCountries? GetTypeCountries { get; private set; }
    public static Tray? GetTray { get; private set; }
    public static CrossPromo? GetCrossPromo { get; private set; }

    public static void Initialize(Meeting? defaultMeeting, TypeCountries? defaultTypeCountries, Tray? defaultTray, CrossPromo? defaultCrossPromo)
    {
        var remote = new RemoteSettingsProvider();
        GetMeeting = remote.GetValue<Meeting>(MeetingKey) ?? defaultMeeting;
        GetTypeCountries = remote.GetValue<TypeCountries>(TypeCountriesKey) ?? defaultTypeCountries;
        GetTray = remote.GetValue<Tray>(TrayKey) ?? defaultTray;
        GetCrossPromo = remote.GetValue<CrossPromo>(CrossPromoPositionKey) ?? defaultCrossPromo;
    }
}
