namespace Pexil.Alphabet;

/// <summary>The alphabets by language. The look-ups speak of the current one; a miss gives −1, empty or null.</summary>
public sealed class AlphabetsCollection : SerializableDictionaryBase<OrunAppUILang, Alphabet>
{
    public Alphabet CurrentAlphabet => this[InterfaceLanguage.Current];

    public int Length => CurrentAlphabet.Length;

    public int GetIndexByLetter(string letter) => GetLetterDataByIndex(letter)?.LetterIndex ?? -1;

    public string GetLetterByIndex(int letterIndex) => GetLetterDataByIndex(letterIndex)?.UpperLetter.Template ?? "";
    public string GetLetterTranslationByIndex(int letterIndex) => GetLetterDataByIndex(letterIndex)?.UpperLetter.Name ?? "";
    public string LowerLetterByIndex(int letterIndex) => GetLetterDataByIndex(letterIndex)?.LowerLetter.Template ?? "";
    public string LowerLetterTranslationByIndex(int letterIndex) => GetLetterDataByIndex(letterIndex)?.LowerLetter.Name ?? "";

    public Letter? GetLetterDataByIndex(int letterIndex) => CurrentAlphabet.Value.Find(l => l.LetterIndex == letterIndex);

    public Letter? GetLetterDataByIndex(string letter) =>
        CurrentAlphabet.Value.Find(l => l.UpperLetter.Template.Equals(letter, StringComparison.OrdinalIgnoreCase));

    public Letter? GetLetterDataByTemplateName(string name) =>
        CurrentAlphabet.Value.Find(l => l.UpperLetter.Template == name || l.LowerLetter.Template == name);

    /// <summary>The letter's own list, not a copy.</summary>
    public List<CharacterType> GetCharactersByLetterIndex(int letterIndex) => GetLetterDataByIndex(letterIndex) is { } letter ? letter.AllowedCharacters : [];

    /// <summary>The letter's own list, not a copy.</summary>
    public List<CharacterType> GetCharactersByLetter(string letter) =>
        CurrentAlphabet.Value.Find(l => l.UpperLetter.Template == letter)?.AllowedCharacters ?? [];

    public List<CharacterType> GetAllAllowedCharacters(IEnumerable<CharacterType>? restricted) =>
        [.. CurrentAlphabet.Value.SelectMany(l => l.AllowedCharacters).Except(restricted ?? [])];
}
