using System.Globalization;
using System.Text;

namespace Pexil.Config;

/// <summary>A small store of named texts in one file of the data folder, written when asked.</summary>
public class LocalStorage : IDisposable
{
    public const string FileExtension = "bytes";

    private static readonly ILog Log = LogFactory.Create(typeof(LocalPrefs));
    private bool unchanged = true;

    public LocalStorage(string saveFileName, bool autoSave = false)
    {
        SaveFileName = saveFileName;
        LoadData(LocalUri);
        AutoSave = autoSave;
    }

    public string SaveFileName { get; }
    public StringDictionaryData Container { get; private set; } = new();

    /// <summary>Every change is saved at once.</summary>
    public bool AutoSave { get; set; }

    public static string PersistentDataPath => Device.DataFolder;
    public string LocalUri => FileOf(SaveFileName);

    protected static string FileOf(string name) => $"{PersistentDataPath}/{name}.{FileExtension}";

    public virtual void Dispose()
    {
        Save();
        GC.SuppressFinalize(this);
    }

    public virtual void Reset()
    {
        Container = new();
        unchanged = false;
        Save();
    }

    /// <summary>Writes the file if something changed; after a failure the next save tries again.</summary>
    public virtual bool Save(bool noBackupFlag = true)
    {
        if (unchanged) return true;
        try
        {
            Files.WriteText(LocalUri, Convert.ToBase64String(Encoding.UTF8.GetBytes(Container.SaveToString())));
            return unchanged = true;
        }
        catch (Exception e)
        {
            Log.Error(e, "save");
            return false;
        }
    }

    public virtual string? GetBy(string? key) => string.IsNullOrEmpty(key) ? null : Container.data.GetValueOrDefault(key);

    public virtual void SetBy(string? key, string value)
    {
        if (string.IsNullOrEmpty(key)) return;
        if (unchanged && Container.data.TryGetValue(key, out var stored) && stored == value) return;
        unchanged = false;
        Container.data[key] = value;
        TryAutoSave();
    }

    public bool GetFloat(string key, ref float value)
    {
        const NumberStyles style = NumberStyles.AllowLeadingWhite | NumberStyles.AllowTrailingWhite
            | NumberStyles.AllowLeadingSign | NumberStyles.AllowDecimalPoint | NumberStyles.AllowExponent;
        if (!float.TryParse(GetBy(key), style, CultureInfo.InvariantCulture, out var number)) return false;
        value = number;
        return true;
    }

    public virtual float GetFloat(string key, float @default = 0)
    {
        GetFloat(key, ref @default);
        return @default;
    }

    // Seven digits, as every build has written them.
    public virtual void SetFloat(string key, float value) => SetBy(key, value.ToString("G7", CultureInfo.InvariantCulture));

    public bool GetInt(string key, ref int value)
    {
        if (!int.TryParse(GetBy(key), NumberStyles.Integer, CultureInfo.InvariantCulture, out var number)) return false;
        value = number;
        return true;
    }

    public virtual int GetInt(string key, int @default = 0)
    {
        GetInt(key, ref @default);
        return @default;
    }

    public virtual void SetInt(string key, int value) => SetBy(key, value.ToString(CultureInfo.InvariantCulture));

    public bool GetValue<T>(string key, ref T value)
    {
        if (GetBy(key) is not { } text) return false;
        try
        {
            value = (T)Convert.ChangeType(text, typeof(T), CultureInfo.InvariantCulture);
            return true;
        }
        catch (Exception e) when (e is FormatException or InvalidCastException or OverflowException)
        {
            Log.Error($"Invalid cast GetValue {text}");
            return false;
        }
    }

    /// <summary>The next save writes the file, also if the value was there already.</summary>
    public void SetValue<T>(string key, T value)
    {
        unchanged = false;
        SetBy(key, Convert.ToString(value, CultureInfo.InvariantCulture) ?? "");
    }

    public virtual bool HasKey(string key) => Container.data.ContainsKey(key);

    public virtual string[] Keys() => [.. Container.data.Keys];

    public virtual void DeleteKey(string key)
    {
        if (!Container.data.Remove(key)) return;
        unchanged = false;
        TryAutoSave();
    }

    /// <summary>Adds what a file holds and the store lacks. An unreadable file is reported and left alone.</summary>
    protected void LoadData(string filePath)
    {
        try
        {
            if (Files.ReadText(filePath) is not { } text) return;
            var read = new StringDictionaryData();
            if (!read.LoadFromString(Encoding.UTF8.GetString(Convert.FromBase64String(text)))) throw new FormatException("It holds no list of keys and values");
            foreach (var (key, value) in read.data) Container.data.TryAdd(key, value);
        }
        catch (Exception e)
        {
            Report.Exception(e, filePath);
            Files.SetAside(filePath);
        }
    }

    private void TryAutoSave()
    {
        if (!unchanged && AutoSave) Save();
    }
}
