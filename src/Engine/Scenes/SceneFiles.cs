using Newtonsoft.Json;
using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>Builds scenes, templates and data assets from their files.</summary>
public static class SceneFiles
{
    private const int MostNested = 20;

    // The templates that are being read, each because the one before holds it.
    private static readonly List<string> BeingRead = [];

    public static bool Exists(string scene) => Assets.File("scenes", scene) is not null;

    internal static void Build(Scene scene)
    {
        var file = Assets.File("scenes", scene.Name)!;
        var json = Parse(file);
        var list = json as JArray ?? json["objects"] as JArray
            ?? throw new ContentException(file, "file", "a scene is a list of objects, or has one under \"objects\"");
        new TreeReader(file, scene).Read(list);
    }

    /// <summary>A template from text, for packs and tests; <paramref name="source"/> names it in errors.</summary>
    public static SceneObject TemplateFromText(string text, string source)
    {
        if (BeingRead.Contains(source)) throw new ContentException(source, "template", "it holds itself");
        if (BeingRead.Count == MostNested) throw new ContentException(source, "template", $"more than {MostNested} lie within each other");
        BeingRead.Add(source);
        try
        {
            return new TreeReader(source, Scenes.Templates).Read(new JArray(Parse(text, source)))[0];
        }
        finally
        {
            BeingRead.Remove(source);
        }
    }

    internal static SceneObject? LoadTemplate(string address) =>
        Assets.File("templates", address) is { } file ? TemplateFromText(File.ReadAllText(file), file) : null;

    internal static DataAsset? LoadData(string address)
    {
        // The toolkit asks by paths that begin with the folder's name.
        if (address.StartsWith("Settings/", StringComparison.Ordinal)) address = address["Settings/".Length..];
        if (Assets.File("settings", address) is not { } file) return null;
        var json = (JObject)Parse(file);
        var name = (string?)json["type"] ?? Path.GetFileNameWithoutExtension(file);
        if (TypeTable.Find(name) is not { } type || !typeof(DataAsset).IsAssignableFrom(type))
            throw new ContentException(file, "type", $"there are no settings of type '{name}'");
        var asset = (DataAsset)Activator.CreateInstance(type)!;
        asset.Name = Path.GetFileNameWithoutExtension(file);
        json.Remove("type");
        new ValueReader(file).Fill(asset, json, name, null);
        asset.Loaded();
        return asset;
    }

    /// <summary>What a file holds; a mistake in its writing is named with its line.</summary>
    public static JToken Parse(string file) => Parse(File.ReadAllText(file), file);

    internal static JToken Parse(string text, string source)
    {
        try
        {
            using var reader = new JsonTextReader(new StringReader(text)) { DateParseHandling = DateParseHandling.None };
            return JToken.Load(reader, new() { DuplicatePropertyNameHandling = DuplicatePropertyNameHandling.Error });
        }
        catch (JsonReaderException e)
        {
            throw new ContentException(source, $"line {e.LineNumber}", e.Message);
        }
    }
}
