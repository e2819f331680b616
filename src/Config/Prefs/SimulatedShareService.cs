namespace Pexil.Config;

/// <summary>
/// Shared texts in a file of the user's, for development on a desktop. This build shares by <see cref="AndroidShareService"/>: here
/// only the file can be read and written.
/// </summary>
public sealed class SimulatedShareService : ISharedPrefs
{
    private static string FilePath => Path.Combine(
        Environment.GetFolderPath(Environment.SpecialFolder.LocalApplicationData, Environment.SpecialFolderOption.DoNotVerify), "Vemo", "SharedPrefs.json");

    public void Set(string key, string? value) => throw new NotSupportedException();
    public string? GetBy(string key) => throw new NotSupportedException();
    public void DeleteKey(string key) => throw new NotSupportedException();
    public void Clear() => throw new NotSupportedException();

    public static void Save(StringDictionaryData data) => Files.WriteText(FilePath, data.SaveToString());

    /// <summary>An empty record, if there is no file.</summary>
    public static StringDictionaryData Load() => Files.ReadText(FilePath) is { } text ? StringDictionaryData.CreateFromString(text) : new();
}
