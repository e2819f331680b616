using Newtonsoft.Json.Linq;

namespace Pexil.Alphabet;

/// <summary>From the keys of letters back to what is written.</summary>
public static class LetterKeys
{
    private static readonly Dictionary<string, string> ByKey = Read();

    /// <summary>All keys that some name or alphabet uses, without the apostrophe.</summary>
    public static IReadOnlyCollection<string> All => ByKey.Keys;

    /// <summary>The capital that a key stands for; null for an unknown key.</summary>
    public static string? LetterOf(string key) => ByKey.GetValueOrDefault(key);

    private static Dictionary<string, string> Read()
    {
        var letters = new Dictionary<string, string>();
        for (var letter = 'A'; letter <= 'Z'; letter++) letters.Add(letter.ToString(), letter.ToString());
        foreach (var (letter, key) in (JObject)AlphabetTexts.Letters["keys"]!)
            if ((string)key! != "|") letters.TryAdd((string)key!, letter);
        return letters;
    }
}
