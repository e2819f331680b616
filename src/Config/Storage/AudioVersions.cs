namespace Pexil.Config;

/// <summary>Which version of each sound pack belongs to which version of the game.</summary>
public sealed class AudioVersions_r1
{
    public int VersionOfFile;
    public AppBundleVersion[]? VersionsInfo;

    /// <summary>What is wrong with the file: the first thing found, or "".</summary>
    public string ErrorCheck()
    {
        var entries = VersionsInfo ?? [];
        var problem = CheckAppVersions();
        if (problem != "") return problem;
        if (entries.Length == 0) return "Empty version info!!!";
        if (entries.FirstOrDefault(e => e.BundleVersions is null or []) is { } bare) return $"Empty bundle version information for version: {bare.AppVersion}";
        return entries.Select(e => e.CheckBundleNames()).FirstOrDefault(p => p != "") ?? "";
    }

    private string CheckAppVersions()
    {
        var entries = VersionsInfo ?? [];
        foreach (var entry in entries)
        {
            if (string.IsNullOrEmpty(entry?.AppVersion)) return "Empty version field!";
            if (entry.GetAppVersion is not { } version || version < new Version(1, 0)) return $"Version '{entry.AppVersion}' is not correct!";
        }

        return entries.GroupBy(e => e.GetAppVersion).FirstOrDefault(g => g.Count() > 1) is { } same ? $"Version '{same.First().AppVersion}' has copy!" : "";
    }
}

/// <summary>The packs of one version of the game.</summary>
public sealed class AppBundleVersion
{
    public string AppVersion = "";
    public BundleVersions[]? BundleVersions;

    /// <summary>Null, if the text is no version.</summary>
    public Version? GetAppVersion => Version.TryParse(AppVersion, out var version) ? version : null;

    public string CheckBundleNames()
    {
        var names = new HashSet<string>();
        foreach (var bundle in BundleVersions ?? [])
        {
            if (string.IsNullOrEmpty(bundle?.Name)) return "Empty bundle name!";
            if (!bundle.Name.All(c => char.IsAsciiLetterOrDigit(c) || c == '_')) return "'str' Name must contain only letters, numbers and '_'";
            if (!names.Add(bundle.Name)) return $"Bundle with name '{bundle.Name}' has copy!";
        }

        return "";
    }
}

public sealed class BundleVersions
{
    public string Name = "";
    public int Version;
}

/// <summary>The version file that the game brings along.</summary>
public sealed class AudioVersionsEditor : DataAsset
{
    public const string assetName = "AudioBundleSettings";
    public const string subPath = "Settings/";

    public AudioVersions_r1 audioVersions = new();

    public static string assetFullName => PrjSettings.GetAssetNameToActivePlatform(assetName);
    public static AudioVersions_r1 GetVersionConfig => SettingsAssetCreator.CreateFromResources<AudioVersionsEditor>(subPath, assetFullName).audioVersions;
}
