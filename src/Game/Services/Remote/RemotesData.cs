namespace Pexil.Game;

/// <summary>The game's own remote values, each read anew. Their built-in defaults are the documents under assets/texts/remote.</summary>
public static class RemotesData
{
    private static GameplayConfigs? gameplay;
    private static MeetingsConfigs? meetings;
    private static AdvertisementConfig? advertisement;

    static RemotesData() => Statics.Begin(() => (gameplay, meetings, advertisement) = (null, null, null));

    public static GameplayConfigs GameplayConfigs => gameplay ??= new();
    public static MeetingsConfigs MeetingsConfigs => meetings ??= new();
    public static AdvertisementConfig AdvertisementConfig => advertisement ??= new();
}

public sealed class GameplayConfigs
{
    public RemoteEventStringData ChooseModeEnabled { get; } = RemoteEventStringData.Document("gp", "isChooseModeEnabled");
    public RemoteEventStringData LettersMainScene { get; } = RemoteEventStringData.Document("gp", "LettersMainScene");
}

public sealed class MeetingsConfigs
{
    public RemoteEventStringData MeetingFirst { get; } = RemoteEventStringData.Document("pu", "MeetingFirst");
}

public sealed class AdvertisementConfig
{
    public RemoteEventStringData InterstitialPlacements { get; } = RemoteEventStringData.Document("ad", "interstitialPlacements");
}
