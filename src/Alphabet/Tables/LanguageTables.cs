using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Pexil.Alphabet;

/// <summary>The tables of one language: by the letter's place in the alphabet, or by the character's number.</summary>
internal sealed class LanguageTables
{
    private const string Unused = "***";

    private readonly OrunAppUILang lang;

    /// <summary>The displayed letters with their keys, in order.</summary>
    public readonly OrderedDictionary<string, string> Letters = [];

    public readonly SortedList<int, string> Alphabet = [];
    public readonly SortedList<int, string> SmallAlphabet = [];
    public readonly SortedList<int, string> Characters = [];
    public readonly SortedList<int, string> Names = [];
    public readonly SortedList<int, string> Spelling = [];

    /// <summary>Empty for a language that is read letter by letter.</summary>
    public readonly SortedList<int, string> Syllables = [];

    public readonly SortedList<int, string> Transcriptions = [];

    /// <summary>Drawings that fit the language's word better than the character's own.</summary>
    public readonly SortedList<int, string> OtherDrawings;

    /// <summary>The numbers of the characters, letter by letter.</summary>
    public readonly List<int> CharacterOrder = [];

    public LanguageTables(OrunAppUILang lang, int lastCharacter)
    {
        this.lang = lang;
        var texts = AlphabetTexts.Read(lang.ToString());
        OtherDrawings = AlphabetTexts.ByNumber(lang.ToString(), texts["otherDrawings"]);
        var smallLetters = AlphabetTexts.Letters["otherSmallLetters"]?[lang.ToString()];
        var words = new Dictionary<int, Word>();
        foreach (var (letter, json) in (JObject)texts["letters"]!)
        {
            var characters = ContentException.Expect<JObject>(File, letter, json);
            var key = AlphabetTexts.KeyOf(letter[0]);
            var letterIndex = Alphabet.Count + 1;
            Letters.Add(letter, key);
            Alphabet.Add(letterIndex, key);
            SmallAlphabet.Add(letterIndex, (string?)smallLetters?[letter] ?? key);
            Characters.Add(letterIndex, string.Join('_', characters.Properties().Select(p => p.Name)));
            foreach (var (number, text) in characters) AddWord(words, letter, number, text!);
        }

        var hasSyllables = (bool?)texts["syllables"] ?? false;
        for (var i = 1; i <= lastCharacter; i++)
        {
            var isUsed = words.TryGetValue(i, out var word);
            Names.Add(i, isUsed ? word!.Name : (lang, i) is (OrunAppUILang.ru, 48) ? "" : Unused);
            Spelling.Add(i, isUsed ? word!.Spelling : Unused);
            if (!hasSyllables) continue;
            Syllables.Add(i, isUsed ? word!.Syllables : Unused);
            Transcriptions.Add(i, isUsed ? word!.Transcription : Unused);
        }
    }

    private string File => AlphabetTexts.PathOf(lang.ToString());

    /// <summary>
    /// The number of each character's colour: its place in <see cref="CharacterOrder"/>, from 1, or −1 if the language does not use the character.
    /// English counts from 0. Ukrainian takes the Russian numbers, and 32 for characters without one.
    /// </summary>
    public SortedList<int, int> WordColors => field ??= lang switch
    {
        OrunAppUILang.en => Colors(CharacterOrder, first: 0),
        OrunAppUILang.uk => Colors(DefaultsContainer.Of(OrunAppUILang.ru).CharacterOrder, none: 32),
        _ => Colors(CharacterOrder),
    };

    private SortedList<int, int> Colors(List<int> order, int first = 1, int none = -1)
    {
        // One entry more than there are characters: number 94 once was one.
        var colors = new SortedList<int, int>();
        for (var i = 1; i <= Names.Count + 1; i++) colors.Add(i, none);
        foreach (var index in order) colors[index] = first++;
        return colors;
    }

    private void AddWord(Dictionary<int, Word> words, string letter, string number, JToken text)
    {
        try
        {
            var index = int.Parse(number, CultureInfo.InvariantCulture);
            words.Add(index, new((string)text!));
            CharacterOrder.Add(index);
        }
        catch (Exception e) when (e is FormatException or ArgumentException)
        {
            throw ContentException.At(File, $"{letter}, {number} \"{text}\"", text, e.Message);
        }
    }
}
