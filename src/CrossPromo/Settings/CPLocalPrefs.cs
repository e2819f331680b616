using System.Globalization;

namespace Pexil.CrossPromo;

/// <summary>What cross-promotion keeps on the device. After a change call <see cref="TriggerSaveToFile"/>.</summary>
public static class CPLocalPrefs
{
    private const string Prefix = "zkv.cp.";

    public static string CreateKey(string name) => Prefix + name;

    public static int GetInt(string key, int @default = 0, bool logResult = false) => Read(key, LocalPrefs.GetInt(key, @default), logResult);

    public static void SetInt(string key, int value, bool logResult = false)
    {
        LogSet(key, value, logResult);
        LocalPrefs.SetInt(key, value);
    }

    /// <summary>Only 1 is true.</summary>
    public static bool GetBool(string key, bool @default = false, bool logResult = false) =>
        Read(key, LocalPrefs.HasKey(key) ? LocalPrefs.GetInt(key) == 1 : @default, logResult);

    public static void SetBool(string key, bool value, bool logResult = false)
    {
        LogSet(key, value, logResult);
        LocalPrefs.SetInt(key, value.ToInt());
    }

    public static string? GetString(string key, string? @default = null, bool logResult = false) => Read(key, LocalPrefs.GetBy(key) ?? @default, logResult);

    public static void SetString(string key, string value, bool logResult = false)
    {
        LogSet(key, value, logResult);
        LocalPrefs.SetBy(key, value);
    }

    public static DateTimeOffset GetTimeOffset(string key, DateTimeOffset @default = default, bool logResult = false) =>
        GetString(key, null, logResult) is { Length: > 0 } text ? text.ToUtcDateTime() : @default;

    public static void SetCurrentTimeOffset(string key, bool logResult = false) =>
        SetString(key, Clock.UtcNow.ToString(AppConfig.UtcDateTimeFormat, CultureInfo.InvariantCulture), logResult);

    public static bool HasKey(string key, bool logResult = false)
    {
        var has = LocalPrefs.HasKey(key);
        if (logResult) Report.Plain("CrossPromotion: HasKey (key = '{0}') in local prefs: {1} at {2}", key, has, Clock.RealTime);
        return has;
    }

    public static void DeleteKey(string key, bool logResult = false)
    {
        if (logResult) Report.Plain("CrossPromotion: DeleteKey (key = '{0}') in local prefs at {1}", key, Clock.RealTime);
        LocalPrefs.DeleteKey(key);
    }

    public static void TriggerSaveToFile() => LocalPrefs.Save(noBackupFlag: true);

    private static T Read<T>(string key, T value, bool logResult)
    {
        if (logResult) Report.Plain("LocalPrefs: Get {0} key = '{1}', value = '{2}' at {3}", typeof(T).Name, key, value, Clock.RealTime);
        return value;
    }

    private static void LogSet<T>(string key, T value, bool logResult)
    {
        if (logResult) Report.Plain("LocalPrefs: Save {0} to key = '{1}', value = '{2}' at {3}", typeof(T).Name, key, value, Clock.RealTime);
    }
}
