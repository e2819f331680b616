namespace Pexil.Game;

/// <summary>The archives of templates; each value selects a file.</summary>
public enum AssetPackType { Nothing = 0, Letters = 1, Characters = 2, Cards = 3, Navigations = 4, Menu = 5, GamePexil = 6, Pexil = 7, LetterSkins = 8 }

/// <summary>
/// Hands out the templates that rounds are built of. An archive is a folder of assets/templates; those of the pictured
/// characters, the letters, their shadows and the boxes are made from the drawings instead, each template when it is first needed.
/// </summary>
public sealed class AssetPackContainer
{
    private static AssetPackContainer? instance;

    private readonly Dictionary<string, TemplateArchive> opened = [];

    static AssetPackContainer() => Statics.OnReset(() => instance = null);

    private AssetPackContainer() { }

    public static AssetPackContainer Instance => instance ??= new();

    public TemplateArchive CharacterBundle => Open("characters");
    public TemplateArchive LetterBundle => Open("letters");
    public TemplateArchive CardsBundle => Open("cards");
    public TemplateArchive MenuBundle => Open("menu");
    public TemplateArchive PexilBundle => Open("pexil");
    public TemplateArchive GamePexilBundle => Open("game_pexil");
    public TemplateArchive NavigationsBundle => Open("nav");
    public TemplateArchive LettersSkinBundle => Open("shadows");

    /// <summary>The template of exactly that name, to be copied; nothing if the archive has none.</summary>
    public SceneObject? LoadObjectFromPack(string name, AssetPackType type) => ArchiveOf(type).Find(name);

    private TemplateArchive ArchiveOf(AssetPackType type) => type switch
    {
        AssetPackType.Characters => CharacterBundle,
        AssetPackType.Cards => CardsBundle,
        AssetPackType.Navigations => NavigationsBundle,
        AssetPackType.Menu => MenuBundle,
        AssetPackType.GamePexil => GamePexilBundle,
        AssetPackType.Pexil => PexilBundle,
        AssetPackType.LetterSkins => LettersSkinBundle,
        _ => LetterBundle,
    };

    private TemplateArchive Open(string file)
    {
        if (!opened.TryGetValue(file, out var archive)) opened[file] = archive = new(file);
        return archive;
    }
}

/// <summary>An opened archive. It keeps what it has handed out for the rest of the run.</summary>
public sealed class TemplateArchive(string file)
{
    private readonly Dictionary<string, SceneObject> made = [];

    private readonly Func<string, SceneObject?> make = file switch
    {
        "characters" => CharacterTemplates.Make,
        "letters" => LetterTemplates.MakeLetter,
        "shadows" => LetterTemplates.MakeShadow,
        "game_pexil" => BoxTemplates.Make,
        _ => name => Assets.Find<SceneObject>($"{file}/{name}"),
    };

    public SceneObject? Find(string name)
    {
        if (!made.TryGetValue(name, out var template) && make(name) is { } fresh) made[name] = template = fresh;
        return template;
    }
}
