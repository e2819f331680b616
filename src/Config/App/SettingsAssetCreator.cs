namespace Pexil.Config;

public static class SettingsAssetCreator
{
    /// <summary>The asset of that type at the path, or a new one with its defaults.</summary>
    public static T CreateFromResources<T>(string relativePath, string assetName) where T : DataAsset, new()
    {
        try
        {
            return Assets.Find<T>(relativePath + assetName) ?? new T();
        }
        catch (ContentException e)
        {
            Report.Exception(e, assetName);
            return new T();
        }
    }
}
