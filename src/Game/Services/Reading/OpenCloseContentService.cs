namespace Pexil.Game;

/// <summary>Which letters a child may play: all of the present alphabet.</summary>
public sealed class OpenCloseContentService(IAlphabetsData alphabetsData, ICharactersData charactersData)
{
    public List<string> OpenLetters => alphabetsData.GetAlphabetLetters();

    public bool CharacterIsOpen(CharacterType character) =>
        alphabetsData.LetterDataBy(charactersData.GetLetterIndex(character)) is { } letter && OpenLetters.Contains(letter.UpperLetter.Name);
}
