namespace Pexil.Engine;

/// <summary>Everything in a scene is an object in a tree; components give it what it does.</summary>
public sealed class SceneObject : EngineObject
{
    /// <summary>Ends the name of a copy.</summary>
    public const string CopySuffix = "(Clone)";

    private readonly List<Component> components = [];
    private bool isOn = true;

    /// <summary>A new object at the root of the active scene, or under a parent.</summary>
    public SceneObject(string name, Transform? parent = null) : this(name, parent?.Owner.Scene ?? Scenes.Active, parent, isHeld: false) { }

    internal SceneObject(string name, Scene scene, Transform? parent, bool isHeld)
    {
        Name = name;
        Scene = scene;
        Transform = new(this);
        IsHeld = isHeld;
        Transform.Attach(parent);
        IsActive = ShouldBeActive;
    }

    /// <summary>A template that is built in code. It sleeps with all that is put below it, and its copies wake.</summary>
    public static SceneObject NewTemplate(string name) => new(name, Scenes.Templates, null, isHeld: true);

    /// <summary>A template like this object, to be changed before it is copied.</summary>
    public SceneObject CopyAsTemplate(string name)
    {
        var template = Copies.MakeAsleep(this, Scenes.Templates, null);
        template.Name = name;
        return template;
    }

    public Transform Transform { get; }
    public Scene Scene { get; private set; }
    public int Layer { get; set; }
    public string Tag { get; set; } = "";

    /// <summary>The place in tree order, as it was when something was last drawn.</summary>
    internal int TreeNumber { get; set; }

    /// <summary>Some component here wants to be told before a camera draws.</summary>
    internal bool HearsDrawing { get; set; }

    /// <summary>A held root sleeps with all below it: a template, or a tree that is still being built.</summary>
    internal bool IsHeld { get; private set; }

    /// <summary>The object's own switch, whatever its parents are.</summary>
    public bool IsOn
    {
        get => isOn;
        set
        {
            if (isOn == value) return;
            isOn = value;
            UpdateActive();
        }
    }

    /// <summary>On, and all its parents too.</summary>
    public bool IsActive { get; private set; }

    private bool ShouldBeActive => isOn && !IsHeld && !IsDestroyed && (Transform.Parent?.Owner.IsActive ?? true);

    public string Path => Transform.Parent is { } parent ? $"{parent.Owner.Path}/{Name}" : Name;

    public IReadOnlyList<Component> Components => components;

    // Components ------------------------------------------------------------------------------------------------

    /// <summary>Adds a component; it is awake when this returns, if the object is active.</summary>
    public T Add<T>() where T : Component, new() => (T)Add(typeof(T));

    public Component Add(Type type)
    {
        var component = AddAsleep(type);
        Stage.GiveServices(component);
        if (IsActive) component.Activate();
        return component;
    }

    internal Component AddAsleep(Type type)
    {
        var component = (Component)Activator.CreateInstance(type)!;
        component.Owner = this;
        components.Add(component);
        return component;
    }

    internal void Remove(Component component) => components.Remove(component);

    /// <summary>The first component of a type, base type or interface on this object.</summary>
    public T? Get<T>() where T : class
    {
        foreach (var component in components)
            if (component is T found && !component.IsDestroyed) return found;
        return null;
    }

    public Component? Get(Type type) => components.Find(c => !c.IsDestroyed && type.IsInstanceOfType(c));

    public T Need<T>() where T : class =>
        Get<T>() ?? throw new InvalidOperationException($"{Path} has no {typeof(T).Name}");

    public T GetOrAdd<T>() where T : Component, new() => Get<T>() ?? Add<T>();

    public IEnumerable<T> GetAll<T>() where T : class
    {
        for (var i = 0; i < components.Count; i++)
            if (components[i] is T found && !components[i].IsDestroyed) yield return found;
    }

    public T? GetInParents<T>() where T : class
    {
        for (var t = Transform; t is not null; t = t.Parent)
            if (t.Owner.Get<T>() is { } found) return found;
        return null;
    }

    public T? GetBelow<T>(bool inactive = true) where T : class => GetAllBelow<T>(inactive).FirstOrDefault();

