namespace Pexil.Alphabet;

/// <summary>One written form of a letter: how it is displayed, and the name of its object.</summary>
public sealed class LetterData
{
    public string Name = "";
    public string Template = "";

    public bool IsLettersEquals() => Name.Equals(Template, StringComparison.OrdinalIgnoreCase);
}

public sealed class Letter
{
    /// <summary>From 1.</summary>
    public int LetterIndex;

    public LetterData UpperLetter = new();
    public LetterData LowerLetter = new();

    /// <summary>The characters that stand for the letter, at most five.</summary>
    public List<CharacterType> AllowedCharacters = [];
}
