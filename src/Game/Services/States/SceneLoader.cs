namespace Pexil.Game;

/// <summary>The game's scenes; each member is the name of its file.</summary>
public enum PexilSceneName { PexilLogo = 0, PexilLobby = 1, PexilMiniGame = 2, MetaLobby = 3, MetaStory = 4, MetaIntro = 5 }

/// <summary>Loads the game's scenes, behind a fade to white.</summary>
public sealed class SceneLoader
{
    private const float FadeSeconds = 1;

    private readonly Stack<Action> sceneLoadedCallbacks = new();
    private readonly ISceneLoader sceneLoader;
    private int fadedLoads;

    public SceneLoader(ISceneLoader sceneLoader)
    {
        this.sceneLoader = sceneLoader;
        sceneLoader.OnLoaded += (_, _) =>
        {
            while (sceneLoadedCallbacks.TryPop(out var callback)) callback();
        };
    }

    /// <summary>A faded load has not brought its scene, or only a part of it.</summary>
    public event Action<PexilSceneName>? OnFailed;

    /// <summary>Of several loads that fade at the same time only the one asked for last brings its scene.</summary>
    public void Load(PexilSceneName scene, bool withFade)
    {
        var name = scene.ToString();
        // Looked up before the fade, or a missing scene would leave the child before a white screen.
        if (!SceneFiles.Exists(name)) throw new FileNotFoundException($"There is no scene named '{name}'");
        if (!withFade)
        {
            sceneLoader.LoadScene(name);
            return;
        }

        var loadNumber = ++fadedLoads;
        // Where nothing is seen yet, nothing has to be covered slowly.
        FadeService.FadeIn(Camera.Main is null ? 0 : FadeSeconds, Color.White, () =>
        {
            if (loadNumber == fadedLoads) Watch(scene, Scenes.Load(name)).Forget();
        });
    }

    /// <summary>The callback comes with the next load without a fade.</summary>
    public void LoadWithCallback(PexilSceneName scene, Action? callback, bool withFade)
    {
        if (callback is not null) sceneLoadedCallbacks.Push(callback);
        Load(scene, withFade);
    }

    private async Task Watch(PexilSceneName scene, SceneLoad load)
    {
        try
        {
            await load.Task;
        }
        catch
        {
            // The load itself has said why.
            OnFailed?.Invoke(scene);
        }
    }
}

/// <summary>A child never stays before a scene that does not play: the box map comes instead.</summary>
public sealed class BackToMapAfterFailedLoad(AppStateMachine appStateMachine, SceneLoader sceneLoader) : IInitializable
{
    public void Initialize() => sceneLoader.OnFailed += scene =>
    {
        // Without the map there is nowhere else to go: whatever there is shows again.
        if (scene == PexilSceneName.PexilLobby) FadeService.FadeOut(1, Color.White);
        else appStateMachine.ChangeState(AppState.Lobby);
    };
}
