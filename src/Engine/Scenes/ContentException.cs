using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>A mistake in a content file, with file, place and name.</summary>
public sealed class ContentException(string file, string place, string message)
    : Exception($"{Path.GetFileName(file)}: {place}: {message}")
{
    internal static ContentException At(string file, string place, JToken token, string message) =>
        new(file, token is IJsonLineInfo line && line.HasLineInfo() ? $"{place} (line {line.LineNumber})" : place, message);
}
