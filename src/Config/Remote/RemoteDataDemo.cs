namespace Pexil.Config;

/// <summary>Shows the remote documents as texts and reads them back, for writing new ones.</summary>
public sealed class RemoteDataDemo : Component
{
    public Meeting? meeting;
    public Tray? tray;
    public TypeCountries? typeCountries;
    public CrossPromo? crossPromo;

    public string Meeting = "", Tray = "", TypeCountries = "", CrossPromo = "";

    public void SerializationMeeting() => Meeting = Write(RemoteDataDefaultValues.MeetingDefault());
    public void SerializationTray() => Tray = Write(RemoteDataDefaultValues.TrayDefault());
    public void SerializationTypeCountries() => TypeCountries = Write(RemoteDataDefaultValues.TypeCountriesDefault());
    public void SerializationCrossPromo() => CrossPromo = Write(RemoteDataDefaultValues.CrossPromoDefault());

    public void DeserializationMeeting() => meeting = Json.ReadRemote<Meeting>(Meeting);
    public void DeserializationTray() => tray = Json.ReadRemote<Tray>(Tray);
    public void DeserializationTypeCountries() => typeCountries = Json.ReadRemote<TypeCountries>(TypeCountries);
    public void DeserializationCrossPromo() => crossPromo = Json.ReadRemote<CrossPromo>(CrossPromo);

    private static string Write(object document)
    {
        var text = Json.WriteRemote(document);
        Report.Plain(text);
        return text;
    }
}
