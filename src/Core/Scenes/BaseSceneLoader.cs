namespace Pexil.Core;

/// <summary>What all scene loaders share: loading at once, and telling of each step.</summary>
public abstract class BaseSceneLoader : ISceneLoader
{
    public event EventHandler<SceneEventArgs>? OnLoaded;
    public event EventHandler<SceneEventArgs>? OnPreloadedStarted;
    public event EventHandler<SceneEventArgs>? OnUnloaded;

    public string? RequestedPreloadScene { get; protected set; }

    public Scene LoadScene(string scene, SceneMode mode = SceneMode.Single, Action? onSuccess = null)
    {
        var load = Scenes.Load(scene, mode, buildsNow: true);
        Loaded(scene, onSuccess);
        return load.Scene;
    }

    public abstract Task<Scene?> LoadSceneAsync(string scene, SceneMode mode = SceneMode.Single, Action? onSuccess = null);
    public abstract Task<Scene?> PreloadSceneAsync(string scene, Action? onSuccess = null);
    public abstract Scene? StartPreloaded(Action? onSuccess = null);
    public abstract Task UnloadSceneAsync();

    protected Scene? Loaded(string scene, Action? onSuccess)
    {
        onSuccess?.Invoke();
        OnLoaded?.Invoke(this, new(scene));
        return Scenes.Find(scene);
    }

    /// <summary>Lets a held scene begin.</summary>
    protected Scene? Release(SceneLoad preloaded, Action? onSuccess)
    {
        preloaded.MayActivate = true;
        onSuccess?.Invoke();
        OnPreloadedStarted?.Invoke(this, new(RequestedPreloadScene!));
        return preloaded.Scene;
    }

    protected void Close(Scene scene)
    {
        Scenes.Close(scene);
        OnUnloaded?.Invoke(this, new(RequestedPreloadScene!));
    }

    protected Scene Opened(string? scene) =>
        Scenes.Find(scene ?? "") ?? throw new InvalidOperationException($"The scene '{scene}' is not loaded");
}
