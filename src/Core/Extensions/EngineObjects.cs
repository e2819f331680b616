namespace Pexil.Core;

public static class TransformExtension
{
    public static void SetWorldX(this Transform t, float value) => t.Position = t.Position with { X = value };
    public static void SetWorldY(this Transform t, float value) => t.Position = t.Position with { Y = value };
    public static void SetWorldZ(this Transform t, float value) => t.Position = t.Position with { Z = value };
    public static void SetLocalX(this Transform t, float value) => t.LocalPosition = t.LocalPosition with { X = value };
    public static void SetLocalY(this Transform t, float value) => t.LocalPosition = t.LocalPosition with { Y = value };
    public static void SetLocalZ(this Transform t, float value) => t.LocalPosition = t.LocalPosition with { Z = value };
    public static void SetWorldXY(this Transform t, float x, float y) => t.Position = t.Position with { X = x, Y = y };
    public static void SetWorldXY(this Transform t, Vector2 point) => t.SetWorldXY(point.X, point.Y);
    public static void SetLocalXY(this Transform t, float x, float y) => t.LocalPosition = t.LocalPosition with { X = x, Y = y };
    public static void SetLocalXY(this Transform t, Vector2 point) => t.SetLocalXY(point.X, point.Y);

    /// <summary>The point for an aspect ratio, between those given for 1.33, 1.5, 1.778 and 2.166.</summary>
    public static Vector3 Magic(this Transform _, float aspect, Vector3 pad, Vector3 p4, Vector3 p5, Vector3 iPhX) => aspect switch
    {
        < 1.5f => Vector3.Lerp(pad, p4, Math.Clamp((aspect - 1.33f) / 0.17f, 0, 1)),
        < 1.778f => Vector3.Lerp(p4, p5, Math.Clamp((aspect - 1.5f) / 0.278f, 0, 1)),
        _ => Vector3.Lerp(p5, iPhX, Math.Clamp(Math.Clamp(aspect - 1.778f, 0, 1) / 0.388f, 0, 1)),
    };
}

public static class SceneObjectExtensions
{
    public static void DestroySceneObject(this SceneObject o) => o.Destroy();
    public static bool HasComponent<T>(this SceneObject o) where T : class => o.Get<T>() is not null;
    public static T SafeAddComponent<T>(this SceneObject o) where T : Component, new() => o.GetOrAdd<T>();
}

public static class SceneComponentExtensions
{
    public static T? ToNullableComponent<T>(this T? component) where T : Component => component.Live();
    public static void DestroySceneObject(this Component component) => component.Owner.Destroy();
    public static void DestroyComponent(this Component component) => component.Destroy();
}

public static class InjectionContainerExtensions
{
    /// <summary>A copy of a template, switched on, whose components have the services of the scene it goes to before they wake. The template is left switched on too.</summary>
    public static T Instantiate<T>(this Context container, T template, Transform? parent = null) where T : Component
    {
        var index = template.Owner.Components.Where(c => c is T).ToList().IndexOf(template);
        return container.Instantiate(template.Owner, parent).GetAll<T>().ElementAt(Math.Max(index, 0));
    }

    /// <summary>Ends with a cancellation if the scene went while its template was loaded: no copy may stray into the next scene.</summary>
    public static SceneObject Instantiate(this Context container, SceneObject template, Transform? parent = null)
    {
        if (container.IsOver || parent is { Owner.IsDestroyed: true }) throw new OperationCanceledException($"There is no place for {template.Name} any more");
        var copy = template.Copy(parent);
        if (template.IsOn) return copy;
        // A template that was switched off in its scene wakes only now, after it was copied: the copy has nothing of what the template does then.
        copy.IsOn = true;
        template.IsOn = true;
        return copy;
    }

    public static T InstantiateInjectable<T>(this Context container, T template, Transform? parent = null) where T : Component => container.Instantiate(template, parent);

    public static T InstantiateInjectable<T>(this Context container, T template, Vector3 position, Transform? parent = null) where T : Component
    {
        var copy = container.Instantiate(template, parent);
        copy.Transform.LocalPosition = position;
        return copy;
    }
}
