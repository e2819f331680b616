using System.Collections;

namespace Pexil.Core;

/// <summary>
/// Loads scenes through the catalogue of assets. <see cref="PreloadSceneAsync"/> ends once the scene is built, and only then can
/// <see cref="StartPreloaded"/> start it.
/// </summary>
public sealed class CatalogSceneLoader(RoutineRunner routineRunner) : BaseSceneLoader
{
    private SceneLoad? preloaded;
    private bool isReadyToActivate;

    public override async Task<Scene?> LoadSceneAsync(string scene, SceneMode mode = SceneMode.Single, Action? onSuccess = null)
    {
        var load = Scenes.Load(scene, mode);
        await WaitInRoutine(() => load.Task.IsCompleted);
        await load.Task;
        return Loaded(scene, onSuccess);
    }

    public override async Task<Scene?> PreloadSceneAsync(string scene, Action? onSuccess = null)
    {
        var load = Scenes.Load(scene, SceneMode.Additive);
        load.MayActivate = false;
        (RequestedPreloadScene, preloaded, isReadyToActivate) = (scene, load, false);
        await WaitInRoutine(() => load.IsBuilt || load.Task.IsFaulted);
        if (load.Task.IsFaulted) await load.Task;
        isReadyToActivate = true;
        onSuccess?.Invoke();
        return load.Scene;
    }

    public override Scene? StartPreloaded(Action? onSuccess = null)
    {
        if (!isReadyToActivate) return null;
        isReadyToActivate = false;
        return Release(preloaded!, onSuccess);
    }

    public override async Task UnloadSceneAsync()
    {
        var scene = Opened(preloaded?.Name);
        preloaded = null;
        await WaitInRoutine(() => true);
        Close(scene);
    }

    /// <summary>Ends in a later frame.</summary>
    private Task WaitInRoutine(Func<bool> isDone)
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
