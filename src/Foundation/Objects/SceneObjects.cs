namespace Pexil.Foundation;

/// <summary>Questions to everything that is loaded. <c>T</c> is a component's type or <see cref="SceneObject"/>.</summary>
public static class SceneObjects
{
    public static IEnumerable<T> All<T>(bool includeInactive = false) where T : EngineObject =>
        includeInactive ? EnumerateAll<T>() : EnumerateActive<T>();

    public static IEnumerable<T> EnumerateActive<T>() where T : EngineObject => Pick<T>(Search.Objects());

    /// <summary>Inactive ones and the originals of copies too, but nothing that is marked as hidden.</summary>
    public static IEnumerable<T> EnumerateAll<T>() where T : EngineObject =>
        Pick<T>(Search.Loaded()).Where(o => (o.Flags & EngineObject.HiddenFlags) == 0);

    /// <summary>The first one that is active, and switched on unless only its object counts; else the first of the others.</summary>
    public static T? Any<T>(bool includeInactive = false, bool checkOnlySceneObjects = false) where T : Component
    {
        T? other = null;
        foreach (var component in All<T>(includeInactive))
        {
            if (checkOnlySceneObjects ? component.Owner.IsActive : component.IsEnabled(checkSceneObject: true)) return component;
            other ??= component;
        }

        return other;
    }

    public static IEnumerable<SceneObject> ByName(string name, bool includeInactive = false) =>
        All<SceneObject>(includeInactive).Where(o => o.Name == name);

    public static IEnumerable<SceneObject> ByTag(string tag, bool includeInactive = false) =>
        All<SceneObject>(includeInactive).Where(o => o.Tag == tag);

    /// <summary>The roots of the loaded scenes, in order.</summary>
    public static IEnumerable<SceneObject> Roots(bool includeInactive = false)
    {
        for (var i = 0; i < Scenes.All.Count; i++)
            foreach (var root in Scenes.All[i].Roots.ToArray())
                if (root.IsLive() && (includeInactive || root.IsOn)) yield return root;
    }

    public static IEnumerable<T> Roots<T>(bool includeInactive = false, bool multicomponent = false) where T : class =>
        Roots(includeInactive).ToComponents<T>(multicomponent);

    private static IEnumerable<T> Pick<T>(IEnumerable<SceneObject> objects) where T : EngineObject =>
        objects as IEnumerable<T> ?? objects.SelectMany(o => o.GetAll<T>());
}
