namespace Pexil.Core;

/// <summary>The keys of the texts that name the members of an enumeration.</summary>
public sealed class TermByEnum<T> where T : struct, Enum
{
    private readonly Dictionary<T, string> termByEnum = [];

    public TermByEnum(string prefix)
    {
        // This fails for two members of the same value, which would have only one text.
        foreach (var name in Enum.GetNames<T>()) termByEnum.Add(Enum.Parse<T>(name), $"texts/PL_{prefix}_{name}");
    }

    public string GetTerm(T key) => termByEnum[key];
}
