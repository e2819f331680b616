using System.Globalization;
using System.Text;

namespace Pexil.Engine;

/// <summary>Text from a keyboard, read once a frame. It comes only while somebody wants it.</summary>
public static class Typing
{
    /// <summary>Stands in the text for the backspace key.</summary>
    public const char Back = '\b';

    private static readonly StringBuilder pending = new();

    static Typing() => Statics.Begin(() =>
    {
        pending.Clear();
        (Text, IsWanted) = ("", false);
    });

    /// <summary>Something takes text now: the window asks the system for it, and a device without keys shows a keyboard.</summary>
    public static bool IsWanted { get; set; }

    /// <summary>What was typed since the last frame.</summary>
    public static string Text { get; private set; } = null!;

    /// <summary>What the window reports, and what tests do instead.</summary>
    public static void Type(string text)
    {
        if (IsWanted) pending.Append(text);
    }

    /// <summary>A text after what was typed at its end.</summary>
    public static string Write(string text, string typed)
    {
        foreach (var c in typed)
        {
            if (c != Back) text += c;
            // A character may take several UTF-16 units.
            else if (text.Length > 0) text = text[..StringInfo.ParseCombiningCharacters(text)[^1]];
        }

        return text;
    }

    internal static void BeginFrame()
    {
        Text = pending.Length == 0 ? "" : pending.ToString();
        pending.Clear();
    }
}
