namespace Pexil.Engine;

/// <summary>A tree of objects that comes and goes as a whole.</summary>
public sealed class Scene
{
    private readonly CancellationTokenSource life = new();

    internal Scene(string name) => Name = name;

    public string Name { get; }

    /// <summary>All its objects are there and awake.</summary>
    public bool IsLoaded { get; internal set; }

    /// <summary>In game time.</summary>
    public double LoadedAt { get; internal set; }

    public IReadOnlyList<SceneObject> Roots => RootList;
    internal List<SceneObject> RootList { get; } = [];

    /// <summary>Ends with the scene.</summary>
    public CancellationToken Life => life.Token;

    /// <summary>The services of this scene alone; disposed with it.</summary>
    public ISceneContext? Context { get; internal set; }

    internal void End()
    {
        IsLoaded = false;
        life.Cancel();
    }

    public override string ToString() => Name;
}
