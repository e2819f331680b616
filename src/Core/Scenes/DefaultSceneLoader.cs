namespace Pexil.Core;

/// <summary>Loads scenes by name.</summary>
public sealed class DefaultSceneLoader : ISceneLoader
{
    private SceneLoad? held;

    public event EventHandler<SceneEventArgs>? OnLoaded;
    public event EventHandler<SceneEventArgs>? OnPreloadedStarted;
    public event EventHandler<SceneEventArgs>? OnUnloaded;

    public string? RequestedPreloadScene { get; private set; }

    public Scene? LoadScene(string scene, SceneMode mode = SceneMode.Single, Action? onSuccess = null)
    {
        Pexil.Engine.Scenes.Load(scene, mode);
        onSuccess?.Invoke();
        OnLoaded?.Invoke(this, new(scene));
        return Pexil.Engine.Scenes.Find(scene);
    }

    public async Task<Scene?> LoadSceneAsync(string scene, SceneMode mode = SceneMode.Single, Action? onSuccess = null)
    {
        var loaded = await Pexil.Engine.Scenes.Load(scene, mode).Task;
        onSuccess?.Invoke();
        OnLoaded?.Invoke(this, new(scene));
        return loaded;
    }

    public async Task<Scene?> PreloadSceneAsync(string scene, Action? onSuccess = null)
    {
        var load = Pexil.Engine.Scenes.Load(scene, SceneMode.Additive);
        load.MayActivate = false;
        (RequestedPreloadScene, held) = (scene, load);
        var loaded = await load.Task;
        onSuccess?.Invoke();
        return loaded;
    }

    public Scene? StartPreloaded(Action? onSuccess = null)
    {
        if (held is null) return null;
        var name = held.Name;
        held.MayActivate = true;
        held = null;
        onSuccess?.Invoke();
        OnPreloadedStarted?.Invoke(this, new(RequestedPreloadScene!));
        return Pexil.Engine.Scenes.Find(name);
    }

    public async Task UnloadSceneAsync()
    {
        var scene = Pexil.Engine.Scenes.Find(RequestedPreloadScene ?? "") ?? throw new InvalidOperationException($"The scene '{RequestedPreloadScene}' is not loaded");
        await Wait.NextFrame();
        Pexil.Engine.Scenes.Close(scene);
        OnUnloaded?.Invoke(this, new(RequestedPreloadScene!));
    }
}
