namespace Pexil.Game;

/// <summary>What one state does when the game enters or leaves it.</summary>
public abstract class AppStateObject
{
    public virtual void Enter() { }
    public virtual void Exit() { }
}

public sealed class NullStateObject : AppStateObject;

public sealed class LogoStateObject : AppStateObject;

/// <summary>A state that shows a scene.</summary>
public abstract class SceneStateObject(SceneLoader sceneLoader, PexilSceneName scene) : AppStateObject
{
    public sealed override void Enter() => sceneLoader.Load(scene, withFade: true);
}

public sealed class LobbyStateObject(SceneLoader sceneLoader) : SceneStateObject(sceneLoader, PexilSceneName.PexilLobby);

public sealed class MiniGameStateObject(SceneLoader sceneLoader) : SceneStateObject(sceneLoader, PexilSceneName.PexilMiniGame);

public sealed class MetaMiniGameStateObject(SceneLoader sceneLoader) : SceneStateObject(sceneLoader, PexilSceneName.PexilMiniGame);

public sealed class MetaLobbyStateObject(SceneLoader sceneLoader) : SceneStateObject(sceneLoader, PexilSceneName.MetaLobby);

public sealed class MetaStoryStateObject(SceneLoader sceneLoader) : SceneStateObject(sceneLoader, PexilSceneName.MetaStory);

public sealed class MetaIntroStateObject(SceneLoader sceneLoader) : SceneStateObject(sceneLoader, PexilSceneName.MetaIntro);
