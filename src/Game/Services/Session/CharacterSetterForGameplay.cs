namespace Pexil.Game;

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
