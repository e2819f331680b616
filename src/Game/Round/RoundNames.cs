namespace Pexil.Game;

/// <summary>The names that the round's builder gives, and how one leads to another.</summary>
public static class RoundNames
{
    public const string Letter = "Letter_", Shadow = "Shadow_", Slot = "Letter_Control_", Stamp = "Marka", Dash = "-", Apostrophe = "|", Copy = "_Copy";

    /// <summary>Whether the child puts single letters together, not syllables.</summary>
    public static bool ByLetters => GameplayServiceLocator.ServiceFor<ReadingModeService>()?.IsOneCharMode ?? true;

    /// <summary>"Letter_", "LETTER_" and "Shadow_" are equally long, as is the ending of a copy.</summary>
    public static string Key(string name) => name.Length > Letter.Length ? name[Letter.Length..] : "";

    public static string WithoutClone(string name) => name.Replace("(Clone)", "");

    /// <summary>All shadows of a letter below an object, in tree order.</summary>
    public static IEnumerable<SceneObject> ShadowsOf(SceneObject? letter, SceneObject? parent)
    {
        if (letter is null || parent is null) return [];
        var name = Shadow + Key(letter.Name);
        return parent.Walk().Where(o => o.Name == name);
    }

    public static float FlatDistance(Transform a, Transform b) =>
        Vector2.Distance(a.Position.To2D(), b.Position.To2D());

    /// <summary>The entries of a character's name: its letters, or its syllables.</summary>
    public static List<string> SpellingOf(int letterNumber, int characterNumber, bool byLetters)
    {
        if (Alphabets.alphabetsData.GetCharactersBy(letterNumber).ElementAtOrDefault(characterNumber - 1) is not { } character) return [];
        return byLetters ? character.ByLetters : AlphabetsOld.instance.GetSyllablesSpellingPatternByCharacterIndex(character.GlobalIndex);
    }
}
