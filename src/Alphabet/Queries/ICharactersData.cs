namespace Pexil.Alphabet;

/// <summary>The characters that the current interface language uses. A miss gives null, empty or −1.</summary>
public interface ICharactersData
{
    List<Character> AllCharacters { get; }
    Character? GetCharacterData(CharacterType type);
    Character? GetFirstCharacterDataInLetter(int letterIndex);

    /// <summary>By the name of its own drawing, or of the one that the language shows, ignoring case.</summary>
    Character? GetCharacterData(string templateName);

    Character? GetCharacterDataByGlobalIndex(int globalIndex);
    string GetTemplateName(int globalIndex);
    string GetTemplateName(CharacterType type);
    string GetTranslatedName(int characterIndex);
    string GetTranslatedName(CharacterType type);
    int GetLetterIndex(int characterIndex);
    int GetLetterIndex(CharacterType type);
    int GetLetterIndex(string templateName);
    List<string> GetSyllablesPattern(CharacterType type);
    List<string> GetTranscriptionPattern(CharacterType type);

    /// <summary>The stored spelling itself, not a copy.</summary>
    List<string> GetCharacterByLetters(CharacterType type);
}
