namespace Pexil.Tools;

/// <summary>The words that follow a tool's name.</summary>
internal static class Words
{
    /// <summary>Takes an option and its value out of the list; nothing if it is not there.</summary>
    public static string? Take(this List<string> words, string option)
    {
        var at = words.IndexOf(option);
        if (at < 0 || at + 1 >= words.Count) return null;
        var value = words[at + 1];
        words.RemoveRange(at, 2);
        return value;
    }
}
