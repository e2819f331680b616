namespace Pexil.Game;

/// <summary>The names that the round's builder gives, and how one leads to another: docs/mini-games.md draws the tree.</summary>
public static class RoundNames
{
    // The row, from the outside in. "-" and "|" stand in a box's place.
    public const string Container = "Container_", Box = "BOX", Ground = "TEN_BOX", Stamp = "Marka", Slot = "Letter_Control_", Dash = "-", Apostrophe = "|";

    // What stands in a slot. All three are equally long: Key cuts off any of them.
    public const string Letter = "Letter_", Runner = "LETTER_", Shadow = "Shadow_";

    // Below a runner, from the outside in.
    public const string Body = "BODY_CONTROL", InnerBody = "TELO_CONTROL", Glyph = "LETTER";

    /// <summary>Ends the name of a silhouette, which begins with its part's.</summary>
    public const string Copy = "_Copy";

    /// <summary>Where parts are that have flown out of their box.</summary>
    public const string LooseParts = "ParentForDetali";

    /// <summary>How much of the picture the row of boxes takes, from below.</summary>
    public static float RowHeight => Globals.Get<float>("PEX_BoxSize");

    /// <summary>Whether the child puts single letters together, not syllables.</summary>
    public static bool ByLetters => GameplayServiceLocator.ServiceFor<ReadingModeService>()?.IsOneCharMode ?? true;

    /// <summary>The letter that an object in a slot is named after.</summary>
    public static string Key(string name) => name.Length > Letter.Length ? name[Letter.Length..] : "";

    /// <summary>All shadows of a letter below an object, in tree order.</summary>
    public static IEnumerable<SceneObject> ShadowsOf(SceneObject? letter, SceneObject? parent)
    {
        if (letter is null || parent is null) return [];
        var name = Shadow + Key(letter.Name);
        return parent.Walk().Where(o => o.Name == name);
    }

    /// <summary>The holder of a slot's box; its machine counts the letters. Above the slot come the stamp, the box and the holder.</summary>
    public static SceneObject? HolderOf(Transform? slot) => slot?.Parent?.Parent?.Parent?.Owner;

    /// <summary>The drawing of a holder's box; a dash or an apostrophe has none.</summary>
    public static SceneObject? BoxDrawingOf(SceneObject holder) => Machines.On(holder)?.Get<SceneObject>("Box_Tex_GO");

    /// <summary>Where the box of a shadow is seen.</summary>
    public static Bounds BoxAreaOf(SceneObject shadow) => BoxDrawingOf(HolderOf(shadow.Transform.Parent)!)!.Need<Renderer>().Bounds;

    // A character's three children.
    public static SceneObject PictureOf(Transform character) => character.Children[0];
    public static SceneObject PartsOf(Transform character) => character.Children[1];
    public static SceneObject ScenarioOf(Transform character) => character.Children[2];

    public static float FlatDistance(Transform a, Transform b) =>
        Vector2.Distance(a.Position.To2D(), b.Position.To2D());

    /// <summary>The entries of a character's name: its letters, or its syllables.</summary>
    public static List<string> SpellingOf(int letterNumber, int characterNumber, bool byLetters)
    {
        if (Alphabets.alphabetsData.GetCharactersBy(letterNumber).ElementAtOrDefault(characterNumber - 1) is not { } character) return [];
        return byLetters ? character.ByLetters : AlphabetsOld.instance.GetSyllablesSpellingPatternByCharacterIndex(character.GlobalIndex);
    }
}
