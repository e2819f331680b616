using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace Pexil.Foundation;

public static class StringExtensions
{
    /// <summary>How the toolkit writes and stores times.</summary>
    public const string TimeFormat = "yyyy.MM.dd HH:mm:ss.fff";

    // Both orders of a return and a line feed are one break.
    private static readonly string[] NewlineSeparators = ["\r\n", "\n\r", "\n", "\r"];

    public static bool IsNullOrEmpty([NotNullWhen(false)] this string? text) => string.IsNullOrEmpty(text);

    [return: NotNullIfNotNull(nameof(another))]
    public static string? Or(this string? text, string? another) => string.IsNullOrEmpty(text) ? another : text;

    /// <summary>The message behind the local time.</summary>
    public static string WithTime(this string message) => $"{Clock.Now.ToString(TimeFormat, Device.Culture)}: {message}";

    /// <summary>Reads a stored time; the present one, if the text is none.</summary>
    public static DateTimeOffset ToUtcDateTime(this string text) =>
        DateTimeOffset.TryParseExact(text, TimeFormat, CultureInfo.InvariantCulture, DateTimeStyles.AssumeUniversal, out var time) ? time : Clock.UtcNow;

    public static string[] SplitLines(this string text, StringSplitOptions options = StringSplitOptions.None) => text.Split(NewlineSeparators, options);

    /// <summary>The characters from one index up to another; below 0 they count from the end.</summary>
    [return: NotNullIfNotNull(nameof(text))]
    public static string? Slice(this string? text, int start, int end = int.MaxValue)
    {
        if (string.IsNullOrEmpty(text)) return text;
        (start, end) = CollectionExtensions.Range(text.Length, start, end);
        return start < end ? text[start..end] : "";
    }

    public static string ForwardSlashPath(this string path) => path.Replace(Path.DirectorySeparatorChar, Path.AltDirectorySeparatorChar);

    public static string ToAnalyticsValue(this string? value) => value.Or("none");
}
