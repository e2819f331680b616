namespace Pexil.Game;

/// <summary>What is remembered of the child's last choice; the members are stored in this order.</summary>
public sealed class SessionInfo
{
    public int SessionNumber;
    public CharacterType LastSelectedCharacter;

    /// <summary>The letter as it is displayed.</summary>
    public string? LastSelectedLetter;
}

/// <summary>Counts the starts of the game and remembers the chosen character and letter.</summary>
public sealed class SessionInfoService
{
    private const string SessionDataSaveKey = "SessionData";

    private readonly SessionInfo savedSessionInfo;

    public SessionInfoService()
    {
        savedSessionInfo = PrefsSaveLoadService.LoadOr(SessionDataSaveKey, new SessionInfo());
        savedSessionInfo.SessionNumber++;
        Save();
    }

    public bool IsFirstSession => savedSessionInfo.SessionNumber == 1;

    /// <summary>The play time of the present round; not stored.</summary>
    public float SecondsInMiniGame { get; set; }

    /// <summary>The picture of the last selected character has been put together since; not stored.</summary>
    public bool IsLastCharacterWhole { get; set; }

    public CharacterType LastSelectedCharacter
    {
        get => savedSessionInfo.LastSelectedCharacter;
        set
        {
            IsLastCharacterWhole = false;
            savedSessionInfo.LastSelectedCharacter = value;
            Save();
        }
    }

    public string? LastSelectedLetter
    {
        get => savedSessionInfo.LastSelectedLetter;
        set
        {
            savedSessionInfo.LastSelectedLetter = value;
            Save();
        }
    }

    private void Save() => Prefs.Set(SessionDataSaveKey, Json.WriteSaved(savedSessionInfo));
}
