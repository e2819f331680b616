using System.Buffers.Text;
using System.Globalization;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Pexil.Config;

/// <summary>A small store of named texts in one file of the data folder, written when asked.</summary>
public class LocalStorage : IDisposable
{
    public const string FileExtension = "bytes";

    private static readonly ILog Log = LogFactory.CreateFor<LocalPrefs>();
    private readonly SavedValues values;

    public LocalStorage(string saveFileName, bool autoSave = false)
    {
        SaveFileName = saveFileName;
        values = new(LocalUri, new ListForm()) { AutoSave = autoSave };
    }

    public string SaveFileName { get; }

    /// <summary>All texts as they are now.</summary>
    public StringDictionaryData Container => new() { data = Keys().ToDictionary(key => key, key => GetBy(key)!, StringComparer.Ordinal) };

    /// <summary>Every change is saved at once.</summary>
    public bool AutoSave { get => values.AutoSave; set => values.AutoSave = value; }

    public static string PersistentDataPath => Device.DataFolder;
    public string LocalUri => FileOf(SaveFileName);

    /// <summary>A store in a file of its own, which takes nothing over from earlier builds.</summary>
    public static LocalStorage SettingsBy(string file) => new(file);

    protected static string FileOf(string name) => $"{PersistentDataPath}/{name}.{FileExtension}";

    public virtual void Dispose()
    {
        Save();
        GC.SuppressFinalize(this);
    }

    public virtual void Reset()
    {
        values.Clear();
        Save();
    }

    /// <inheritdoc cref="SavedValues.Save"/>
    public virtual bool Save(bool noBackupFlag = true) => values.Save();

    // What is no text was written by a later version: it counts as absent, and stays in the file.
    public virtual string? GetBy(string? key) => string.IsNullOrEmpty(key) ? null : (values.Get(key) as JValue)?.Value as string;

    public virtual void SetBy(string? key, string value)
    {
        if (!string.IsNullOrEmpty(key)) values.Set(key, value);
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
        values.Touch();
        SetBy(key, Convert.ToString(value, CultureInfo.InvariantCulture) ?? "");
    }

    public virtual bool HasKey(string key) => GetBy(key) is not null;

    public virtual string[] Keys() => [.. values.Keys.Where(HasKey)];

    public virtual void DeleteKey(string key)
    {
        if (HasKey(key)) values.Remove(key);
    }

    /// <summary>Saves what has changed, if every change is to be saved at once.</summary>
    public bool TryAutoSave() => AutoSave && Save();

    /// <summary>Adds what an older file holds and the store lacks.</summary>
    protected void LoadData(string filePath) => values.Fill(filePath);

    /// <summary>Two lists side by side, as <see cref="StringDictionaryData"/> writes them, in Base64.</summary>
    private sealed class ListForm : ValueForm
    {
        private const string Names = "_rawKey", Values = "_rawVal";

        public override string Write(IReadOnlyDictionary<string, JToken> values)
        {
            var lists = new Dictionary<string, object> { [Names] = values.Keys, [Values] = values.Values };
            return Convert.ToBase64String(Encoding.UTF8.GetBytes(JsonConvert.SerializeObject(lists, Formatting.Indented)));
        }

        public override bool Read(string text, Dictionary<string, JToken> found, Dictionary<string, JToken> doubtful)
        {
            var bytes = new byte[text.Length];
            var isWhole = Base64.DecodeFromUtf8(Encoding.UTF8.GetBytes(text), bytes, out _, out var count) == System.Buffers.OperationStatus.Done;
            var lists = Walk(Encoding.UTF8.GetString(bytes, 0, count), 2, out var isSound).ToLookup(item => item.Name, item => item.Value);
            foreach (var (name, value) in lists[Names].Zip(lists[Values])) found.TryAdd($"{name}", value);
            return isWhole && isSound && lists[Names].Count() <= lists[Values].Count();
        }
    }
}
