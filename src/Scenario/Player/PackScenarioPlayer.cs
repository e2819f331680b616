namespace Pexil.Scenarios;

/// <summary>
/// Runs scripts that come in packs from outside. They may show, hide, animate and wait, and touch nothing but what came with them:
/// no setting, no variable and no button of the game.
/// </summary>
public sealed class PackScenarioPlayer : ScenarioPlayer
{
    private static readonly HashSet<string> Harmless = ["anim", "show", "hide", "setactive", "wait", "nested", "if"];

    /// <summary>What came with the script lies below this: the player's own object, unless whoever shows the pack names another.</summary>
    [NotStored] public SceneObject? Root;

    internal override IReadOnlySet<string> Commands => Harmless;

    internal override bool MayTouch(EngineObject o) =>
        o.ToSceneObject() is { } thing && thing.Transform.HasParent((Root ?? Owner).Transform, checkSelf: true);
}
