namespace Pexil.Alphabet;

/// <summary>Letters of the current interface language, by their place from 1 or by the key of their object.</summary>
public interface IAlphabetsData
{
    AlphabetsCollection AllAlphabets { get; }
    int Length { get; }
    Alphabet GetAlphabet();

    /// <summary>The letters as displayed, in order.</summary>
    List<string> GetAlphabetLetters();

    /// <summary>Ignores case; −1 for none.</summary>
    int GetIndexBy(string letter);

    Letter? LetterDataBy(int index);

    /// <summary>By the exact name of the upper or the lower letter's object.</summary>
    Letter? LetterDataBy(string name);

    List<Character> GetCharactersBy(int letterIndex);

    /// <summary>By the exact upper-case key.</summary>
    List<Character> GetCharactersBy(string letter);

    List<Character> GetAllowedCharacters(IEnumerable<CharacterType>? restrictedCharacters);

    /// <summary>"A_34" for each character, letter by letter.</summary>
    List<string> GetAllGameCharacters();

    int GetLetterIndexFromAllCharacterList(int characterIndex);
    bool IsSmallLetterOf(string letter, string collisionObjectName);

    /// <summary><see cref="OrunAppUILang.none"/> stands for the current language.</summary>
    int GetCharactersCount(OrunAppUILang language);
}
