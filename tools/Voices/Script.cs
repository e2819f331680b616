using Newtonsoft.Json.Linq;
using Pexil.Alphabet;
using Pexil.Engine;
using Pexil.Foundation;

namespace Pexil.Voices;

public enum Part { Letters, Syllables, Words, Lines }

/// <summary>Something that the game may ask to hear: its key there, and what is written.</summary>
public sealed record Saying(OrunAppUILang Language, Part Part, string Key, string Written)
{
    /// <summary>What the game asks for.</summary>
    public string Address => Part == Part.Lines ? $"{Language}/{Key}" : $"Sounds/{Part}/{Language}/{Key}";

    /// <summary>Where the voice lies below assets/voices, without its ending.</summary>
    public string File => $"{Language}/{Part.ToString().ToLowerInvariant()}/{Assets.FileName(Key)}";
}

/// <summary>All that the game may ask to hear in a language, out of its alphabet, its words and the main character's lines.</summary>
public static class Script
{
    // Signs that are written but never spoken.
    private static readonly HashSet<string> Silent = [" ", "-", "|"];

    private static readonly AlphabetsCollection Alphabets = DefaultsContainer.GetAlphabetDefaults();
    private static readonly List<Character> Characters = DefaultsContainer.GetCharacterDefaults();

    public static List<Saying> Of(OrunAppUILang lang)
    {
        var sayings = Read(lang.ToString()).Properties().Select(line => new Saying(lang, Part.Lines, line.Name, (string)line.Value!)).ToList();
        // Chinese children learn the English letters and words, and hear the English voices.
        if (lang == OrunAppUILang.zh) return sayings;

        var letters = new SortedDictionary<string, string>(StringComparer.Ordinal);
        var syllables = new SortedDictionary<string, string>(StringComparer.Ordinal);
        foreach (var letter in Alphabets[lang].Value) letters[letter.UpperLetter.Template] = letter.UpperLetter.Name;
        foreach (var character in Characters)
        {
            if (!character.CharacterData.TryGetValue(lang, out var data)) continue;
            for (var i = 0; i < data.Letters.Count; i++) letters.TryAdd(data.Letters[i], data.TranslatedName[i].ToString());
            sayings.Add(new(lang, Part.Words, DefaultsContainer.OtherDrawing(character.Index, lang) ?? character.TemplateName, data.TranslatedName));

            // A syllable goes by its letters, unless the table names its sound. Russian ones of a single letter are asked for among the letters.
            if (DefaultsContainer.Of(lang).Syllables.Count == 0) continue;
            foreach (var syllable in data.Syllables)
            {
                if (lang == OrunAppUILang.ru && !syllable.Syllable.Contains('/')) continue;
                var written = string.Concat(syllable.Syllable.Split('/').Select(key => letters[key]));
                var isNamed = syllable.Transcription != syllable.Syllable.Replace("/", "");
                syllables[syllable.Transcription] = isNamed ? syllable.Transcription : written;
            }
        }

        sayings.AddRange(letters.Where(l => !Silent.Contains(l.Key)).Select(l => new Saying(lang, Part.Letters, l.Key, l.Value)));
        sayings.AddRange(syllables.Where(s => !Silent.Contains(s.Key)).Select(s => new Saying(lang, Part.Syllables, s.Key, s.Value)));
        return sayings;
    }

    public static JObject Read(string name) =>
        JObject.Parse(System.IO.File.ReadAllText(Assets.File("texts", $"voices/{name}") ?? throw new FileNotFoundException($"There are no texts 'voices/{name}'")));
}
