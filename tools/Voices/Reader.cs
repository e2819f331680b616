using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;
using Pexil.Foundation;

namespace Pexil.Voices;

/// <summary>
/// How a language is read aloud, out of assets/texts/voices/sounds-LANGUAGE.json: what is not listed there is read as it is written.
/// Sounds stand in double square brackets, in the speech program's signs.
/// </summary>
public sealed class Reader
{
    private readonly JObject sounds;
    private readonly List<(Regex Written, string Read)> spelling = [];
    private readonly Dictionary<string, string> inLines = [];
    private readonly string language;

    public Reader(OrunAppUILang lang)
    {
        language = lang.ToString();
        sounds = Script.Read($"sounds-{lang}");
        Voice = (string)sounds["voice"]!;
        foreach (var rule in sounds["spelling"] ?? new JArray()) spelling.Add((new((string)rule[0]!), (string)rule[1]!));
        foreach (var word in sounds["stress"] ?? new JArray())
            foreach (var one in ((string)word!).Split(' ')) inLines.Add(one.Replace("\u0301", ""), one);
        foreach (var (word, read) in sounds["inLines"] as JObject ?? []) inLines.Add(word, (string)read!);
    }

    /// <summary>The speech program's name for the language.</summary>
    public string Voice { get; }

    public string Read(Saying saying)
    {
        var section = saying.Part.ToString().ToLowerInvariant();
        if ((string?)sounds[section]?[saying.Written] is { } listed) return Spell(listed);
        // In capitals the speech program would spell a single word out.
        var text = saying.Part == Part.Lines ? saying.Written : Small(saying.Written);
        return Spell(Regex.Replace(text, @"[\w'’]+", word => inLines.GetValueOrDefault(Small(word.Value), word.Value)));
    }

    /// <summary>What is listed but never asked for: most likely a typing mistake.</summary>
    public IEnumerable<string> Unused(IEnumerable<Saying> sayings)
    {
        var asked = sayings.Select(s => (s.Part.ToString().ToLowerInvariant(), s.Written)).ToHashSet();
        foreach (var section in (string[])["letters", "syllables", "words"])
            foreach (var (written, _) in sounds[section] as JObject ?? [])
                if (!asked.Contains((section, written))) yield return $"{section}: {written}";
    }

    private string Small(string text) => (language == "tr" ? text.Replace('I', 'ı').Replace('İ', 'i') : text).ToLowerInvariant();

    // For a language that the speech program reads badly: its spelling rules, one after another, give the sounds.
    private string Spell(string text) =>
        spelling.Count == 0 || text.StartsWith("[[", StringComparison.Ordinal) ? text
        : Regex.Replace(text, @"[\w'’\u0301]+", word => $"[[{spelling.Aggregate(word.Value, (read, rule) => rule.Written.Replace(read, rule.Read))}]]");
}
