namespace Pexil.Game;

public enum MiniGameEndType { ExitToLobby = 0, Close = 1, NextCharacter = 2, None = 4, ExitToMetaLobby = 5 }

public sealed class MiniGameLifecycleEventArgs(int secondsInGame, string characterName, string? letter, MiniGameEndType endType) : EventArgs
{
    public int SecondsInGame => secondsInGame;
    public string CharacterName => characterName;

    /// <summary>The letter as it is displayed.</summary>
    public string? Letter => letter;

    public MiniGameEndType EndType => endType;
}

/// <summary>
/// Marks the start, the finish and the close of a game, with the time played. Each call tells its listeners again;
/// <see cref="MiniGameFinisher"/> is what acts only once.
/// </summary>
public sealed class MiniGameLifecycle(SessionInfoService sessionInfoService)
{
    private float secondsInGame;
    private double startGameSecond;

    public event EventHandler<MiniGameLifecycleEventArgs>? OnStarted, OnFinishing, OnFinished, OnClosing, OnClosed;
    public event Action? OnCharacterAssembled, OnWordRead;

    public MiniGameEndType CurrentEndType => MiniGameEndType.ExitToLobby;

    public void StartGame()
    {
        startGameSecond = Clock.Time;
        OnStarted?.Invoke(this, MakeArgs(MiniGameEndType.None));
    }

    public void FinishGame()
    {
        OnFinishing?.Invoke(this, MakeArgs(MiniGameEndType.ExitToLobby));
        OnFinished?.Invoke(this, MakeArgs(MiniGameEndType.ExitToLobby));
    }

    public void CloseGame()
    {
        OnClosing?.Invoke(this, MakeArgs(MiniGameEndType.Close));
        OnClosed?.Invoke(this, MakeArgs(MiniGameEndType.Close));
    }

    public void CallCharacterAssembled()
    {
        sessionInfoService.IsLastCharacterWhole = true;
        OnCharacterAssembled?.Invoke();
    }

    public void CallWordRead() => OnWordRead?.Invoke();

    private MiniGameLifecycleEventArgs MakeArgs(MiniGameEndType endType)
    {
        sessionInfoService.SecondsInMiniGame = secondsInGame = (float)(Clock.Time - startGameSecond);
        return new((int)secondsInGame, sessionInfoService.LastSelectedCharacter.ToString(), sessionInfoService.LastSelectedLetter, endType);
    }
}
