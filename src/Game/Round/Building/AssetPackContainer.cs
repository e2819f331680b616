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

    private readonly Dictionary<AssetPackType, TemplateArchive> opened = [];

    static AssetPackContainer() => Statics.Begin(() => instance = null);

    private AssetPackContainer() { }

    public static AssetPackContainer Instance => instance ??= new();

    public TemplateArchive CharacterBundle => Open(AssetPackType.Characters);
    public TemplateArchive LetterBundle => Open(AssetPackType.Letters);
    public TemplateArchive CardsBundle => Open(AssetPackType.Cards);
    public TemplateArchive MenuBundle => Open(AssetPackType.Menu);
    public TemplateArchive PexilBundle => Open(AssetPackType.Pexil);
    public TemplateArchive GamePexilBundle => Open(AssetPackType.GamePexil);
    public TemplateArchive NavigationsBundle => Open(AssetPackType.Navigations);
    public TemplateArchive LettersSkinBundle => Open(AssetPackType.LetterSkins);

    /// <summary>The template of exactly that name, to be copied; null if the archive has none.</summary>
    public SceneObject? LoadObjectFromPack(string name, AssetPackType type) => Open(type).Find(name);

    private TemplateArchive Open(AssetPackType type)
    {
        if (!Enum.IsDefined(type) || type == AssetPackType.Nothing) type = AssetPackType.Letters;
        if (!opened.TryGetValue(type, out var archive)) opened[type] = archive = TemplateArchive.Open(type);
        return archive;
    }
}
