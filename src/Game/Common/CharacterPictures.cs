namespace Pexil.Game;

/// <summary>Pictured characters as boxes and presents show them. A character's name is the address of its template.</summary>
public static class CharacterPictures
{
    public static string AddressOf(string name) => "characters/" + name;

    /// <summary>Whoever adds a character may have forgotten its drawing, or called it otherwise.</summary>
    public static FileNotFoundException Missing(string name) => new($"There is no drawing assets/pictures/{AddressOf(name)}.svg");

    internal static SceneObject? MakeTemplate(string name)
    {
        if (Assets.Find<Picture>(AddressOf(name)) is not { } picture) return null;
        var renderer = SceneObject.NewTemplate(name).Add<PictureRenderer>();
        renderer.ShowWithin(Assets.Need<PictureRenderer>("map/character_icon").Size, picture);
        return renderer.Owner;
    }
}
