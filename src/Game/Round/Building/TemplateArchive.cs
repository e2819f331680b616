namespace Pexil.Game;

/// <summary>An opened archive: its names, and the templates that have been asked for.</summary>
public sealed class TemplateArchive
{
    private readonly Dictionary<string, SceneObject> made = [];
    private readonly Func<string, SceneObject?> make;

    private TemplateArchive(IEnumerable<string> names, Func<string, SceneObject?> make) => (Names, this.make) = ([.. names], make);

    public IReadOnlyList<string> Names { get; }

    public static TemplateArchive Open(AssetPackType type) => type switch
    {
        AssetPackType.Characters => new(Below("pictures", "characters/"), CharacterTemplates.Make),
        AssetPackType.GamePexil => new(Below("pictures", "scenes/round/").Where(n => n.StartsWith("PEX_", StringComparison.Ordinal)), BoxTemplates.Make),
        AssetPackType.LetterSkins => new(LetterKeys.All, LetterTemplates.MakeShadow),
        AssetPackType.Cards => OfFiles("cards/"),
        AssetPackType.Navigations => OfFiles("nav/"),
        AssetPackType.Menu => OfFiles("menu/"),
        AssetPackType.Pexil => OfFiles("pexil/"),
        _ => new(LetterKeys.All.Append(LetterTemplates.Apostrophe), LetterTemplates.MakeLetter),
    };

    public SceneObject? Find(string name)
    {
        if (!made.TryGetValue(name, out var template) && make(name) is { } fresh) made[name] = template = fresh;
        return template;
    }

    private static TemplateArchive OfFiles(string folder) => new(Below("templates", folder), name => Assets.Find<SceneObject>(folder + name));

    private static IEnumerable<string> Below(string kind, string folder) =>
        Assets.Addresses(kind, folder).Select(a => a[folder.Length..]);
}
