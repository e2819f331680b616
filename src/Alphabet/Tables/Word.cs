using System.Text;

namespace Pexil.Alphabet;

/// <summary>
/// A word as the files write it: dots between syllables, then perhaps in brackets how these are read, as "C·A·T [K·AE·T]".
/// A space and a hyphen are syllables of their own.
/// </summary>
internal sealed class Word
{
    public readonly string Name;
    public readonly string Spelling;
    public readonly string Syllables;
    public readonly string Transcription;

    public Word(string text)
    {
        var bracket = text.IndexOf('[');
        var marked = bracket < 0 ? text : text[..bracket].TrimEnd();
        Name = marked.Replace("·", "");
        Spelling = KeysOf(Name, '_');
        Syllables = string.Join('_', Parts(marked).Select(part => KeysOf(part, '/')));
        Transcription = bracket < 0 ? Syllables.Replace("/", "") : string.Join('_', Parts(text[(bracket + 1)..^1]));
        if (bracket >= 0 && (text[^1] != ']' || Transcription.Count(c => c == '_') < Syllables.Count(c => c == '_')))
            throw new FormatException("each syllable needs its sound between the brackets");
    }

    private static string KeysOf(string letters, char separator)
    {
        var keys = new StringBuilder();
        foreach (var letter in letters) keys.Append(keys.Length > 0 ? separator.ToString() : "").Append(AlphabetTexts.KeyOf(letter));
        return keys.ToString();
    }

    private static List<string> Parts(string marked)
    {
        var parts = new List<string>();
        var start = 0;
        for (var i = 0; i <= marked.Length; i++)
        {
            if (i < marked.Length && marked[i] is not ('·' or ' ' or '-')) continue;
            parts.Add(marked[start..i]);
            if (i < marked.Length && marked[i] != '·') parts.Add(marked[i].ToString());
            start = i + 1;
        }

        return parts;
    }
}
