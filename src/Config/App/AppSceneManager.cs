namespace Pexil.Config;

/// <summary>Loads scenes by index and remembers the last one; the game's own scenes load by name.</summary>
public sealed class AppSceneManager(SceneSettings sceneSettings)
{
    private const int FallbackIndex = 1;

    public int loadingSceneIndex { get; private set; }

    public void ResetLoadSceneIndex() => loadingSceneIndex = sceneSettings.mainIndex;

    public void LoadScene() => LoadScene(sceneSettings.mainIndex);

    public void LoadScene(int sceneIndex)
    {
        loadingSceneIndex = sceneIndex < 0 ? FallbackIndex : sceneIndex;
        Load(loadingSceneIndex);
    }

    /// <summary>The banner's scene or the main one; not remembered.</summary>
    public void LoadScene(bool loadBanner) => Load(loadBanner ? sceneSettings.bannerIndex : sceneSettings.mainIndex);

    private void Load(int index) => Scenes.Load(
        sceneSettings.scenes.ElementAtOrDefault(index) ?? throw new ArgumentOutOfRangeException(nameof(index), index, "There is no scene of that index"));
}
