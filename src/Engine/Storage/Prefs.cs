using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>Named numbers and texts that outlive the run. A change is saved at the end of its frame.</summary>
public static class Prefs
{
    private static SavedValues? values;

    static Prefs() => Statics.OnReset(() => values = null);

    private static SavedValues Values => values ??= new(Path.Combine(Device.DataFolder, "values.json"), new JsonForm()) { AutoSave = true };

    public static bool Has(string key) => Read(key) is not null;

    // A value of another kind gives the caller's default.
    public static int Get(string key, int or) => Read(key) is long value ? (int)value : or;
    public static float Get(string key, float or) => Read(key) switch { double value => (float)value, float value => value, _ => or };
    public static string Get(string key, string or) => Read(key) as string ?? or;

    /// <summary>A text as it was before the last save, for one in which somebody finds damage.</summary>
    public static string GetBefore(string key) => (string?)(Values.GetBefore(key) as JValue) ?? "";

    public static void Set(string key, int value) => Values.Set(key, value);
    public static void Set(string key, float value) => Values.Set(key, value);
    public static void Set(string key, string value) => Values.Set(key, value);

    public static void Delete(string key) => Values.Remove(key);

    /// <inheritdoc cref="SavedValues.Save"/>
    public static bool Save() => Values.Save();

    /// <summary>How an earlier run's text and this one's become one, if the file could not be opened at the start.</summary>
    public static void JoinBy(string key, Func<string, string, string> join) =>
        Values.JoinBy(key, (earlier, now) => earlier.Type == JTokenType.String && now.Type == JTokenType.String ? join((string)earlier!, (string)now!) : now);

    // What only a later version understands counts as absent. It stays in the file as it stands until somebody sets it.
    private static object? Read(string key) => (Values.Get(key) as JValue)?.Value switch
    {
        long value and (< int.MinValue or > int.MaxValue) => null,
        double value when !float.IsFinite((float)value) => null,
        var value => value is long or double or float or string ? value : null,
    };
}
