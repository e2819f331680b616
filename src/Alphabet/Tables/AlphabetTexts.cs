using Newtonsoft.Json.Linq;
using Pexil.Engine;

namespace Pexil.Alphabet;

/// <summary>The files under assets/texts/alphabet, from which every table is made.</summary>
internal static class AlphabetTexts
{
    public static readonly JObject Letters = Read("letters");

    // A to Z, the space and the hyphen are their own keys.
    private static readonly Dictionary<char, string> Keys = Texts(Letters["keys"]).ToDictionary(pair => pair.Key[0], pair => pair.Value);

    public static JObject Read(string name)
    {
        var file = Assets.File("texts", "alphabet/" + name) ?? throw new FileNotFoundException($"There are no texts 'alphabet/{name}'");
        return JObject.Parse(File.ReadAllText(file));
    }

    public static IEnumerable<KeyValuePair<string, string>> Texts(JToken? map) =>
        map is JObject o ? o.Properties().Select(p => KeyValuePair.Create(p.Name, (string)p.Value!)) : [];

    public static string KeyOf(char letter) =>
        Keys.TryGetValue(letter, out var key) ? key
        : letter is >= 'A' and <= 'Z' or ' ' or '-' ? letter.ToString()
        : throw new FormatException($"The letter '{letter}' has no key in alphabet/letters.json");
}