    /// <summary>On this object and everything below it, depth first.</summary>
    public IEnumerable<T> GetAllBelow<T>(bool inactive = true) where T : class =>
        Walk().Where(o => inactive || o.IsActive).SelectMany(o => o.GetAll<T>());

    // The tree --------------------------------------------------------------------------------------------------

    /// <summary>The object itself, then everything below it, depth first in child order.</summary>
    public IEnumerable<SceneObject> Walk()
    {
        if (IsDestroyed) yield break;
        yield return this;
        for (var i = 0; i < Transform.ChildCount; i++)
            foreach (var descendant in Transform.Children[i].Walk()) yield return descendant;
    }

    /// <summary>A child by exact name or by a path "a/b/c".</summary>
    public SceneObject? Find(string path)
    {
        foreach (var child in Transform.Children)
        {
            if (child.IsDestroyed) continue;
            if (child.Name == path) return child;
            if (path.Length > child.Name.Length && path[child.Name.Length] == '/' && path.StartsWith(child.Name, StringComparison.Ordinal)
                && child.Find(path[(child.Name.Length + 1)..]) is { } below) return below;
        }

        return null;
    }

    /// <summary>A copy, in the active scene or under a parent, that keeps the local placement.</summary>
    public SceneObject Copy(Transform? parent = null) => Copies.Make(this, parent);

    /// <summary>Lets the object live on when its scene ends; a child moves to the root first.</summary>
    public void SurviveScenes()
    {
        if (Transform.Root.Owner.Scene == Scenes.Survivors) return;
        Transform.SetParent(null);
        Transform.Detach();
        ChangeScene(Scenes.Survivors);
        Scenes.Survivors.RootList.Add(this);
    }

    internal void Move(Transform? parent)
    {
        Transform.Attach(parent);
        if (parent is not null && parent.Owner.Scene != Scene) ChangeScene(parent.Owner.Scene);
        UpdateActive();
    }

    private void ChangeScene(Scene scene)
    {
        Scene = scene;
        foreach (var child in Transform.Children) child.ChangeScene(scene);
    }

    // Life ------------------------------------------------------------------------------------------------------

    /// <summary>Ends the hold of a tree that has been built: what is on wakes now, in tree order.</summary>
    internal void Release()
    {
        IsHeld = false;
        UpdateActive();
    }

    private void UpdateActive()
    {
        var active = ShouldBeActive;
        if (active == IsActive) return;
        IsActive = active;
        Stage.TreeChanged();
        for (var i = 0; i < components.Count && IsActive == active; i++)
        {
            if (components[i].IsDestroyed) continue;
            if (active) components[i].Activate();
            else components[i].Deactivate();
        }

        for (var i = 0; i < Transform.ChildCount && IsActive == active; i++) Transform.Children[i].UpdateActive();
    }

    /// <summary>What was put on or below a destroyed object before it left ends with it.</summary>
    internal void EndLatecomers()
    {
        for (var i = 0; i < components.Count; i++) components[i].MarkDestroyed();
        for (var i = 0; i < Transform.ChildCount; i++) Transform.Children[i].MarkDestroyed();
    }

    protected internal override void MarkDestroyed()
    {
        if (IsDestroyed) return;
        IsDestroyed = true;
        foreach (var component in components.ToArray()) component.MarkDestroyed();
        foreach (var child in Transform.Children.ToArray()) child.MarkDestroyed();
        Stage.RemoveLater(this);
    }

    /// <summary>Calls the handler of that name on every component of this object, without argument or with one text.</summary>
    public void Send(string message, string? argument = null) => Send(message, (object?)argument);

    internal void Send(string message, object? argument)
    {
        for (var i = 0; i < components.Count; i++)
            if (!components[i].IsDestroyed) TypeTable.Of(components[i].GetType()).Call(components[i], message, argument);
    }

    internal void TellDrawing(Action<Component> tell)
    {
        for (var i = 0; i < components.Count; i++)
            if (components[i].IsRunning) Report.Guard(components[i], tell);
    }

    internal void TellChildrenChanged()
    {
        for (var i = 0; i < components.Count; i++)
            if (components[i].HasWoken && !components[i].IsDestroyed) Report.Guard(components[i], static c => c.ChildrenChanged());
    }
}
