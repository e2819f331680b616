using System.Collections;

namespace Pexil.Core;

/// <summary>Loads scenes through the catalogue of assets. A scene that was prepared may start only when it is ready, and the preparation ends before that.</summary>
public sealed class CatalogSceneLoader(RoutineRunner routineRunner) : ISceneLoader
{
    private SceneLoad? held;
    private bool isReadyToActivate;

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
        var load = Pexil.Engine.Scenes.Load(scene, mode);
        await Hosted(() => load.Task.IsCompleted);
        var loaded = await load.Task;
        onSuccess?.Invoke();
        OnLoaded?.Invoke(this, new(scene));
        return loaded;
    }

    public async Task<Scene?> PreloadSceneAsync(string scene, Action? onSuccess = null)
    {
        var load = Pexil.Engine.Scenes.Load(scene, SceneMode.Additive);
        load.MayActivate = false;
        (RequestedPreloadScene, held, isReadyToActivate) = (scene, load, false);
        await Hosted(() => true);
        isReadyToActivate = true;
        onSuccess?.Invoke();
        return Pexil.Engine.Scenes.Find(scene);
    }

    public Scene? StartPreloaded(Action? onSuccess = null)
    {
        if (!isReadyToActivate) return null;
        held!.MayActivate = true;
        isReadyToActivate = false;
        onSuccess?.Invoke();
        OnPreloadedStarted?.Invoke(this, new(RequestedPreloadScene!));
        return Pexil.Engine.Scenes.Find(held.Name);
    }

    public async Task UnloadSceneAsync()
    {
        var scene = Pexil.Engine.Scenes.Find(held?.Name ?? "") ?? throw new InvalidOperationException($"The scene '{RequestedPreloadScene}' is not loaded");
        held = null;
        await Hosted(() => true);
        Pexil.Engine.Scenes.Close(scene);
        OnUnloaded?.Invoke(this, new(RequestedPreloadScene!));
    }

    /// <summary>Ends in a later frame.</summary>
    private Task Hosted(Func<bool> isDone)
    {
        var done = new TaskCompletionSource();
        routineRunner.Run(Watch());
        return done.Task;

        IEnumerator Watch()
        {
            do yield return null;
            while (!isDone());
            done.SetResult();
        }
    }
}
