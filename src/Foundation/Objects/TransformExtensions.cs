using System.Runtime.CompilerServices;

namespace Pexil.Foundation;

/// <summary>Searches, walks and placements over a tree of objects.</summary>
public static partial class TransformExtensions
{
    /// <summary>The first object of that exact name, depth first.</summary>
    public static Transform? FindRecursive(this Transform transform, string name, bool includeSelf = true) =>
        transform.Owner.Walk().FirstOrDefault(o => o.Name == name && (includeSelf || o != transform.Owner))?.Transform;

    /// <summary>
    /// The first object below this one whose name contains a text. With a "/" in it, the text is looked for in the
    /// path that begins with this object's own name and ends with "/".
    /// </summary>
    public static Transform? FindPartial(this Transform selfTransform, string part, bool depthFirst = false)
    {
        var isPath = part.Contains('/');
        return selfTransform.WalkHierarchy(t => t != selfTransform
            && (isPath ? t.GetHierarchyPath(selfTransform.Parent) + "/" : t.Owner.Name).Contains(part, StringComparison.Ordinal), depthFirst);
    }

    // An action that names the type Transform means these two first: the walks over components would take it as well.

    /// <summary>Visits this object and everything below it until the action says yes; gives where it did.</summary>
    [OverloadResolutionPriority(1)]
    public static Transform? WalkHierarchy(this Transform selfTransform, Func<Transform, bool> action, bool depthFirst = false) =>
        selfTransform.Walk(depthFirst).FirstOrDefault(action);

    [OverloadResolutionPriority(1)]
    public static void WalkHierarchy(this Transform selfTransform, Action<Transform> action, bool depthFirst = false)
    {
        foreach (var t in selfTransform.Walk(depthFirst)) action(t);
    }

    /// <summary>Walks over the components of a type, all of each object or only the first, until one is accepted.</summary>
    public static Transform? WalkHierarchy<T>(this Transform selfTransform, Func<T, bool> action, bool depthFirst = false, bool allComponents = false)
        where T : class =>
        selfTransform.Walk(depthFirst).FirstOrDefault(t => t.Owner.EnumerateComponents<T>(allComponents).Any(action));

    public static void WalkHierarchy<T>(this Transform selfTransform, Action<T> action, bool depthFirst = false, bool allComponents = false)
        where T : class
    {
        foreach (var t in selfTransform.Walk(depthFirst))
            foreach (var component in t.Owner.EnumerateComponents<T>(allComponents)) action(component);
    }

    /// <summary>Whether one stands above the other. Nothing stands above everything.</summary>
    public static bool HasParent(this Transform transform, Transform? parent, bool checkSelf = false)
    {
        if (checkSelf && transform == parent) return true;
        var t = transform.Parent;
        while (t is not null && t != parent) t = t.Parent;
        return t == parent;
    }

    /// <summary>The names from below a root down to this object; "" for the root itself, nothing if it does not stand above.</summary>
    public static string? GetHierarchyPath(this Transform transform, Transform? root = null)
    {
        if (transform == root) return "";
        var path = transform.Owner.Name;
        for (var t = transform.Parent; t != root; t = t.Parent)
        {
            if (!t.IsLive()) return null;
            path = $"{t.Owner.Name}/{path}";
        }

        return path;
    }

    /// <summary>From this object's space to another's, or to the world.</summary>
    public static Matrix GetLocalToObjectMatrix(this Transform transform, Transform? other = null) =>
        other.IsLive() ? other.WorldToLocal * transform.World : transform.World;

    /// <summary>From another object's space, or from the world, to this one's.</summary>
    public static Matrix GetObjectToLocalMatrix(this Transform transform, Transform? other = null) =>
        other.IsLive() ? transform.WorldToLocal * other.World : transform.WorldToLocal;

    /// <summary>From an object's own space to another's, or to the world.</summary>
    public static Vector3 TransformPoint(this Transform transform, Vector3 point, Transform? other) => transform.GetLocalToObjectMatrix(other).Point(point);

    public static Vector3 TransformDirection(this Transform transform, Vector3 direction, Transform? other) =>
        transform.GetLocalToObjectMatrix(other).Direction(direction);

    /// <summary>From another object's space, or from the world, to an object's own.</summary>
    public static Vector3 InverseTransformPoint(this Transform transform, Vector3 point, Transform? other) =>
        transform.GetObjectToLocalMatrix(other).Point(point);

    public static Vector3 InverseTransformDirection(this Transform transform, Vector3 direction, Transform? other) =>
        transform.GetObjectToLocalMatrix(other).Direction(direction);

    public static Matrix GetLocalToParentMatrix(this Transform transform) =>
        Matrix.Pose(transform.LocalPosition, transform.LocalRotation, transform.LocalScale);

    public static Matrix GetParentToLocalMatrix(this Transform transform) =>
        Matrix.InversePose(transform.LocalPosition, transform.LocalRotation, transform.LocalScale);

    public static void RecursiveSetLayer(this Transform transform, string layerName)
    {
        var layer = Layers.Number(layerName);
        if (layer >= 0) transform.RecursiveSetLayer(layer);
        else Report.Warning("There is no layer '{0}' for {1}", layerName, transform.Owner);
    }

    public static void RecursiveSetLayer(this Transform transform, int layer)
    {
        foreach (var o in transform.Owner.Walk()) o.Layer = layer;
    }

    public static void RecursiveSetTag(this Transform transform, string tag)
    {
        foreach (var o in transform.Owner.Walk()) o.Tag = tag;
    }

    /// <summary>Puts this object under another, or at the root, at a place of its own there.</summary>
    public static void ResetToParent(this Transform transform, Transform? parent, Vector3 position) =>
        transform.ResetToParent(parent, position, Quaternion.Identity, Vector3.One);

    public static void ResetToParent(this Transform transform, Transform? parent, Vector3 position, Vector3 scale) =>
        transform.ResetToParent(parent, position, Quaternion.Identity, scale);

    public static void ResetToParent(this Transform transform, Transform? parent, Vector3 position, Quaternion rotation, Vector3 scale)
    {
        transform.SetParent(parent, keepWorld: false);
        transform.LocalPosition = position;
        transform.LocalRotation = rotation;
        transform.LocalScale = scale;
    }

    // Children are read only after their parent has been handed out, so that a visitor may change them.
    private static IEnumerable<Transform> Walk(this Transform start, bool depthFirst)
    {
        var unvisited = new LinkedList<Transform>([start]);
        while (unvisited.First is { } first)
        {
            yield return first.Value;
            var last = depthFirst ? first : unvisited.Last!;
            foreach (var child in first.Value.Children)
                if (!child.IsDestroyed) last = unvisited.AddAfter(last, child.Transform);
            unvisited.Remove(first);
        }
    }
}
