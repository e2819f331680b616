namespace Pexil.Config;

public sealed class SceneSettings : DataAsset
{
    public const int logoIndex = 0;

    public int mainIndex = 1;
    public int bannerIndex = -1;

    /// <summary>The scenes by index.</summary>
    public List<string> scenes = [];

    /// <summary>The platform's asset, or a default one.</summary>
    public static SceneSettings GetSceneSettings() =>
        SettingsAssetCreator.CreateFromResources<SceneSettings>(PrjSettings.SubPath, PrjSettings.GetAssetNameToActivePlatform(nameof(SceneSettings)));
}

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

public static class SettingsAssetCreator
{
    /// <summary>The asset of that type at the path, or a new one with its defaults.</summary>
    public static T CreateFromResources<T>(string relativePath, string assetName) where T : DataAsset, new()
    {
        try
        {
            return Assets.Find<DataAsset>(relativePath + assetName) as T ?? new T();
        }
        catch (ContentException e)
        {
            Report.Exception(e, assetName);
            return new T();
        }
    }
}
