namespace Pexil.Core;

/// <summary>
/// Loads scenes by name. <see cref="PreloadSceneAsync"/> ends only once <see cref="StartPreloaded"/>, which may come
/// at any time, has started the scene.
/// </summary>
public sealed class DefaultSceneLoader : BaseSceneLoader
{
    private SceneLoad? preloaded;

    public override async Task<Scene?> LoadSceneAsync(string scene, SceneMode mode = SceneMode.Single, Action? onSuccess = null)
    {
        await Scenes.Load(scene, mode).Task;
        return Loaded(scene, onSuccess);
    }

    public override async Task<Scene?> PreloadSceneAsync(string scene, Action? onSuccess = null)
    {
        var load = Scenes.Load(scene, SceneMode.Additive);
        load.MayActivate = false;
        (RequestedPreloadScene, preloaded) = (scene, load);
        var loaded = await load.Task;
        onSuccess?.Invoke();
        return loaded;
    }

    public override Scene? StartPreloaded(Action? onSuccess = null)
    {
        if (preloaded is not { Task.IsFaulted: false } load) return null;
        preloaded = null;
        return Release(load, onSuccess);
    }

    public override async Task UnloadSceneAsync()
    {
        var scene = Opened(RequestedPreloadScene);
        await Wait.NextFrame();
        Close(scene);
    }
}
