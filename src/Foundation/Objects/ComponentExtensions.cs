namespace Pexil.Foundation;

/// <summary>Helpers on one component, or on several.</summary>
public static partial class ComponentExtensions
{
    public static T EnsureComponent<T>(this Component component) where T : Component, new() => component.Owner.EnsureComponent<T>();

    public static Component EnsureComponent(this Component component, Type type) => component.Owner.EnsureComponent(type);

    public static IEnumerable<T> EnumerateComponents<T>(this Component component, bool multicomponent = false) where T : class =>
        component.Owner.EnumerateComponents<T>(multicomponent);

    public static IEnumerable<Component> EnumerateComponents(this Component component, Type type, bool multicomponent = false) =>
        component.Owner.EnumerateComponents(type, multicomponent);

    public static IEnumerable<T> ToComponents<T>(this IEnumerable<Component?> components, bool multicomponent = false) where T : class =>
        components.ToSceneObjects().ToComponents<T>(multicomponent);

    /// <summary>The object of each component, as often as it has one.</summary>
    public static IEnumerable<SceneObject> ToSceneObjects(this IEnumerable<Component?> components) =>
        components.Where(c => c.IsLive()).Select(c => c!.Owner);

    /// <summary>
    /// Its own switch, and that of its object if asked for. A particle system's switch is whether it emits; what only
    /// holds data is always on.
    /// </summary>
    public static bool IsEnabled(this Component? component, bool checkSceneObject = false) =>
        component.IsLive() && (!checkSceneObject || component.Owner.IsActive) && component switch
        {
            ParticleSystem particles => particles.Emits,
            MeshFilter or UIRect => true,
            _ => component.IsEnabled,
        };

    public static void SetEnabled(this Component? component, bool enabled)
    {
        if (!component.IsLive()) return;
        if (component is ParticleSystem particles) particles.Emits = enabled;
        else if (component is not (MeshFilter or UIRect)) component.IsEnabled = enabled;
    }

    /// <summary>It does something, other than being seen or touched.</summary>
    internal static bool IsBehaviour(this Component component) => component is not (Renderer or BoxCollider or MeshFilter or UIRect);
}
