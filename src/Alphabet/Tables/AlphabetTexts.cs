using System.Globalization;
using Newtonsoft.Json.Linq;

namespace Pexil.Alphabet;

/// <summary>The files under assets/texts/alphabet, from which every table is made.</summary>
internal static class AlphabetTexts
{
    public static readonly JObject Letters = Read("letters");

    public static JObject Read(string name)
    {
        var file = Assets.File("texts", "alphabet/" + name) ?? throw new FileNotFoundException($"There are no texts 'alphabet/{name}'");
        return (JObject)SceneFiles.Parse(file);
    }

    /// <summary>A table of a file, by the numbers of characters.</summary>
    public static SortedList<int, string> ByNumber(string name, JToken? map)
    {
        var table = new SortedList<int, string>();
        foreach (var (number, text) in map as JObject ?? [])
        {
            if (!int.TryParse(number, CultureInfo.InvariantCulture, out var index)) throw ContentException.At(PathOf(name), number, text!, "a character has a number");
            table.Add(index, (string)text!);
        }

        return table;
    }

    public static string PathOf(string name) => $"texts/alphabet/{name}.json";

    public static OrderedDictionary<string, string> ByText(JToken? map)
    {
        var table = new OrderedDictionary<string, string>();
        if (map is JObject texts)
            foreach (var (name, text) in texts) table.Add(name, (string)text!);
        return table;
    }

    /// <summary>The key of a written letter; A to Z, the space and the hyphen are their own.</summary>
    public static string KeyOf(char letter) =>
        letter is >= 'A' and <= 'Z' or ' ' or '-' ? letter.ToString()
        : (string?)Letters["keys"]![letter.ToString()] ?? throw new FormatException($"the letter '{letter}' has no key in letters.json");
}
