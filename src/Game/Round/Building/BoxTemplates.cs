namespace Pexil.Game;

/// <summary>The boxes "PEX_letters_colour": the drawing, its shadow on the ground, and the stamp with a slot for each letter.</summary>
internal static class BoxTemplates
{
    // Where the drawings have their window, from the box's middle.
    private const float WindowHeight = -33, WindowEdge = 62;

    public static SceneObject? Make(string name)
    {
        if (Assets.Find<Picture>("scenes/round/" + name) is not { } drawing || name.Split('_') is not [_, var count, _]) return null;
        var root = SceneObject.NewTemplate(name);
        new SceneObject("Picture", root.Transform).Add<PictureRenderer>().Picture = drawing;

        var ground = new SceneObject(RoundNames.Ground, root.Transform) { IsOn = false };
        ground.Transform.LocalPosition = new(0, -drawing.Size.Y / 2 + 4, 5);
        var shade = ground.Add<PictureRenderer>();
        (shade.Picture, shade.Size) = (Assets.Need<Picture>("scenes/round/ten_box"), new(drawing.Size.X, 48));

        var stamp = new SceneObject(RoundNames.Stamp, root.Transform);
        stamp.Transform.LocalPosition = new(0, WindowHeight, -10);
        stamp.Add<MeshFilter>();
        stamp.Add<MeshRenderer>().SharedMaterial = Paper;
        stamp.Add<StateMachine>().Graph = Assets.Need<MachineGraph>("PexilGame_StampBehavior");
        var letters = int.Parse(count, System.Globalization.CultureInfo.InvariantCulture);
        var room = (drawing.Size.X - 2 * WindowEdge) / letters;
        for (var i = 0; i < letters; i++)
            new SceneObject(RoundNames.Slot + (i + 1), stamp.Transform).Transform.LocalPosition = new((i - (letters - 1) / 2f) * room, 0, 0);
        return root;
    }

    private static Material Paper => new("Unlit/Transparent") { MainTexture = Assets.Need<Picture>("scenes/round/marka") };
}
