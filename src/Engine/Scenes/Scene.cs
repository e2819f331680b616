namespace Pexil.Engine;

/// <summary>A tree of objects that comes and goes as a whole.</summary>
public sealed class Scene
{
    private readonly CancellationTokenSource life = new();

    internal Scene(string name) => Name = name;

    public string Name { get; }
    public bool IsLoaded { get; internal set; }
    public IReadOnlyList<SceneObject> Roots => RootList;
    internal List<SceneObject> RootList { get; } = [];

    /// <summary>Ends with the scene.</summary>
    public CancellationToken Life => life.Token;

    /// <summary>Data that belongs to this scene's own services; disposed with it.</summary>
    public IDisposable? Context { get; set; }

    internal void End()
    {
        IsLoaded = false;
        life.Cancel();
    }

    public override string ToString() => Name;
}
