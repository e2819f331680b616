using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>How named values stand in a file's text.</summary>
public abstract class ValueForm
{
    public abstract string Write(IReadOnlyDictionary<string, JToken> values);

    /// <summary>Adds whatever can be read and was not found before; false if the text is damaged.</summary>
    public abstract bool Read(string text, Dictionary<string, JToken> found);

    /// <summary>The values that stand so deep in a JSON object, each with the name before it, as far as the text can be read.</summary>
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

/// <summary>A JSON object, in which each value begins a line.</summary>
public sealed class JsonForm : ValueForm
{
    public override string Write(IReadOnlyDictionary<string, JToken> values) => JsonConvert.SerializeObject(values, Formatting.Indented);

    public override bool Read(string text, Dictionary<string, JToken> found)
    {
        // Zeros are what a disk shows where it never wrote. The reader would pass over them, but not over a quotation mark too many.
        text = text.Replace('\0', '"');
        var values = Walk(text, 1, out var isWhole);

        // Damage costs only the lines that it lies in. The last one may have been cut off.
        var lines = isWhole ? [] : text[..(text.LastIndexOf('\n') + 1)].Split("\n  \"")[1..];
        if (lines.Length > 0) values = [.. lines.SelectMany(ReadLine)];
        foreach (var (name, value) in values) found.TryAdd(name, value);
        return isWhole;
    }

    private static IEnumerable<(string, JToken)> ReadLine(string line)
    {
        var values = Walk($"{{\"{line.TrimEnd().TrimEnd(',')}}}", 1, out var isWhole);
        return isWhole ? values : [];
    }
}
