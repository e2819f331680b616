namespace Pexil.Game;

/// <summary>The one way into a round: remembers the character, tells the graphs, and changes the state.</summary>
public sealed class GameSelectService(
    AppStateMachine appStateMachine, SessionInfoService sessionInfoService, CharacterSetterForGameplay characterSetter, IAlphabetsData alphabetsData)
{
    /// <summary>Only characters of the present alphabet can be played.</summary>
    public void SelectCharacter(CharacterType character, AppState miniGameType)
    {
        var letter = alphabetsData.GetAlphabet().Value.First(l => l.AllowedCharacters.Contains(character)).UpperLetter.Name;
        sessionInfoService.LastSelectedCharacter = character;
        sessionInfoService.LastSelectedLetter = letter;
        characterSetter.Set(character);
        appStateMachine.ChangeState(miniGameType);
    }
}
