namespace Pexil.CrossPromo;

/// <summary>Where a list lies: under one name on the device and in the game, and in the storage with a file for each version.</summary>
public sealed class ListAddress(string kind, int revision)
{
    private readonly string assetName = $"{OrunAppStore.std.AutoDetect()}-{kind}-{revision}";

    public string ResourceName => $"svc-cross-promotion/{assetName}";
    public string LocalUri => $"{Device.DataFolder}/{ResourceName}.json";

    /// <summary>Without an app's tag: the list that all apps share.</summary>
    public string BuildRemoteABUri(int version, string appTag) =>
        $"{Client.AppConfigContainer}/{AppConfig.BuildModeContainer}/{(appTag == "" ? "" : appTag + "/")}{assetName}-{version}.json";
}
