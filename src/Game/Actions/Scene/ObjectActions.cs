namespace Pexil.Game;

public sealed class DestroyAllChildrenObject : GameAction
{
    public override void OnEnter()
    {
        Finish();
        foreach (var child in Object?.Transform.Children.Reverse().ToArray() ?? []) child.Destroy();
    }
}

/// <summary>Moves all children under another object, the last first, without moving them in the world.</summary>
public sealed class PEX_ReParentAllChildrens : GameAction
{
    public In<SceneObject> NewParent = new();

    public override void OnEnter()
    {
        Finish();
        if (NewParent.Value is not { } parent) return;
        foreach (var child in Object?.Transform.Children.Reverse().ToArray() ?? [])
            if (!child.IsDestroyed) child.Transform.SetParent(parent.Transform);
    }
}

/// <summary>The first object of a name below the target, if there is one.</summary>
public sealed class GetChild1 : GameAction
{
    public In<string> ChildName = new("");
    public Out<SceneObject> StoreResult = new();

    public override void OnEnter()
    {
        Finish();
        var name = ChildName.Value!;
        StoreResult.Value = name == "" ? null : Object?.Walk().Skip(1).FirstOrDefault(o => o.Name == name);
    }
}

/// <summary>An ancestor: 1 is the parent.</summary>
public sealed class GetParentNumNum : GameAction
{
    public In<int> ParentLevel = new(1);
    public Out<SceneObject> StoreResult = new();

    public override void OnEnter()
    {
        Finish();
        var ancestor = Object?.Transform.Parent;
        for (var level = ParentLevel.Value; level > 1 && ancestor is not null; level--) ancestor = ancestor.Parent;
        StoreResult.Value = ancestor?.Owner;
    }
}

public sealed class SetActiveObject : GameAction
{
    public In<bool> IsActive = new();

    public override void OnEnter()
    {
        Finish();
        if (Object is { } o) o.IsOn = IsActive.Value;
    }
}

/// <summary>From now on the object is a toy: it answers touches wherever something of it is seen, and nothing below it does.</summary>
public sealed class TouchWhereSeen : GameAction
{
    public override void OnEnter()
    {
        Finish();
        if (Object is not { } o) return;
        foreach (var inner in o.GetAllBelow<Collider>()) inner.IsEnabled = false;
        var (bounds, scale) = (GetBoundsSize.GetBounds(o), o.Transform.WorldScale);
        var touch = o.GetOrAdd<BoxCollider>();
        (touch.Center, touch.Size, touch.Room) = ((bounds.Center - o.Transform.Position) / scale, bounds.Size / scale, 0);
        touch.IsEnabled = true;
        o.GetOrAdd<Toy>();
    }
}
