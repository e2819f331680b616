namespace Pexil.Core;

public sealed class SceneEventArgs(string sceneName) : EventArgs
{
    public string SceneName => sceneName;
}

/// <summary>Loads, prepares and unloads scenes and tells of each step.</summary>
public interface ISceneLoader
{
    /// <summary>The scene last asked for by <see cref="PreloadSceneAsync"/>.</summary>
    string? RequestedPreloadScene { get; }

    event EventHandler<SceneEventArgs>? OnLoaded;
    event EventHandler<SceneEventArgs>? OnPreloadedStarted;
    event EventHandler<SceneEventArgs>? OnUnloaded;

    /// <summary>Gives the scene with all its objects, which wake at the end of this frame. One that cannot be read fails here.</summary>
    Scene LoadScene(string scene, SceneMode mode = SceneMode.Single, Action? onSuccess = null);

    Task<Scene?> LoadSceneAsync(string scene, SceneMode mode = SceneMode.Single, Action? onSuccess = null);

    /// <summary>Loads beside the present scenes and holds the new one back.</summary>
    Task<Scene?> PreloadSceneAsync(string scene, Action? onSuccess = null);

    /// <summary>Lets the held scene begin; null if none is held.</summary>
    Scene? StartPreloaded(Action? onSuccess = null);

    Task UnloadSceneAsync();
}
