using System.Globalization;

namespace Pexil.Alphabet;

public sealed class AlphabetsContainer : DataAsset, IAlphabetsData
{
    private AlphabetsCollection? alphabets;
    private ICharactersData charactersContainer = null!;

    /// <summary>Made from the tables when first read, so that the start does not wait for them.</summary>
    public AlphabetsCollection AlphabetsCollection
    {
        get
        {
            if (alphabets is null) TryReset();
            return alphabets!;
        }
    }

    [Inject]
    public void Injection(ICharactersData charactersContainer) => this.charactersContainer = charactersContainer;

    public void TryReset() => alphabets = DefaultsContainer.GetAlphabetDefaults();

    public AlphabetsCollection AllAlphabets => AlphabetsCollection;
    public int Length => AlphabetsCollection.Length;
    public Alphabet GetAlphabet() => AlphabetsCollection.CurrentAlphabet;
    public List<string> GetAlphabetLetters() => GetAlphabet().Value.ConvertAll(l => l.UpperLetter.Name);
    public int GetIndexBy(string letter) => AlphabetsCollection.GetIndexByLetter(letter);
    public Letter? LetterDataBy(int index) => AlphabetsCollection.GetLetterDataByIndex(index);
    public Letter? LetterDataBy(string name) => AlphabetsCollection.GetLetterDataByTemplateName(name);
    public List<Character> GetCharactersBy(int letterIndex) => CharactersOf(AlphabetsCollection.GetCharactersByLetterIndex(letterIndex));
    public List<Character> GetCharactersBy(string letter) => CharactersOf(AlphabetsCollection.GetCharactersByLetter(letter));

    public List<Character> GetAllowedCharacters(IEnumerable<CharacterType>? restrictedCharacters) =>
        CharactersOf(AlphabetsCollection.GetAllAllowedCharacters(restrictedCharacters));

    public List<string> GetAllGameCharacters()
    {
        const int charactersPerLetter = 5;
        var names = new List<string>();
        for (var i = 1; i <= Length; i++)
        {
            var letter = AlphabetsCollection.GetLetterByIndex(i);
            foreach (var character in GetCharactersBy(i).Take(charactersPerLetter))
                names.Add(string.Create(CultureInfo.InvariantCulture, $"{letter}_{(int)character.CharacterType}"));
        }

        return names;
    }

    public int GetLetterIndexFromAllCharacterList(int characterIndex) =>
        charactersContainer.GetCharacterDataByGlobalIndex(characterIndex)?.LetterIndex ?? -1;

    public bool IsSmallLetterOf(string letter, string collisionObjectName) =>
        AlphabetsCollection.GetLetterDataByIndex(letter) is { } letterData && letterData.LowerLetter.Template == collisionObjectName;

    public int GetCharactersCount(OrunAppUILang language) =>
        AlphabetsCollection[language == OrunAppUILang.none ? InterfaceLanguage.Current : language].Value.Sum(l => l.AllowedCharacters.Count);

    private List<Character> CharactersOf(List<CharacterType> types)
    {
        var characters = new List<Character>(types.Count);
        foreach (var type in types)
            if (charactersContainer.GetCharacterData(type) is { } character) characters.Add(character);
        return characters;
    }
}
