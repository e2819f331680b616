namespace Pexil.Engine;

/// <summary>Finds objects and components in all scenes, in stable order.</summary>
public static class Search
{
    /// <summary>Every object of the loaded scenes, then of what survives them.</summary>
    public static IEnumerable<SceneObject> Objects(bool inactive = false) =>
        Scenes.All.Append(Scenes.Survivors).SelectMany(s => s.Roots.ToArray()).SelectMany(r => r.Walk()).Where(o => inactive || o.IsActive);

    /// <summary>Every object there is: inactive ones and templates, too.</summary>
    public static IEnumerable<SceneObject> Loaded() =>
        Objects(inactive: true).Concat(Scenes.Templates.Roots.ToArray().SelectMany(r => r.Walk()));

    public static IEnumerable<T> All<T>(bool inactive = false) where T : class => Objects(inactive).SelectMany(o => o.GetAll<T>());

    public static T? First<T>(bool inactive = false) where T : class => All<T>(inactive).FirstOrDefault();

    /// <summary>An active object by name, or by a path "a/b/c" that starts at a root.</summary>
    public static SceneObject? Named(string path)
    {
        if (path.Contains('/'))
        {
            var parts = path.TrimStart('/').Split('/', 2);
            foreach (var scene in Scenes.All.Append(Scenes.Survivors))
                foreach (var root in scene.Roots)
                    if (!root.IsDestroyed && root.Name == parts[0] && (parts.Length == 1 ? root : root.Find(parts[1])) is { IsActive: true } found) return found;
        }

        return Objects().FirstOrDefault(o => o.Name == path);
    }
}
