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
        GetMeeting = Read<Meeting>(MeetingKey) ?? defaultMeeting;
        GetTypeCountries = Read<TypeCountries>(TypeCountriesKey) ?? defaultTypeCountries;
        GetTray = Read<Tray>(TrayKey) ?? defaultTray;
        GetCrossPromo = Read<CrossPromo>(CrossPromoPositionKey) ?? defaultCrossPromo;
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
