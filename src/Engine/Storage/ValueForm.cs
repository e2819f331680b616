using System.Globalization;
using System.Text;
using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>The format of a file with named values.</summary>
public abstract class ValueForm
{
    public abstract string Write(IReadOnlyDictionary<string, JToken> values);

    /// <summary>Adds whatever can be read and was not found before; false if the text is damaged.</summary>
    /// <param name="doubtful">Takes what can be read, but is not what was written.</param>
    public abstract bool Read(string text, Dictionary<string, JToken> found, Dictionary<string, JToken> doubtful);

    /// <summary>The values at one depth of a JSON object, each with the name before it, as far as the text can be read.</summary>
    protected static List<(string Name, JToken Value)> Walk(string text, int depth, out bool isWhole)
    {
        var values = new List<(string, JToken)>();
        // With something behind it, a number that was cut off does not pass for a whole one.
        using var reader = new JsonTextReader(new StringReader(text + '?')) { DateParseHandling = DateParseHandling.None };
        try
        {
            var name = "";
            isWhole = reader.Read() && reader.TokenType == JsonToken.StartObject;
            while (isWhole && reader.Read() && reader.Depth > 0)
            {
                if (reader.TokenType == JsonToken.PropertyName) name = (string)reader.Value!;
                else if (reader.Depth == depth) values.Add((name, JToken.ReadFrom(reader)));
            }
        }
        catch (JsonException)
        {
            isWhole = false;
        }

        return values;
    }
}

/// <summary>
/// A JSON object, in which each value begins a line. A comment behind it holds a checksum of each value, since a text with a damaged byte may
/// still be valid JSON.
/// </summary>
public sealed class JsonForm : ValueForm
{
    // It begins the checksums, and is short: a damaged byte seldom hits it.
    private const string Comment = "\n//";

    public override string Write(IReadOnlyDictionary<string, JToken> values)
    {
        var text = JsonConvert.SerializeObject(values, Formatting.Indented);
        // Checksums of the values as they will be read: some numbers look different then.
        return $"{text}{Comment} These sums show damage. Whoever changes a value by hand removes this line: {string.Join(' ', Walk(text, 1, out _).Select(SumOf))}";
    }

    public override bool Read(string text, Dictionary<string, JToken> found, Dictionary<string, JToken> doubtful)
    {
        // Zeros are what a disk shows where it never wrote. The reader would pass over them, but not over a quotation mark too many.
        text = text.Replace('\0', '"');
        // Older files have no sums: all that can be read counts.
        var parts = text.Split(Comment);
        HashSet<string>? sums = parts.Length > 1 ? [.. parts[1].Split(':')[^1].Split(' ', StringSplitOptions.RemoveEmptyEntries | StringSplitOptions.TrimEntries)] : null;
        text = parts[0];
        var values = Walk(text, 1, out var isWhole);

        // Damage costs only the lines that it lies in.
        var lines = isWhole ? [] : text.Split("\n  \"")[1..];
        if (lines.Length > 0) values = [.. lines.SelectMany((line, i) => ReadLine(line, isLast: i == lines.Length - 1))];
        foreach (var value in values) (sums?.Remove(SumOf(value)) == false ? doubtful : found).TryAdd(value.Name, value.Value);
        return isWhole && sums is not { Count: > 0 };
    }

    // The checksum of the value itself, not of its JSON: to write that again would make the game's start longer.
    private static string SumOf((string Name, JToken Value) value) =>
        Checksum.Of(Encoding.UTF8.GetBytes(string.Create(CultureInfo.InvariantCulture, $"{value.Name}:{(int)value.Value.Type}:{value.Value}"))).ToString("x8");

    private static List<(string, JToken)> ReadLine(string line, bool isLast)
    {
        // The last line may have been cut off, even if what is left of it can be read.
        var end = isLast ? line.LastIndexOf('\n') : line.Length;
        if (end >= 0) line = line[..end].TrimEnd().TrimEnd(',');
        var values = Walk($"{{\"{line}}}", 1, out var isWhole);
        if (isWhole && end >= 0) return values;
        // Of a text that ends too early or never, somebody may still know how to read the beginning.
        return Walk($"{{\"{line.TrimEnd('\\')}\"}}", 1, out _).ConvertAll(value => (value.Name + Prefs.Unreadable, value.Value));
    }
}
