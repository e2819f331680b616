namespace Pexil.Alphabet;

public sealed class CharactersContainer : DataAsset, ICharactersData
{
    private List<Character>? characters;
    private IAlphabetsData alphabetsData = null!;

    /// <summary>All in the order of their numbers; made from the tables when first read.</summary>
    public List<Character> Characters
    {
        get
        {
            if (characters is null) TryReset();
            return characters!;
        }
    }

    [Inject]
    public void Injection(IAlphabetsData alphabetsData) => this.alphabetsData = alphabetsData;

    public void TryReset() => characters = DefaultsContainer.GetCharacterDefaults();

    public List<Character> AllCharacters => Characters.FindAll(c => c.IsLangAvailable);

    public Character? GetCharacterData(CharacterType type) => Characters.Find(c => c.CharacterType == type && c.IsLangAvailable);

    public Character? GetFirstCharacterDataInLetter(int letterIndex) => alphabetsData.GetCharactersBy(letterIndex).FirstOrDefault();

    public Character? GetCharacterData(string templateName)
    {
        return Characters.Find(c => c.IsLangAvailable && (IsMeant(c.GetTemplateName) || IsMeant(c.TemplateName)));

        bool IsMeant(string drawing) => drawing.Equals(templateName, StringComparison.OrdinalIgnoreCase);
    }

    public Character? GetCharacterDataByGlobalIndex(int globalIndex) => Characters.Find(c => c.Index == globalIndex && c.IsLangAvailable);

    public string GetTemplateName(int globalIndex) => GetCharacterDataByGlobalIndex(globalIndex)?.GetTemplateName ?? "";
    public string GetTemplateName(CharacterType type) => GetCharacterData(type)?.GetTemplateName ?? "";
    public string GetTranslatedName(int characterIndex) => GetCharacterDataByGlobalIndex(characterIndex)?.TranslatedName ?? "";
    public string GetTranslatedName(CharacterType type) => GetCharacterData(type)?.TranslatedName ?? "";
    public int GetLetterIndex(int characterIndex) => GetCharacterDataByGlobalIndex(characterIndex)?.LetterIndex ?? -1;
    public int GetLetterIndex(CharacterType type) => GetCharacterData(type)?.LetterIndex ?? -1;
    public int GetLetterIndex(string templateName) => GetCharacterData(templateName)?.LetterIndex ?? -1;
    public List<string> GetSyllablesPattern(CharacterType type) => GetCharacterData(type)?.BySyllables() ?? [];
    public List<string> GetTranscriptionPattern(CharacterType type) => GetCharacterData(type)?.ByTranscription() ?? [];
    public List<string> GetCharacterByLetters(CharacterType type) => GetCharacterData(type)?.ByLetters ?? [];
}
