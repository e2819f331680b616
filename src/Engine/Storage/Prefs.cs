using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>Named numbers and texts that outlive the run. A change is saved soon after, and at the end.</summary>
public static class Prefs
{
    private const double SaveAfter = 1;

    private static readonly FileWriter Writer = new();
    private static Dictionary<string, object>? values;
    private static double? changedAt;
    private static bool isUnread, hasComplained;

    static Prefs() => Statics.OnReset(() =>
    {
        Writer.End();
        (values, changedAt, isUnread, hasComplained) = (null, null, false, false);
    });

    private static string File => Path.Combine(Device.DataFolder, "values.json");

    private static Dictionary<string, object> Values => values ??= Load(patience: 0.3);

    public static bool Has(string key) => Values.ContainsKey(key);

    // A value of another kind gives the caller's default.
    public static int Get(string key, int or) => Values.GetValueOrDefault(key) is int value ? value : or;
    public static float Get(string key, float or) => Values.GetValueOrDefault(key) is float value ? value : or;
    public static string Get(string key, string or) => Values.GetValueOrDefault(key) is string value ? value : or;

    public static void Set(string key, int value) => Put(key, value);
    public static void Set(string key, float value) => Put(key, value);
    public static void Set(string key, string value) => Put(key, value);

    public static void Delete(string key)
    {
        if (Values.Remove(key)) changedAt ??= Clock.RealTime;
    }

    /// <summary>
    /// Saves now, and returns when the disk has it. False if the folder cannot be written;
    /// the values then live on in memory and are tried again later.
    /// </summary>
    public static bool Save()
    {
        EndWriting();
        if (changedAt is null) return true;
        BeginWriting();
        EndWriting();
        return changedAt is null;
    }

    /// <summary>Once a frame. A disk may take longer than a frame: another thread waits for it.</summary>
    internal static void SaveIfDue()
    {
        if (Writer.IsWriting) return;
        EndWriting();
        if (changedAt is { } since && Clock.RealTime - since > SaveAfter) BeginWriting();
    }

    private static void BeginWriting()
    {
        // What an earlier run saved is not replaced before it has been read.
        if (isUnread)
            foreach (var (key, value) in Load()) Values.TryAdd(key, value);
        changedAt = isUnread ? Clock.RealTime : null;
        if (!isUnread) Writer.Begin(File, JsonConvert.SerializeObject(Values, Formatting.Indented));
    }

    private static void EndWriting()
    {
        if (Writer.End() is not { } problem) return;
        changedAt ??= Clock.RealTime;
        if (!hasComplained) Report.Error("Nothing can be saved in {0}: {1}", Device.DataFolder, problem.Message);
        hasComplained = true;
    }

    private static void Put(string key, object value)
    {
        if (Values.TryGetValue(key, out var old) && old.Equals(value)) return;
        Values[key] = value;
        changedAt ??= Clock.RealTime;
    }

    private static Dictionary<string, object> Load(double patience = 0)
    {
        try
        {
            var saved = Files.ReadText(File, patience);
            isUnread = false;
            if (saved is not { } text) return [];
            var read = new Dictionary<string, object>();
            using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None };
            foreach (var (key, value) in JObject.Load(reader))
            {
                read[key] = value!.Type switch
                {
                    JTokenType.Integer => (int)value,
                    JTokenType.Float => (float)value,
                    _ => (string)value!,
                };
            }

            return read;
        }
        catch (Exception e) when (Files.IsClosed(e))
        {
            if (!isUnread) Report.Error("{0} cannot be opened: {1}", File, e.Message);
            isUnread = true;
            return [];
        }
        catch (Exception e) when (e is JsonException or FormatException or OverflowException or InvalidCastException or ArgumentException)
        {
            Report.Error("{0} cannot be read and is set aside: {1}", File, e.Message);
            Files.SetAside(File);
            return [];
        }
    }
}
