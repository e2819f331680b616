namespace Pexil.Engine;

public enum SceneMode { Single, Additive }

/// <summary>A scene load that is under way.</summary>
public sealed class SceneLoad(string name, SceneMode mode)
{
    private readonly TaskCompletionSource<Scene?> done = new();

    public string Name => name;
    public SceneMode Mode => mode;

    /// <summary>While false the scene is built, but its objects sleep.</summary>
    public bool MayActivate { get; set; } = true;

    /// <summary>Empty until it is built.</summary>
    public Scene Scene { get; } = new(name);

    public bool IsBuilt { get; private set; }

    /// <summary>Ends when the scene stands; with null if a later load took its place. Fails if its file cannot be read, or one of its services not be made.</summary>
    public Task<Scene?> Task => done.Task;

    internal void Build()
    {
        if (IsBuilt) return;
        SceneFiles.Build(Scene);
        IsBuilt = true;
    }

    internal void Complete(Scene? scene) => done.TrySetResult(scene);
    internal void Fail(Exception e) => done.TrySetException(e);
}

/// <summary>The loaded scenes. Loads asked for take place at the end of the frame.</summary>
public static class Scenes
{
    private static readonly List<Scene> Loaded = [];
    private static readonly List<SceneLoad> Requested = [];

    static Scenes() => Statics.Begin(() =>
    {
        Loaded.Clear();
        Requested.Clear();
        Survivors = new("Survivors") { IsLoaded = true };
        Templates = new("Templates");
        Active = AddEmpty("Empty");
        SceneLoaded = null;
        SceneUnloaded = null;
        MakeContext = null;
    });

    /// <summary>The scenes in the order of their loading; what survives scenes stands elsewhere.</summary>
    public static IReadOnlyList<Scene> All => Loaded;

    /// <summary>Where new objects go.</summary>
    public static Scene Active { get; set; } = null!;

    public static Scene Survivors { get; private set; } = null!;

    /// <summary>Holds the templates, which sleep.</summary>
    internal static Scene Templates { get; private set; } = null!;

    public static event Action<Scene, SceneMode>? SceneLoaded;
    public static event Action<Scene>? SceneUnloaded;

    /// <summary>Makes the services of a scene whose objects are built but still sleep.</summary>
    public static Func<Scene, ISceneContext>? MakeContext { get; set; }

    public static Scene? Find(string name) => Loaded.Find(s => s.Name == name);

    /// <summary>Asks for a scene by name. It begins at the end of this frame; an unknown name fails here.</summary>
    /// <param name="buildsNow">Makes its sleeping objects here, not only then. If that fails, nothing was asked for.</param>
    public static SceneLoad Load(string name, SceneMode mode = SceneMode.Single, bool buildsNow = false)
    {
        if (!SceneFiles.Exists(name)) throw new FileNotFoundException($"There is no scene named '{name}'");
        MainThread.Enter();
        var load = new SceneLoad(name, mode);
        if (buildsNow) load.Build();
        Requested.Add(load);
        return load;
    }

    /// <summary>Takes a scene away with all its objects.</summary>
    public static void Close(Scene scene)
    {
        if (!Loaded.Remove(scene)) return;
        scene.End();
        foreach (var root in scene.Roots.ToArray()) root.Destroy();
        Stage.RemoveDestroyed();
        scene.Context?.Dispose();
        if (Active == scene) Active = Loaded.Count > 0 ? Loaded[^1] : AddEmpty("Empty");
        SceneUnloaded?.Invoke(scene);
    }

    internal static void LoadRequested()
    {
        if (Requested.Count == 0) return;
        foreach (var load in Requested.FindAll(static l => l is { MayActivate: false, IsBuilt: false })) Try(load, static l => l.Build());
        var dueLoads = Requested.FindAll(static l => l.MayActivate);
        Requested.RemoveAll(static l => l.MayActivate);
        // Of several single loads in one frame only the last is built.
        var lastSingle = dueLoads.FindLastIndex(static l => l.Mode == SceneMode.Single);
        for (var i = 0; i < dueLoads.Count; i++)
        {
            if (i < lastSingle) dueLoads[i].Complete(null);
            else Try(dueLoads[i], Begin);
        }
    }

    private static void Try(SceneLoad load, Action<SceneLoad> step)
    {
        try
        {
            step(load);
        }
        catch (Exception e)
        {
            Requested.Remove(load);
            Report.Exception(e, load.Name);
            load.Fail(e);
        }
    }

    private static void Begin(SceneLoad load)
    {
        // Before the old scenes close: they stay if this one cannot be read.
        load.Build();
        if (load.Mode == SceneMode.Single)
        {
            foreach (var oldScene in Loaded.ToArray()) Close(oldScene);
            Loaded.Clear();
            Clock.Scale = 1;
            Clock.FixedDelta = 0.02f;
        }

        load.Scene.LoadedAt = Clock.Time;
        Loaded.Add(load.Scene);
        Active = load.Scene;
        Open(load.Scene, load.Mode);
        load.Complete(load.Scene);
    }

    private static void Open(Scene scene, SceneMode mode)
    {
        scene.Context = MakeContext?.Invoke(scene);
        foreach (var root in scene.Roots.ToArray()) Stage.GiveServices(root);
        scene.Context?.Begin();
        foreach (var root in scene.Roots.ToArray()) root.Release();
        scene.IsLoaded = true;
        SceneLoaded?.Invoke(scene, mode);
        scene.Context?.Initialize();
    }

    private static Scene AddEmpty(string name)
    {
        var scene = new Scene(name) { IsLoaded = true };
        Loaded.Add(scene);
        return scene;
    }
}
