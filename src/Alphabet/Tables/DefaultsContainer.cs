using System.Globalization;
using static Pexil.Foundation.OrunAppUILang;
using Table = System.Collections.Generic.SortedList<int, string>;

namespace Pexil.Alphabet;

/// <summary>Makes the alphabets and the characters from the tables.</summary>
public static partial class DefaultsContainer
{
    /// <summary>The languages whose letters a child can learn: the first ten in the order that stored alphabets have, then whoever else has letters.</summary>
    public static readonly OrunAppUILang[] AlphabetLanguages = FindLanguages();

    /// <summary>Whether the language has an alphabet. Its file is looked for, but not read.</summary>
    public static bool HasLetters(OrunAppUILang lang) => lang == zh || Assets.File("texts", $"alphabet/{lang}") is not null;

    private static OrunAppUILang[] FindLanguages()
    {
        List<OrunAppUILang> languages = [ru, en, de, fr, it, es, pt, tr, zh, uk];
        foreach (var lang in Enum.GetValues<OrunAppUILang>())
            if (!languages.Contains(lang) && HasLetters(lang)) languages.Add(lang);
        return [.. languages];
    }

    public static AlphabetsCollection GetAlphabetDefaults()
    {
        var alphabets = new AlphabetsCollection();
        foreach (var lang in AlphabetLanguages)
            alphabets.Add(lang, new() { Length = Length(lang), Value = AddLanguage(GetAlphabet(lang), lang) });
        return alphabets;
    }

    public static List<Letter> AddLanguage(Table currentAlphabet, OrunAppUILang lang)
    {
        var letters = new List<Letter>();
        foreach (var (letterIndex, key) in currentAlphabet)
        {
            var displayed = LanguagesLetterConverter.GetLettersTranslation(key, lang) ?? "";
            letters.Add(new()
            {
                LetterIndex = letterIndex,
                UpperLetter = new() { Name = displayed, Template = key },
                LowerLetter = new() { Name = SmallLetter(displayed, lang), Template = GetSmallLetterObjectName(letterIndex, lang) },
                AllowedCharacters = FillAllowedCharacters(letterIndex, lang),
            });
        }

        return letters;
    }

    /// <summary>By the rules of the letter's own language, whatever the device speaks. Loading cultures for two Turkish letters would cost a start 10 ms.</summary>
    private static string SmallLetter(string letter, OrunAppUILang lang) => (lang, letter) switch
    {
        (tr, "I") => "ı",
        (tr, "İ") => "i",
        _ => letter.ToLowerInvariant(),
    };

    public static string GetSmallLetterObjectName(int key, OrunAppUILang lang) => "_" + SmallLetterKey(key, lang);

    public static string SmallLetterKey(int key, OrunAppUILang lang) =>
        Find(lang) is { } tables ? tables.SmallAlphabet[Math.Clamp(key, 1, tables.SmallAlphabet.Count)].ToLowerInvariant() : "";

    public static List<CharacterType> FillAllowedCharacters(int pairKey, OrunAppUILang lang) =>
        [.. Array.ConvertAll(GetCharactersByCurrentLanguage(lang)[pairKey].Split('_'), n => (CharacterType)int.Parse(n, CultureInfo.InvariantCulture))];

    public static Table GetCharactersByCurrentLanguage(OrunAppUILang lang) => Find(lang)?.Characters ?? [];

    /// <summary>−1 for a language without an alphabet.</summary>
    public static int Length(OrunAppUILang lang) => Find(lang)?.Alphabet.Count ?? -1;

    public static List<Character> GetCharacterDefaults()
    {
        var characters = new List<Character>();
        foreach (var (index, templateName) in Characters)
        {
            var data = new MultiLangCharactersDictionary();
            foreach (var lang in AlphabetLanguages) Add(data, lang, GetSyllableList(index, lang));
            characters.Add(new((CharacterType)index, templateName, index, data));
        }

        return characters;
    }

