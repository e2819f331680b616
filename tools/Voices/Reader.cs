using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;
using Pexil.Foundation;

namespace Pexil.Voices;

/// <summary>
/// How a language is read aloud, out of assets/texts/voices/sounds-LANGUAGE.json: what is not listed there is read as it is written.
/// Sounds stand in double square brackets, in the speech program's signs.
/// </summary>
public sealed partial class Reader
{
    private readonly JObject sounds;
    private readonly List<(Regex Written, string Read)> spelling = [];
    private readonly Dictionary<string, string> pronunciations = [];
    private readonly string language;

    public Reader(OrunAppUILang lang)
    {
        language = lang.ToString();
        sounds = Script.Read($"sounds-{lang}");
        Voice = (string)sounds["voice"]!;
        foreach (var rule in sounds["spelling"] ?? new JArray()) spelling.Add((new((string)rule[0]!), (string)rule[1]!));
        foreach (var words in sounds["stress"] ?? new JArray())
            foreach (var word in ((string)words!).Split(' ')) pronunciations.Add(word.Replace("\u0301", ""), word);
        foreach (var (word, read) in sounds["said"] as JObject ?? []) pronunciations.Add(word, (string)read!);
    }

    /// <summary>The speech program's name for the language.</summary>
    public string Voice { get; }

    public string Read(Part part, string written)
    {
        // A syllable of one letter sounds as the letter does.
        var text = Listed(part, written) ?? (part == Part.Syllables ? Listed(Part.Letters, written) : null);
        if (text is null)
        {
            // In capitals the speech program would spell a single word out.
            text = part == Part.Lines && spelling.Count == 0 ? written : ToLower(written);
            text = Words().Replace(text, word => pronunciations.GetValueOrDefault(ToLower(word.Value), word.Value));
        }

        return spelling.Aggregate(text, (read, rule) => rule.Written.Replace(read, rule.Read));
    }

    /// <summary>What is listed but never asked for: most likely a typing mistake.</summary>
    public IEnumerable<string> Unused(IEnumerable<Saying> sayings)
    {
        var used = sayings.Select(s => (s.Part, s.Written)).ToHashSet();
        return from part in Enum.GetValues<Part>()
               from entry in (sounds[Name(part)] as JObject ?? []).Properties()
               where !used.Contains((part, entry.Name))
               select $"{Name(part)}: {entry.Name}";
    }

    private static string Name(Part part) => part.ToString().ToLowerInvariant();

    private string? Listed(Part part, string written) => (string?)sounds[Name(part)]?[written];

    private string ToLower(string text) => (language == "tr" ? text.Replace('I', 'ı').Replace('İ', 'i') : text).ToLowerInvariant();

    [GeneratedRegex(@"[\w'’]+")]
    private static partial Regex Words();
}
