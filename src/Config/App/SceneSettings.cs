namespace Pexil.Config;

public sealed class SceneSettings : DataAsset
{
    public const int logoIndex = 0;

    public int mainIndex = 1;
    public int bannerIndex = -1;

    /// <summary>The scenes by index.</summary>
    public List<string> scenes = [];

    public static string assetFullName => PrjSettings.GetAssetNameToActivePlatform(nameof(SceneSettings));

    /// <summary>The platform's asset, or a default one.</summary>
    public static SceneSettings GetSceneSettings() => SettingsAssetCreator.CreateFromResources<SceneSettings>(PrjSettings.SubPath, assetFullName);
}
