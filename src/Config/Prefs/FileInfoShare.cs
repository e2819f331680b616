namespace Pexil.Config;

/// <summary>Stands in for the plug-in on a desktop: one file, in which every app has its infos. No app is there to hear a broadcast.</summary>
public sealed class FileInfoShare(string applicationId) : IInfoSharePlugin
{
    private static string FilePath => Path.Combine(Device.DataFolder, "SharedPrefs.json");

    public string GetApplicationId() => applicationId;
    public IReadOnlyList<string>? FindRecipients() => null;
    public void Broadcast(IReadOnlyList<string> recipients, string kind, IReadOnlyList<string>? messages) { }
    public IReadOnlyList<string>? GetMessages() => null;
    public void RemoveMessages(int index, int count) { }

    public IReadOnlyList<string> GetCachedInfoNames(bool all) => [.. (Load() ?? []).Keys.Where(id => id != applicationId)];

    public string? GetInfo(string? packageName, string category) => Load()?.GetValueOrDefault(packageName.Or(applicationId))?.GetValueOrDefault(category);

    public IReadOnlyList<string> GetInfoCategories(string packageName) => [.. (Load()?.GetValueOrDefault(packageName) ?? []).Keys];

    // There are no copies: the others' infos are read where they wrote them.
    public void RemoveCachedInfos(IReadOnlyList<string> packageNames) { }

    public void SetInfo(string category, string? data)
    {
        // A file that another program holds is not replaced.
        if (Load() is not { } infos) return;
        infos.TryAdd(applicationId, []);
        if (data is null) infos[applicationId].Remove(category);
        else infos[applicationId][category] = data;
        try
        {
            Files.WriteText(FilePath, Json.WriteSaved(infos));
        }
        catch (Exception e) when (Files.IsFileError(e))
        {
            Report.Warning("Nothing can be shared with other apps: {0}", e.Message);
        }
    }

    /// <summary>Null, if the file cannot be opened now.</summary>
    private static Dictionary<string, Dictionary<string, string>>? Load()
    {
        try
        {
            return Json.ReadSaved<Dictionary<string, Dictionary<string, string>>>(Files.ReadText(FilePath) ?? "") ?? [];
        }
        catch (Exception e) when (Files.IsFileError(e))
        {
            Report.Warning("What apps share cannot be opened: {0}", e.Message);
            return null;
        }
        catch (Newtonsoft.Json.JsonException e)
        {
            Report.Warning("What apps share cannot be read: {0}", e.Message);
            Files.SetAside(FilePath);
            return [];
        }
    }
}
