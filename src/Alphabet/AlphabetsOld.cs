using System.Globalization;
using Newtonsoft.Json.Linq;
using static Pexil.Foundation.OrunAppUILang;

namespace Pexil.Alphabet;

/// <summary>The older tables and queries that the mini-games read, with the letter being played.</summary>
public sealed class AlphabetsOld
{
    private const int RussianSyllableCount = 84;

    private static AlphabetsOld? current;

    private string currentPlayableLetter = "";
    private int currentPlayableLetterIndex;

    static AlphabetsOld() => Statics.Begin(() => current = null);

    private AlphabetsOld()
    {
        foreach (var (color, letters) in (JObject)AlphabetTexts.Letters["letterColors"]!)
            foreach (var letter in letters!) LetterColor.Add((string)letter!, color);

        Perses = new(DefaultsContainer.Characters) { [86] = "RAVEN", [94] = "SLOTH" };
        unitSyllables_RU = new(DefaultsContainer.unitSyllables_RU.Take(RussianSyllableCount).ToDictionary());
    }

    public static AlphabetsOld instance => current ??= new();

    /// <summary>The languages that offer the choice between letters and syllables.</summary>
    public List<OrunAppUILang> supportedLang { get; } = [ru, en, de, fr, uk];

    /// <summary>From a letter's key to the name of its colour.</summary>
    public OrderedDictionary<string, string> LetterColor { get; } = [];

    /// <summary>From a colour's name to the numbers of the boxes that clash with it, as "2_4_1".</summary>
    public OrderedDictionary<string, string> BadColors { get; } = AlphabetTexts.ByText(AlphabetTexts.Letters["boxColorsToAvoid"]);

    public SortedList<int, string> Perses { get; }
    public SortedList<int, string> unitSyllables_RU { get; }

    public int CurrentPlayableLetterIndex
    {
        get => currentPlayableLetterIndex;
        set
        {
            currentPlayableLetterIndex = value;
            currentPlayableLetter = Alphabets.alphabetsData.LetterDataBy(value)?.UpperLetter.Template ?? "";
        }
    }

    /// <summary>A letter's key, or the key with a character's number, as "A_1".</summary>
    public string CurrentPlayableLetter
    {
        get => currentPlayableLetter;
        set
        {
            currentPlayableLetter = value;
            currentPlayableLetterIndex = Alphabets.alphabetsData.GetIndexBy(value.Split('_')[0]);
        }
    }

    /// <summary>The drawing's name for "12" or "12_3"; null for any other text.</summary>
    public string? GetRightNameOfCharacter(string stringToParse) =>
        int.TryParse(stringToParse.Split('_')[0], NumberStyles.Integer, CultureInfo.InvariantCulture, out var index) ? Perses.GetValueOrDefault(index) : null;

    public List<string> GetSpellingPatternByCharacterIndex(int key) =>
        Alphabets.CharactersContainer.GetCharacterDataByGlobalIndex(key)?.ByLetters ?? [];

    public List<string> GetSyllablesSpellingPatternByCharacterIndex(int key)
    {
        if (InterfaceLanguage.Current != ru) return Alphabets.CharactersContainer.GetCharacterDataByGlobalIndex(key)?.BySyllables() ?? [];
        return unitSyllables_RU.TryGetValue(key, out var text) ? DivideWordToLetters(text, '_') : GetSpellingPatternByCharacterIndex(key);
    }

    public List<string> GetTranscriptionPatternByCharacterIndex(int key)
    {
        if (InterfaceLanguage.Current != ru) return Alphabets.CharactersContainer.GetCharacterDataByGlobalIndex(key)?.ByTranscription() ?? [];
        return unitSyllables_RU.TryGetValue(key, out var text) ? [.. text.Replace("/", "").Split('_')] : GetSpellingPatternByCharacterIndex(key);
    }

    public string GetRuSpellingDictionary(int key) => unitSyllables_RU.GetValueOrDefault(key, "");
    public string GetRuTranscription(int key) => unitSyllables_RU.GetValueOrDefault(key, "");

    public List<string> DivideWordToLetters(string word, char c) => DefaultsContainer.DivideWordToLetters(word, c);

    public int CharactersCountByLanguage() => Alphabets.alphabetsData.GetCharactersCount(none);

    public static bool GetInternetConnection() => Device.IsOnline;
}
