using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>A mistake in a content file, with file, place and name.</summary>
public sealed class ContentException(string file, string place, string message)
    : Exception($"{NameOf(file)}: {place}: {message}")
{
    public static ContentException At(string file, string place, JToken token, string message) =>
        new(file, token is IJsonLineInfo line && line.HasLineInfo() ? $"{place} (line {line.LineNumber})" : place, message);

    /// <summary>A list, or an object in braces: a file may leave it out, but write nothing else there.</summary>
    public static T Expect<T>(string file, string place, JToken? json) where T : JContainer, new() =>
        json is null ? new() : json as T ?? throw At(file, place, json, $"{(typeof(T) == typeof(JArray) ? "a list" : "an object in braces")} is expected here");

    /// <summary>Refuses a misspelt key. Under "about" stands a remark.</summary>
    public static void CheckKeys(string file, string place, JObject json, string what, params ReadOnlySpan<string> keys)
    {
        foreach (var (key, value) in json)
            if (key != "about" && !keys.Contains(key)) throw At(file, place, value!, $"'{key}' is no part of {what}");
    }

    // With its folders below the assets, since several there share a name.
    private static string NameOf(string file) => file.StartsWith(Assets.Root, StringComparison.Ordinal) ? file[(Assets.Root.Length + 1)..] : file;
}
