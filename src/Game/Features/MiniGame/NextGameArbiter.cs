namespace Pexil.Game;

/// <summary>Knows the order of all characters, which is that of the box map.</summary>
public sealed class NextGameArbiter(ILevelCharacters levelCharacters, SessionInfoService sessionInfoService)
{
    public CharacterType CurrentCharacter => sessionInfoService.LastSelectedCharacter;

    public bool NeedExitToLobby => GetAllCharacters() is [.., var last] && last == CurrentCharacter;

    public bool NeedPlayNextCharacter => !NeedExitToLobby;

    /// <summary>After the last one, and for one that is not in the list, the first.</summary>
    public CharacterType NextCharacter
    {
        get
        {
            var all = GetAllCharacters();
            return all[(all.IndexOf(CurrentCharacter) + 1) % all.Count];
        }
    }

    public List<CharacterType> GetAllCharacters() => [.. levelCharacters.GetLevels().SelectMany(level => level.Characters)];
}
