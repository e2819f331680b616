using System.Globalization;

namespace Pexil.Scenarios;

// Arguments are words: "3", "L=2", "async". Two numbers joined by ":" stand for any between them.
internal partial class Stage
{
    public static string ArgAt(string[]? args, int i, string @default = "") => args is not null && i < args.Length ? args[i] : @default;
    public int IntArgAt(string[]? args, int i, int @default) => ParseIntDefault(ArgAt(args, i), @default);
    public float FloatArgAt(string[]? args, int i, float @default) => ParseFloatDefault(ArgAt(args, i), @default);

    /// <summary>The value of "name=value".</summary>
    public static string FindArg(string[]? args, string name, string @default = "")
    {
        foreach (var arg in args ?? [])
            if (arg.Length > name.Length && arg[name.Length] == '=' && arg.StartsWith(name, StringComparison.Ordinal)) return arg[(name.Length + 1)..];
        return @default;
    }

    public int FindIntArg(string[]? args, string name, int @default) => ParseIntDefault(FindArg(args, name), @default);
    public float FindFloatArg(string[]? args, string name, float @default) => ParseFloatDefault(FindArg(args, name), @default);

    public static bool ArgsContain(string[]? args, string key, int from = 0) => args is not null && from >= 0 && args.Skip(from).Contains(key);

    public int ParseIntDefault(string text, int @default) => ParseInt(text, out var value) ? value : Default(text, "whole number", @default);
    public float ParseFloatDefault(string text, float @default) => ParseFloat(text, out var value) ? value : Default(text, "number", @default);

    private T Default<T>(string text, string expected, T @default)
    {
        if (text != "") TellMistake($"'{text}' is no {expected}");
        return @default;
    }

    public static bool ParseInt(string text, out int value)
    {
        if (int.TryParse(text, CultureInfo.InvariantCulture, out value)) return true;
        if (text.Split(':', 2) is not [var low, var high] || !int.TryParse(low, CultureInfo.InvariantCulture, out value)) return false;
        if (int.TryParse(high, CultureInfo.InvariantCulture, out var other)) value = Chance.Whole(value, other);
        return true;
    }

    public static bool ParseFloat(string text, out float value)
    {
        if (Read(text, out value)) return true;
        if (text.Split(':', 2) is not [var low, var high] || !Read(low, out value)) return false;
        if (Read(high, out var other)) value = Chance.Between(value, other);
        return true;

        static bool Read(string text, out float value) => float.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out value);
    }
}
