using System.Globalization;
using System.Text;

namespace Pexil.Config;

/// <summary>A small store of named texts in one file of the data folder, written when asked.</summary>
public class LocalStorage : IDisposable
{
    public const string FileExtension = "bytes";

    private static readonly ILog Log = LogFactory.Create(typeof(LocalPrefs));
    private readonly FileWriter writer = new();
    private readonly List<string> unread = [];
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

    /// <summary>
    /// Writes the file if something changed; after a failure the next save tries again. While the game plays, no frame waits for
    /// the disk, and a failure shows at the next save; once it is paused, this returns when the disk has it.
    /// </summary>
    public virtual bool Save(bool noBackupFlag = true)
    {
        if (!writer.IsWriting || Stage.IsPaused) EndWriting();
        if (unchanged) return true;
        foreach (var file in unread.ToArray()) LoadData(file);
        // What an earlier run saved is not replaced before it has been read.
        if (unread.Contains(LocalUri)) return false;
        writer.Begin(LocalUri, Convert.ToBase64String(Encoding.UTF8.GetBytes(Container.SaveToString())));
        unchanged = true;
        if (Stage.IsPaused) EndWriting();
        return unchanged;
    }

    /// <summary>Waits for the disk.</summary>
    private protected void EndWriting()
    {
        if (writer.End() is not { } problem) return;
        Log.Error(problem, "save");
        unchanged = false;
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

    /// <summary>Adds what a file holds and the store lacks. A damaged one is reported and set aside; one that cannot be opened is tried again before a save.</summary>
    protected void LoadData(string filePath)
    {
        try
        {
            var isSecondTry = unread.Remove(filePath);
            if (Files.ReadText(filePath, patience: isSecondTry ? 0 : 0.3) is not { } text) return;
            var read = new StringDictionaryData();
            if (!read.LoadFromString(Encoding.UTF8.GetString(Convert.FromBase64String(text)))) throw new FormatException("It holds no list of keys and values");
            foreach (var (key, value) in read.data) Container.data.TryAdd(key, value);
        }
        catch (Exception e) when (Files.IsClosed(e))
        {
            unread.Add(filePath);
            Report.Warning("{0} cannot be opened: {1}", filePath, e.Message);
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
