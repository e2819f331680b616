namespace Pexil.Game;

/// <summary>An opened archive: its names, and the templates that have been asked for.</summary>
public sealed class TemplateArchive
{
    private readonly Dictionary<string, SceneObject> templates = [];
    private readonly Func<string, SceneObject?> make;

    private TemplateArchive(IEnumerable<string> names, Func<string, SceneObject?> make) => (Names, this.make) = ([.. names], make);

    public IReadOnlyList<string> Names { get; }

    public static TemplateArchive Open(AssetPackType type) => type switch
    {
        AssetPackType.Characters => new(NamesBelow("pictures", "characters/"), CharacterTemplates.Make),
        AssetPackType.GamePexil => new(NamesBelow("pictures", "scenes/round/").Where(n => n.StartsWith("PEX_", StringComparison.Ordinal)), BoxTemplates.Make),
        AssetPackType.LetterSkins => new(LetterKeys.All, LetterTemplates.MakeShadow),
        AssetPackType.Cards => OfFiles("cards/"),
        AssetPackType.Navigations => OfFiles("nav/"),
        AssetPackType.Menu => OfFiles("menu/"),
        AssetPackType.Pexil => OfFiles("pexil/"),
        _ => new(LetterKeys.All.Append(LetterTemplates.Apostrophe), LetterTemplates.MakeLetter),
    };

    public SceneObject? Find(string name)
    {
        if (!templates.TryGetValue(name, out var template) && make(name) is { } newTemplate) templates[name] = template = newTemplate;
        return template;
    }

    private static TemplateArchive OfFiles(string folder) => new(NamesBelow("templates", folder), name => Assets.Find<SceneObject>(folder + name));

    private static IEnumerable<string> NamesBelow(string kind, string folder) =>
        Assets.Addresses(kind, folder).Select(a => a[folder.Length..]);
}
