using System.Collections;
using System.Reflection;

namespace Pexil.Engine;

/// <summary>Copies a template or a live object: references inside the tree point into the copy, outer ones stay.</summary>
internal static class Copies
{
    public static SceneObject Make(SceneObject source, Transform? parent)
    {
        if (source.IsDestroyed) throw new InvalidOperationException($"{source.Name} is destroyed and cannot be copied");
        var copy = MakeAsleep(source, parent?.Owner.Scene ?? Scenes.Active, parent);
        copy.Name += SceneObject.CopySuffix;
        Stage.GiveServices(copy);
        copy.Release();
        return copy;
    }

    /// <summary>A copy that sleeps until its root, or the root above it, is released.</summary>
    public static SceneObject MakeAsleep(SceneObject source, Scene scene, Transform? parent)
    {
        var copies = new Dictionary<object, object>(ReferenceEqualityComparer.Instance);
        var copy = CopyTree(source, scene, parent, isHeld: parent is null || parent.Owner.IsActive, copies);
        foreach (var (original, copied) in copies)
            if (original is Component component) CopyMembers(component, copied, copies);
        return copy;
    }

    private static SceneObject CopyTree(SceneObject source, Scene scene, Transform? parent, bool isHeld, Dictionary<object, object> copies)
    {
        var copy = new SceneObject(source.Name, scene, parent, isHeld) { Layer = source.Layer, Tag = source.Tag, Flags = source.Flags, IsOn = source.IsOn };
        copy.Transform.LocalPosition = source.Transform.LocalPosition;
        copy.Transform.LocalRotation = source.Transform.LocalRotation;
        copy.Transform.LocalScale = source.Transform.LocalScale;
        copies[source] = copy;
        copies[source.Transform] = copy.Transform;
        foreach (var component in source.Components)
            if (!component.IsDestroyed) copies[component] = copy.AddAsleep(component.GetType());
        foreach (var child in source.Transform.Children)
            if (!child.IsDestroyed) CopyTree(child, scene, copy.Transform, isHeld: false, copies);
        return copy;
    }

    private static void CopyMembers(object from, object to, Dictionary<object, object> copies)
    {
        foreach (var member in TypeTable.Of(from.GetType()).Members) member.Set(to, CopyValue(member.Get(from), copies));
    }

    private static object? CopyValue(object? value, Dictionary<object, object> copies)
    {
        switch (value)
        {
            case null or string or ValueType or Delegate or Type: return value;
            case EngineObject or Transform: return copies.GetValueOrDefault(value, value);
            case Array array:
                var arrayCopy = Array.CreateInstance(array.GetType().GetElementType()!, array.Length);
                for (var i = 0; i < array.Length; i++) arrayCopy.SetValue(CopyValue(array.GetValue(i), copies), i);
                return arrayCopy;
            case IDictionary map:
                var mapCopy = (IDictionary)Activator.CreateInstance(map.GetType())!;
                foreach (DictionaryEntry entry in map) mapCopy[CopyValue(entry.Key, copies)!] = CopyValue(entry.Value, copies);
                return mapCopy;
            case IList list:
                var listCopy = (IList)Activator.CreateInstance(list.GetType())!;
                foreach (var item in list) listCopy.Add(CopyValue(item, copies));
                return listCopy;
        }

        // A plain record travels by value; what has no empty constructor is shared, as assets are.
        var type = value.GetType();
        if (type.GetConstructor(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic, Type.EmptyTypes) is null) return value;
        var record = Activator.CreateInstance(type, nonPublic: true)!;
        CopyMembers(value, record, copies);
        return record;
    }
}
