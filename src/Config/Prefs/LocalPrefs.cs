namespace Pexil.Config;

public interface ILocalPrefs
{
    void Reset();
    bool Save(bool noBackupFlag);
    string? GetBy(string? key);
    void SetBy(string? key, string value);
    float GetFloat(string key, float @default);
    void SetFloat(string key, float value);
    int GetInt(string key, int @default);
    void SetInt(string key, int value);
    bool HasKey(string key);
    string[] Keys();
    void DeleteKey(string key);
}

/// <summary>The toolkit's own values that survive restarts: counters, flags, identifiers. After a change the caller saves them.</summary>
public sealed class LocalPrefs : LocalStorage, ILocalPrefs
{
    private const string FileName = "ovlocalprefs";

    // Names that earlier builds gave the file; what they hold is found again.
    private const string ToolKitSaveFileName = "vemo.toolkit.preferences.local.localprefs";
    private const string LegacyFileName = "vemo.legacy.localprefs.localprefs";

    // Lazy, so that a second thread waits while the first one still reads the file.
    private static Lazy<LocalPrefs> storage = null!;

    static LocalPrefs() => Statics.Begin(() => storage = new(static () => new()));

    private LocalPrefs() : base(FileName)
    {
        string[] localFiles = [FileOf(FileName) + " ", FileOf(LegacyFileName), FileOf(LegacyFileName) + " ", FileOf(ToolKitSaveFileName), FileOf(ToolKitSaveFileName) + " "];
        foreach (var file in localFiles) LoadData(file);
    }

    public static LocalPrefs Storage => storage.Value;

    public static new void Reset() => ((LocalStorage)Storage).Reset();
    public static new bool Save(bool noBackupFlag = true) => ((LocalStorage)Storage).Save(noBackupFlag);
    public static new string? GetBy(string? key) => ((LocalStorage)Storage).GetBy(key);
    public static new void SetBy(string? key, string value) => ((LocalStorage)Storage).SetBy(key, value);
    public static new bool GetValue<T>(string key, ref T value) => ((LocalStorage)Storage).GetValue(key, ref value);
    public static new void SetValue<T>(string key, T value) => ((LocalStorage)Storage).SetValue(key, value);
    public static new bool GetFloat(string key, ref float value) => ((LocalStorage)Storage).GetFloat(key, ref value);
    public static new float GetFloat(string key, float @default = 0) => ((LocalStorage)Storage).GetFloat(key, @default);
    public static new void SetFloat(string key, float value) => ((LocalStorage)Storage).SetFloat(key, value);
    public static new bool GetInt(string key, ref int value) => ((LocalStorage)Storage).GetInt(key, ref value);
    public static new int GetInt(string key, int @default = 0) => ((LocalStorage)Storage).GetInt(key, @default);
    public static new void SetInt(string key, int value) => ((LocalStorage)Storage).SetInt(key, value);
    public static new bool HasKey(string key) => ((LocalStorage)Storage).HasKey(key);
    public static new string[] Keys() => ((LocalStorage)Storage).Keys();
    public static new void DeleteKey(string key) => ((LocalStorage)Storage).DeleteKey(key);

    void ILocalPrefs.Reset() => base.Reset();
    bool ILocalPrefs.Save(bool noBackupFlag) => base.Save(noBackupFlag);
    string? ILocalPrefs.GetBy(string? key) => base.GetBy(key);
    void ILocalPrefs.SetBy(string? key, string value) => base.SetBy(key, value);
    float ILocalPrefs.GetFloat(string key, float @default) => base.GetFloat(key, @default);
    void ILocalPrefs.SetFloat(string key, float value) => base.SetFloat(key, value);
    int ILocalPrefs.GetInt(string key, int @default) => base.GetInt(key, @default);
    void ILocalPrefs.SetInt(string key, int value) => base.SetInt(key, value);
    bool ILocalPrefs.HasKey(string key) => base.HasKey(key);
    string[] ILocalPrefs.Keys() => base.Keys();
    void ILocalPrefs.DeleteKey(string key) => base.DeleteKey(key);
}
