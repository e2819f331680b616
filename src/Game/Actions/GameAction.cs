namespace Pexil.Game;

/// <summary>An action on one object: the machine's own, unless the graph names another.</summary>
public abstract class GameAction : MachineAction
{
    public In<SceneObject> Target = new();

    /// <summary>Null, if the object has gone.</summary>
    protected SceneObject? Object => Target.IsSet ? Target.Value : Owner.Live();

    protected static Camera? MainCamera => Camera.Main;
}
