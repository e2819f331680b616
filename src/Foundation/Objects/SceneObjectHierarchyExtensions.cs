namespace Pexil.Foundation;

/// <summary>Helpers on one object and on what stands below and above it.</summary>
public static class SceneObjectHierarchyExtensions
{
    public static T EnsureComponent<T>(this SceneObject o) where T : Component, new() => o.GetOrAdd<T>();

    public static Component EnsureComponent(this SceneObject o, Type type) => o.Get(type) ?? o.Add(type);

    /// <summary>The object's components of a type: all, or only the first.</summary>
    public static IEnumerable<T> EnumerateComponents<T>(this SceneObject o, bool multicomponent = false) where T : class =>
        multicomponent ? o.GetAll<T>() : o.GetAll<T>().Take(1);

    public static IEnumerable<Component> EnumerateComponents(this SceneObject o, Type type, bool multicomponent = false)
    {
        var components = o.GetAll<Component>().Where(type.IsInstanceOfType);
        return multicomponent ? components : components.Take(1);
    }

    public static IEnumerable<T> ToComponents<T>(this IEnumerable<SceneObject?> objects, bool multicomponent = false) where T : class =>
        objects.SelectMany(o => o.IsLive() ? o.EnumerateComponents<T>(multicomponent) : []);

    /// <summary>Switches components on or off: behaviours, what is none (such as renderers), or both.</summary>
    public static void EnableAllComponents(this SceneObject o, bool state, bool recursive = false, bool nonBehaviors = true, bool behaviors = true)
    {
        foreach (var at in recursive ? o.Walk() : [o])
            foreach (var component in at.GetAll<Component>())
                if (component.IsBehaviour() ? behaviors : nonBehaviors) component.SetEnabled(state);
    }

    /// <summary>The mesh that the object shows, with bones or without.</summary>
    public static Mesh? GetRendererMesh(this SceneObject o) =>
        o.Get<SkinnedMeshRenderer>() is { } skin ? skin.Mesh : o.Get<MeshFilter>()?.Mesh;

    public static void SetRendererMesh(this SceneObject o, Mesh? mesh)
    {
        if (o.Get<SkinnedMeshRenderer>() is { } skin) skin.Mesh = mesh;
        else if (o.Get<MeshFilter>() is { } filter) filter.Mesh = mesh;
    }

    /// <summary>On the object and everything below it, inactive ones too.</summary>
    public static void ForComponentsInChildren<T>(this SceneObject o, Action<T> callback) where T : class
    {
        foreach (var component in o.GetAllBelow<T>().ToArray()) callback(component);
    }

    /// <summary>On the object and everything above it, inactive ones too.</summary>
    public static void ForComponentsInParents<T>(this SceneObject o, Action<T> callback) where T : class
    {
        var components = new List<T>();
        for (var t = o.Transform; t is not null; t = t.Parent) components.AddRange(t.Owner.GetAll<T>());
        components.ForEach(callback);
    }

    /// <summary>The first object of that exact name: the object itself, then depth first below it.</summary>
    public static SceneObject? FindChild(this SceneObject o, string name) => o.Walk().FirstOrDefault(candidate => candidate.Name == name);

    /// <summary>All names from the top of the tree down to the object.</summary>
    public static string GetFullName(this SceneObject o) => o.Path;

    public static string GetHierarchyPath(this SceneObject o) => o.Path;

    public static SceneObject GetRoot(this SceneObject o) => o.Transform.Root.Owner;
}