    /// <summary>Keeps the data only where one of the language's letters has the character.</summary>
    public static void Add(MultiLangCharactersDictionary source, OrunAppUILang lang, CharactersData data)
    {
        if (data.LetterIndex != -1) source[lang] = data;
    }

    public static CharactersData GetSyllableList(int characterIndex, OrunAppUILang lang)
    {
        var syllables = GetSyllablesSpellingPatternByLetterIndex(characterIndex, lang);
        var transcriptions = GetTranscriptionPatternByLetterIndex(characterIndex, lang);
        var letterIndex = GetLetterIndexByCharacterIndex(characterIndex.ToString(CultureInfo.InvariantCulture), lang);
        return new()
        {
            Syllables = [.. syllables.Select((syllable, i) => new SyllableData { Syllable = syllable, Transcription = transcriptions[i] })],
            TranslatedName = GetCharacterTranslationLabel(lang)[characterIndex],
            Letters = GetSpellingPatternByCharacterIndex(characterIndex, lang),
            LetterIndex = letterIndex,
            OtherDrawing = OtherDrawing(characterIndex, lang),
            LetterName = letterIndex == -1 ? "" : GetAlphabet(lang)[letterIndex],
            Color = TextColors[GetTextColor(characterIndex, lang)],
        };
    }

    public static List<string> GetSyllablesSpellingPatternByLetterIndex(int key, OrunAppUILang lang) =>
        Find(lang)?.Syllables.GetValueOrDefault(key) is { Length: > 0 } text
            ? DivideWordToLetters(text, '_')
            : GetSpellingPatternByCharacterIndex(key, lang);

    public static List<string> GetTranscriptionPatternByLetterIndex(int key, OrunAppUILang lang) =>
        Find(lang)?.Transcriptions.GetValueOrDefault(key) is { Length: > 0 } text
            ? DivideWordToLetters(DeleteCharFromSyllable(text, '/'), '_')
            : GetSpellingPatternByCharacterIndex(key, lang);

    public static Table GetCharacterTranslationLabel(OrunAppUILang lang) => Find(lang)?.Names ?? [];

    /// <summary>A number without a spelling gets that of the first character.</summary>
    public static List<string> GetSpellingPatternByCharacterIndex(int key, OrunAppUILang lang) =>
        Find(lang)?.Spelling is { } spelling ? DivideWordToLetters(spelling.GetValueOrDefault(key) ?? spelling[1], '_') : [];

    /// <summary>The place of the letter that has the character, −1 for none.</summary>
    public static int GetLetterIndexByCharacterIndex(string characterIndex, OrunAppUILang lang)
    {
        foreach (var (letterIndex, characters) in GetCharactersByCurrentLanguage(lang))
            if (characters.Contains(characterIndex) && characters.Split('_').Contains(characterIndex)) return letterIndex;
        return -1;
    }

    public static Table GetAlphabet(OrunAppUILang lang) => (Find(lang) ?? Of(en)).Alphabet;

    /// <summary>An index into <see cref="TextColors"/>; −1 for a language without colours.</summary>
    public static int GetTextColor(int key, OrunAppUILang lang) => Find(lang) is { } tables ? GetTextColor(tables.WordColors, key) : -1;

    public static int GetTextColor(IReadOnlyDictionary<int, int> dictionary, int key) =>
        dictionary[key] is var number and not -1 ? number % TextColors.Count : 1;

    /// <summary>The pieces between separators. One that ends the text stays with the last piece.</summary>
    public static List<string> DivideWordToLetters(string word, char c)
    {
        var pieces = new List<string>();
        var start = 0;
        for (var i = 0; i < word.Length; i++)
        {
            var isLast = i == word.Length - 1;
            if (word[i] != c && !isLast) continue;
            pieces.Add(word[start..(isLast ? i + 1 : i)]);
            start = i + 1;
        }

        return pieces;
    }

    public static string DeleteCharFromSyllable(string currentPattern, char excludedSymbol) =>
        currentPattern.Replace(excludedSymbol.ToString(), "");
}
