using System.Globalization;

namespace Pexil.Presentation;

/// <summary>Values as texts, the same in every language. What cannot be read gives the fallback.</summary>
public static partial class BasicParser
{
    private static readonly CultureInfo Culture = CultureInfo.InvariantCulture;

    public static bool ParseBool(string? text, bool fallback) => bool.TryParse(text, out var value) ? value : fallback;

    public static int ParseInt(string? text, int fallback) => int.TryParse(text, NumberStyles.Number, Culture, out var value) ? value : fallback;

    public static float ParseFloat(string? text, float fallback) => float.TryParse(text, NumberStyles.Float, Culture, out var value) ? value : fallback;

    /// <summary>Up to four numbers between commas; those that are missing come from the fallback.</summary>
    public static Vector4 ParseVector(string? text, Vector4 fallback)
    {
        var parts = text?.Split(',') ?? [];
        for (var i = 0; i < Math.Min(parts.Length, 4); i++) fallback[i] = ParseFloat(parts[i], fallback[i]);
        return fallback;
    }

    public static string PrintBool(bool value) => value.ToString();
    public static string PrintInt(int value) => value.ToString(Culture);
    public static string PrintFloat(float value) => value.ToString(Culture);
    public static string PrintVector(Vector4 v) => string.Create(Culture, $"{v.X},{v.Y},{v.Z},{v.W}");
}
