using System.Globalization;

namespace Pexil.CrossPromo;

/// <summary>Several values in one text: "intro=true, bckgDelay=2-5". What cannot be read is passed over.</summary>
public static partial class CPRemoteSettings
{
    /// <summary>Of two equal keys the last counts.</summary>
    public static Dictionary<string, string> ParseStringValue(string? text)
    {
        var values = new Dictionary<string, string>();
        foreach (var entry in SplitWithoutEmptyEntries(text, ','))
            if (SplitWithoutEmptyEntries(entry, '=') is [var key, var value]) values[WithoutBlanks(key)] = WithoutBlanks(value);
        return values;
    }

    /// <summary>The names and values, "a=1,b=2", in the remote value of a key.</summary>
    public static Dictionary<string, string> ParseRemoteSettingsString(string key) => ParseStringValue(RemoteConfig.GetString(key.AsAnalyticsKey()));

    public static string[] SplitWithoutEmptyEntries(string? text, char separator) => (text ?? "").Split(separator, StringSplitOptions.RemoveEmptyEntries);

    /// <summary>"true" and "false" in any case, 1 and 0.</summary>
    public static bool TryParseBool(string? text, out bool value)
    {
        if (bool.TryParse(text, out value)) return true;
        if (!TryParseInteger(text, out var number) || number is not (0 or 1)) return false;
        value = number == 1;
        return true;
    }

    /// <summary>"2-5", in either order, or one number for both ends.</summary>
    public static bool TryParseInterval(string? text, out FloatInterval value)
    {
        value = default;
        var parts = SplitWithoutEmptyEntries(text, '-');
        if (parts.Length is not (1 or 2) || !TryParseNumber(parts[0], out var first) || !TryParseNumber(parts[^1], out var last)) return false;
        value = new(Math.Min(first, last), Math.Max(first, last));
        return true;
    }

    /// <summary>By exact name or by number.</summary>
    public static bool TryParseEnum<T>(string? text, out T value) where T : struct, Enum => Enum.TryParse(text, out value);

    internal static bool TryParseInteger(string? text, out int value) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out value);

    internal static bool TryParseNumber(string? text, out float value) =>
        float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value) && float.IsFinite(value);

    private static string WithoutBlanks(string text) => text.Replace(" ", "");
}
