namespace Pexil.Scenarios;

/// <summary>
/// Runs scripts that come in packs from outside. They may show, hide, animate and wait, and touch nothing but what came with them:
/// no setting, no variable and no button of the game.
/// </summary>
public sealed class PackScenarioPlayer : ScenarioPlayer, IPackable
{
    private static readonly HashSet<string> Harmless = ["anim", "show", "hide", "setactive", "wait", "nested", "if"];

    /// <summary>What else came with the script lies below this, if the player does not stand above all of it.</summary>
    [NotStored] public SceneObject? Root;

    internal override IReadOnlySet<string> Commands => Harmless;

    /// <summary>A pack whose script asks for more is refused as a whole, before any line of it runs.</summary>
    public string? FindFault() => FindRefused() is { } line ? $"a script from a pack may not say '{line}'" : null;

    internal override bool MayTouch(EngineObject o) =>
        o.ToSceneObject() is { } thing && (IsBelow(thing, Owner) || Root is not null && IsBelow(thing, Root));

    private static bool IsBelow(SceneObject thing, SceneObject top) => thing.Transform.HasParent(top.Transform, checkSelf: true);
}
