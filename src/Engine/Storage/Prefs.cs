using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>Named numbers and texts that outlive the run. A change is saved at the end of its frame.</summary>
public static class Prefs
{
    /// <summary>Under a key with this ending stays what nobody could read under the key itself.</summary>
    public const string Unreadable = "_unreadable";

    private static Lazy<SavedValues> values = null!;

    static Prefs() => Statics.Begin(() => values = Open());

    private static SavedValues Values => values.Value;

    public static bool Has(string key) => Read(key) is not null;

    // A value of another kind gives the caller's default.
    public static int Get(string key, int defaultValue) => Read(key) is long value ? (int)value : defaultValue;
    public static float Get(string key, float defaultValue) => Read(key) switch { double value => (float)value, float value => value, _ => defaultValue };
    public static string Get(string key, string defaultValue) => Read(key) as string ?? defaultValue;

    /// <summary>A text as it stands, or whatever only a later version understands, written out.</summary>
    public static string GetRaw(string key) => Raw(Values.Get(key));

    /// <summary>A text as the file's copy has it, for whoever finds damage in the text itself.</summary>
    public static string GetCopy(string key) => Raw(Values.GetCopy(key));

    public static void Set(string key, int value) => Values.Set(key, value);
    public static void Set(string key, float value) => Values.Set(key, value);
    public static void Set(string key, string value) => Values.Set(key, value);

    public static void Delete(string key) => Values.Remove(key);

    /// <inheritdoc cref="SavedValues.Save"/>
    public static bool Save() => Values.Save();

    /// <inheritdoc cref="SavedValues.JoinBy"/>
    public static void JoinBy(string key, Func<string, string, string, string> join) =>
        Values.JoinBy(key, (saved, lastKnown, current) => join(Raw(saved), Raw(lastKnown), Raw(current)));

    // Whichever thread asks first reads the file.
    private static Lazy<SavedValues> Open() => new(static () => new(Path.Combine(Device.DataFolder, "values.json"), new JsonForm()) { AutoSave = true });

    private static string Raw(JToken? value) => value is null ? "" : value.Type == JTokenType.String ? (string)value! : value.ToString(Formatting.None);

    // What only a later version understands counts as absent. It stays in the file as it stands until somebody sets it.
    private static object? Read(string key) => (Values.Get(key) as JValue)?.Value switch
    {
        long value and (< int.MinValue or > int.MaxValue) => null,
        double value when !float.IsFinite((float)value) => null,
        var value => value is long or double or float or string ? value : null,
    };
}
