namespace Pexil.OlderScenes;

/// <summary>The older way to the archives: opened all at once, by the first scene that has an <see cref="ObjectsContainer"/>.</summary>
public sealed class ContainerSingletone
{
    private static ContainerSingletone? container;

    private readonly Dictionary<AssetPackType, TemplateArchive> opened = [];

    static ContainerSingletone() => Statics.Begin(() => (container, isInitialized) = (null, false));

    private ContainerSingletone() { }

    /// <summary>Whether <see cref="instance"/> existed already when it was last asked for.</summary>
    public static bool isInitialized { get; private set; }

    public static ContainerSingletone instance
    {
        get
        {
            isInitialized = container is not null;
            return container ??= new();
        }
    }

    internal void Open(AssetPackType type) => opened[type] = TemplateArchive.Open(type);

    /// <summary>Upper and lower case are the same here. What has not been opened has nothing.</summary>
    public SceneObject? LoadObjectFromPack(string name, AssetPackType type)
    {
        var archive = opened.GetValueOrDefault(type) ?? opened.GetValueOrDefault(AssetPackType.Letters);
        return archive?.Names.FirstOrDefault(n => n.Equals(name, StringComparison.OrdinalIgnoreCase)) is { } match ? archive.Find(match) : null;
    }
}

/// <summary>Opens all archives when its scene starts, unless an earlier scene has done so.</summary>
public sealed class ObjectsContainer : Component
{
    protected override void FirstFrame()
    {
        var container = ContainerSingletone.instance;
        if (ContainerSingletone.isInitialized) Owner.Destroy();
        else foreach (var type in Enum.GetValues<AssetPackType>().Where(t => t != AssetPackType.Nothing)) container.Open(type);
    }
}
