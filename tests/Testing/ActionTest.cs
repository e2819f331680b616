using Pexil.Game;

namespace Pexil.Testing;

/// <summary>Runs single actions of which graphs build a scene's behaviour, on the object "bear_2(Clone)" below "Parent".</summary>
public abstract class ActionTest : GamePlay
{
    protected readonly SceneObject parent = new("Parent"), thing;
    protected readonly Camera camera;

    /// <param name="withServices">Whether the actions need the game's own texts and services.</param>
    protected ActionTest(bool withServices = false)
    {
        if (withServices)
        {
            // The folder of graphs is the test's own then.
            TakeAway("machines/PexilGame_BurstBehavior.json");
            Launcher.Prepare();
        }

        camera = AddCamera();
        thing = new("bear_2(Clone)", parent.Transform);
        if (!withServices) Asset("machines/globals.json", "{}");
    }

    /// <summary>The events "ONE" and "TWO" lead to states of these names.</summary>
    protected StateMachine Run(string action, string variables = "")
    {
        Asset("machines/test.json", $$"""
            { "variables": { "self": null, "text": "", "place": [0, 0, 0], "right": false, "bottom": false, "free": false, "x": 0.0, "all": ["a", "b", "c", "d"] {{variables}} },
              "states": [ { "name": "Do", "actions": [ { {{action}} } ], "on": { "ONE": "One", "TWO": "Two" } }, { "name": "One" }, { "name": "Two" } ] }
            """);
        var machine = thing.Add<StateMachine>();
        machine.Graph = Assets.Need<MachineGraph>("test");
        machine.Set("self", thing);
        Frames();
        return machine;
    }
}
