using System.Globalization;
using System.Text;

namespace Pexil.Engine;

/// <summary>How a stretch of text looks. A size of nothing is that of the whole text.</summary>
internal sealed record TextStyle(Color? Color = null, float Size = 0, bool IsRelative = false, bool IsBold = false, bool IsUnderlined = false, string? Link = null);

internal readonly record struct StyledRune(Rune Rune, TextStyle Style);

/// <summary>Reads the tags in a text: b, u, size, color, link and br. Any other stands as it is.</summary>
internal static class Markup
{
    private static readonly TextStyle Plain = new();

    public static List<StyledRune> Read(string text, bool isRich)
    {
        var runes = new List<StyledRune>(text.Length);
        var openTags = new List<(string Mark, TextStyle Before)>();
        var style = Plain;
        for (var i = 0; i < text.Length;)
        {
            if (isRich && text[i] == '<' && text.IndexOf('>', i) is > 0 and var end && Apply(text.AsSpan(i + 1, end - i - 1)))
            {
                i = end + 1;
                continue;
            }

            if (Rune.DecodeFromUtf16(text.AsSpan(i), out var rune, out var length) != System.Buffers.OperationStatus.Done) rune = Rune.ReplacementChar;
            if (rune.Value != '\r') runes.Add(new(rune, style));
            i += length;
        }

        return runes;

        bool Apply(ReadOnlySpan<char> mark)
        {
            if (mark is "br")
            {
                runes.Add(new(new('\n'), style));
                return true;
            }

            if (mark.StartsWith("/"))
            {
                var name = mark[1..].ToString();
                if (name is not ("b" or "u" or "i" or "size" or "color" or "link")) return false;
                var last = openTags.FindLastIndex(o => o.Mark == name);
                if (last < 0) return true;
                style = openTags[last].Before;
                openTags.RemoveRange(last, openTags.Count - last);
                return true;
            }

            var equals = mark.IndexOf('=');
            var kind = (equals < 0 ? mark : mark[..equals]).ToString();
            var value = equals < 0 ? "" : mark[(equals + 1)..].Trim('"').ToString();
            TextStyle? next = kind switch
            {
                "b" => style with { IsBold = true },
                "u" => style with { IsUnderlined = true },
                "i" => style,
                "link" => style with { Link = value },
                "color" when TryColor(value, out var color) => style with { Color = color },
                "size" when TrySize(value, out var size) => style with { Size = size, IsRelative = value.EndsWith('%') },
                _ => null,
            };
            if (next is null) return false;
            openTags.Add((kind, style));
            style = next;
            return true;
        }
    }

    private static bool TryColor(string text, out Color color)
    {
        color = default;
        if (text.Length is not (7 or 9) || text[0] != '#' || !text.AsSpan(1).ContainsOnlyHex()) return false;
        color = Color.Parse(text);
        return true;
    }

    private static bool TrySize(string text, out float size) =>
        float.TryParse(text.TrimEnd('%'), NumberStyles.Float, CultureInfo.InvariantCulture, out size) && size > 0;

    private static bool ContainsOnlyHex(this ReadOnlySpan<char> text)
    {
        foreach (var c in text)
            if (!char.IsAsciiHexDigit(c)) return false;
        return true;
    }
}
