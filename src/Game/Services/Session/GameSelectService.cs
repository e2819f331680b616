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

/// <summary>Tells the graphs of a round which character is played: its letter and its place among the letter's characters, both from 1.</summary>
public sealed class CharacterSetterForGameplay
{
    public void Set(CharacterType character)
    {
        var letterIndex = Alphabets.CharactersContainer.GetCharacterData(character)!.LetterIndex;
        var number = Alphabets.alphabetsData.GetCharactersBy(letterIndex).FindIndex(c => c.CharacterType == character) + 1;
        FSMGlobalVariablesService.SetIntVariable(FSMGlobalVariable.CharacterNumber, number);
        FSMGlobalVariablesService.SetIntVariable(FSMGlobalVariable.CurrentLetterNumber, letterIndex);
    }
}

public enum FSMGlobalVariable { CharacterNumber = 0, CurrentLetterNumber = 1 }

/// <summary>The variables that the game shares with its graphs.</summary>
public static class FSMGlobalVariablesService
{
    private static readonly Dictionary<FSMGlobalVariable, string> VariableRealNames = new()
    {
        [FSMGlobalVariable.CharacterNumber] = "Pers_Num",
        [FSMGlobalVariable.CurrentLetterNumber] = "NumPlayed",
    };

    public static void SetIntVariable(FSMGlobalVariable variable, int value) => Globals.Set(VariableRealNames[variable], value);
    public static int GetIntValue(FSMGlobalVariable variable) => Globals.Get<int>(VariableRealNames[variable]);
    public static void SetStringVariable(FSMGlobalVariable variable, string value) => Globals.Set(VariableRealNames[variable], value);
}
