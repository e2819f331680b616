namespace Pexil.Config;

public sealed class SceneSettings : DataAsset
{
    public const int logoIndex = 0;

    public int mainIndex = 1;
    public int bannerIndex = -1;

    /// <summary>The platform's asset, or a default one.</summary>
    public static SceneSettings GetSceneSettings() =>
        SettingsAssetCreator.CreateFromResources<SceneSettings>(PrjSettings.SubPath, PrjSettings.GetAssetNameToActivePlatform(nameof(SceneSettings)));
}

/// <summary>Remembers which scene index is being loaded; the game's own scenes load by name.</summary>
public sealed class AppSceneManager(SceneSettings sceneSettings)
{
    public int loadingSceneIndex { get; private set; }

    public void ResetLoadSceneIndex() => loadingSceneIndex = sceneSettings.mainIndex;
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
