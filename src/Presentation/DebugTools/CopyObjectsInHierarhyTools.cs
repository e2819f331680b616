namespace Pexil.Presentation;

/// <summary>Copies objects from one model to the same places of others, whose bones then move the copies.</summary>
public sealed class CopyObjectsInHierarhyTools : Component
{
    /// <summary>The root of the model that has the objects.</summary>
    public SceneObject? example;

    public SceneObject?[] objects = [];

    /// <summary>The roots of the other models.</summary>
    public SceneObject?[] targets = [];

    public void CopyMany()
    {
        foreach (var target in targets)
            foreach (var copied in objects)
                if (target.IsLive() && copied.IsLive()) CopyObj(target, copied);
    }

    /// <summary>A target without the place for it gets no copy.</summary>
    public void CopyObj(SceneObject target, SceneObject copied)
    {
        if (GetChildByPath(target, GetPath(copied)) is not { } parent)
        {
            Report.Error("{0} has no place for {1}: {2}", target, copied.Name, string.Join("/", GetPath(copied).AsEnumerable().Reverse()));
            return;
        }

        var copy = copied.Copy(parent);
        copy.Name = copied.Name;
        copy.Transform.LocalScale = copied.Transform.LocalScale;
        copy.Transform.LocalPosition = copied.Transform.LocalPosition;
        copy.Transform.Rotation = copied.Transform.Rotation;
        if (copy.Get<SkinnedMeshRenderer>() is { } skin) CopySkin(target, copied.Need<SkinnedMeshRenderer>(), skin);
    }

    /// <summary>The names above an object, the nearest first, up to the example.</summary>
    public List<string> GetPath(SceneObject of)
    {
        List<string> names = [];
        for (var t = of.Transform.Parent; t is not null && t.Owner != example; t = t.Parent) names.Add(t.Owner.Name);
        return names;
    }

    public static Transform? GetChildByPath(SceneObject target, List<string> names)
    {
        var current = target;
        for (var i = names.Count - 1; i >= 0 && current is not null; i--) current = current.Transform.Children.FirstOrDefault(c => c.Name == names[i] && !c.IsDestroyed);
        return current?.Transform;
    }

    /// <summary>A bone that the target lacks leaves its vertices with the renderer.</summary>
    public void CopySkin(SceneObject target, SkinnedMeshRenderer from, SkinnedMeshRenderer to) => to.Bones = Array.ConvertAll(from.Bones, bone =>
    {
        if (GetChildByPath(target, [bone.Owner.Name, .. GetPath(bone.Owner)]) is { } twin) return twin;
        Report.Error("{0} has no bone {1}", target, bone.Owner.Path);
        return to.Transform;
    });
}
