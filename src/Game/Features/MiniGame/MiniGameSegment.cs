namespace Pexil.Game;

/// <summary>Sends analytics events about a game: that it began, and how it ended.</summary>
public sealed class MiniGameSegment : Segment
{
    private static readonly string MiniGameStart = EventKey("gp", "miniGameStart"), MiniGameFinish = EventKey("gp", "miniGameFinish");

    public void SendMiniGameStart(int letterNumber, string characterName, string language, int levelCount) =>
        Send(MiniGameStart, new("level", letterNumber), new("name", characterName), new("mapType", "Alphabet"), new("language", language), new("levelCount", levelCount));

    public void SendMiniGameFinish(int level, string language, string name, int playTime, string action) =>
        Send(MiniGameFinish, new("level", level), new("language", language), new("name", name), new("playTime", playTime), new("mapType", "Alphabet"), new("action", action));
}

/// <summary>Listens to the scene's game. A game that starts together with its scene has begun before this hears of it.</summary>
public sealed class MiniGameSubscriber(
    MiniGameSegment miniGameSegment, MiniGameLifecycle miniGameLifecycle, Config.AppState appState,
    IAlphabetsData alphabetsData, SessionInfoService sessionInfoService, MiniGameFinisher miniGameFinisher) : IInitializable
{
    public void Initialize() => Subscribe();

    public void Subscribe()
    {
        miniGameFinisher.OnMiniGameFinished += SendMiniFinish;
        miniGameLifecycle.OnStarted += SendMiniGameStart;
    }

    public int GetLetterNumber(string? letter) => alphabetsData.GetAlphabetLetters().IndexOf(letter ?? "") + 1;

    private void SendMiniGameStart(object? sender, MiniGameLifecycleEventArgs args) =>
        miniGameSegment.SendMiniGameStart(GetLetterNumber(args.Letter), args.CharacterName, appState.CurrentLangStr, alphabetsData.Length);

    private void SendMiniFinish(object? sender, MiniGameFinisherEventArgs args) => miniGameSegment.SendMiniGameFinish(
        GetLetterNumber(sessionInfoService.LastSelectedLetter), appState.CurrentLangStr, sessionInfoService.LastSelectedCharacter.ToString(),
        (int)sessionInfoService.SecondsInMiniGame, args.EndType is MiniGameEndType.ExitToLobby or MiniGameEndType.Close ? "exit" : "end");
}
