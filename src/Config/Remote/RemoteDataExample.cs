namespace Pexil.Config;

/// <summary>How a scene comes to the remote documents: it says what holds without them, and then each can be asked for.</summary>
public sealed class RemoteDataExample : Component
{
    protected override void FirstFrame()
    {
        RemoteData.Initialize(
            RemoteDataDefaultValues.MeetingDefault(), RemoteDataDefaultValues.TypeCountriesDefault(), RemoteDataDefaultValues.TrayDefault(), null);
        _ = (RemoteData.GetMeeting, RemoteData.GetTypeCountries, RemoteData.GetTray, RemoteData.GetCrossPromo);
    }
}
