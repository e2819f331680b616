namespace Pexil.Game;

/// <summary>Holds what plays, switched off until the game starts.</summary>
public sealed class GameplayStarter : Component
{
    public List<SceneObject> GameplayObjects = [];

    public void StartGame()
    {
        foreach (var o in GameplayObjects) o.IsOn = true;
    }
}
