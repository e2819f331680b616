namespace Pexil.Game;

/// <summary>
/// A pictured character as a round needs it: child 0 the picture, a part for each group of the drawing that has an id;
/// child 1 the places where the parts wait; child 2 what the character does when it is whole.
/// </summary>
internal static class CharacterTemplates
{
    public static SceneObject? Make(string name)
    {
        if (Assets.Find<Picture>(CharacterPictures.AddressOf(name)) is not { } picture) return null;
        var root = SceneObject.NewTemplate(name);

        var body = new SceneObject(name, root.Transform);
        picture.Open(body.Transform);
        body.Add<StateMachine>();
        var clips = body.Add<ClipPlayer>();

        var parts = body.Transform.Children.ToArray();
        new SceneObject("Parts", root.Transform).Add<Detali_Storing>().Store(
            [.. parts.Select(p => p.Name)], [.. parts.Select((_, i) => WaitingPlace(i))]);

        var scenario = new SceneObject("Scenario", root.Transform) { IsOn = false };
        Assets.Need<CharacterPerformances>(nameof(CharacterPerformances)).Prepare(body, scenario);
        // The clip moves the joints, which exist only now.
        if (Assets.Find<AnimationClip>("round/Show") is { } show) clips.Add(show);
        return root;
    }

    /// <summary>Left and right in turn: first low, then high, then between. The graph of the parts moves these places into the picture.</summary>
    private static Vector3 WaitingPlace(int number) => new(number % 2 == 0 ? -3000 : 3000, (number / 2 % 3) switch { 0 => -3000, 1 => 3000, _ => 0 }, -1000);
}
