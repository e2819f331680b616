namespace Pexil.Engine;

/// <summary>Where an object stands: its parent, its children in stable order, its place, turn and size.</summary>
public sealed class Transform
{
    private readonly List<SceneObject> children = [];
    private Vector3 position, scale = Vector3.One;
    private Quaternion rotation = Quaternion.Identity;
    private Matrix world = Matrix.Identity;
    private bool worldIsOld;

    internal Transform(SceneObject owner) => Owner = owner;

    public SceneObject Owner { get; }
    public Transform? Parent { get; private set; }

    /// <summary>Children, a destroyed one included until the end of its last frame.</summary>
    public IReadOnlyList<SceneObject> Children => children;
    public int ChildCount => children.Count;

    /// <summary>Grows with every change of the world placement: lets others keep what they derived from it.</summary>
    public int Version { get; private set; }

    public Transform Root => Parent?.Root ?? this;

    public Vector3 LocalPosition
    {
        get => position;
        set
        {
            if (position == value) return;
            position = value;
            Moved();
        }
    }

    public Quaternion LocalRotation
    {
        get => rotation;
        set
        {
            if (rotation == value) return;
            rotation = value;
            Moved();
        }
    }

    public Vector3 LocalScale
    {
        get => scale;
        set
        {
            if (scale == value) return;
            scale = value;
            Moved();
        }
    }

    public Vector3 LocalDegrees
    {
        get => Maths.Degrees(rotation);
        set => LocalRotation = Maths.Turn(value);
    }

    public Vector3 Position
    {
        get => World.Position;
        set => LocalPosition = Parent is null ? value : Parent.ToLocal(value);
    }

    public Quaternion Rotation
    {
        get => Parent is null ? rotation : Quaternion.Normalize(Parent.Rotation * rotation);
        set => LocalRotation = Parent is null ? value : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * value);
    }

    public Vector3 Degrees
    {
        get => Maths.Degrees(Rotation);
        set => Rotation = Maths.Turn(value);
    }

    /// <summary>The size along the object's own axes after all parents; not exact below a parent that shears.</summary>
    public Vector3 WorldScale
    {
        get
        {
            if (Parent is null) return scale;
            var turn = Quaternion.Inverse(Rotation);
            var m = World;
            return new(
                Vector3.Transform(m.Axis(0), turn).X,
                Vector3.Transform(m.Axis(1), turn).Y,
                Vector3.Transform(m.Axis(2), turn).Z);
        }
    }

    public Vector3 Right => Vector3.Transform(Vector3.UnitX, Rotation);
    public Vector3 Up => Vector3.Transform(Vector3.UnitY, Rotation);
    public Vector3 Forward => Vector3.Transform(Vector3.UnitZ, Rotation);

    /// <summary>From the object's own space to the world.</summary>
    public ref readonly Matrix World
    {
        get
        {
            if (worldIsOld)
            {
                var local = Matrix.Pose(position, rotation, scale);
                world = Parent is null ? local : Parent.World * local;
                worldIsOld = false;
            }

            return ref world;
        }
    }

    /// <summary>From the world to the object's own space; an axis of size zero answers zero.</summary>
    public Matrix WorldToLocal
    {
        get
        {
            var local = Matrix.InversePose(position, rotation, scale);
            return Parent is null ? local : local * Parent.WorldToLocal;
        }
    }

    public Vector3 ToWorld(Vector3 local) => World.Point(local);

    /// <summary>From the world to the object's own space; an axis of size zero answers zero.</summary>
    public Vector3 ToLocal(Vector3 point)
    {
        if (Parent is not null) point = Parent.ToLocal(point);
        return DivideByScale(Vector3.Transform(point - position, Quaternion.Inverse(rotation)));
    }

    public Vector3 DirectionToLocal(Vector3 direction)
    {
        if (Parent is not null) direction = Parent.DirectionToLocal(direction);
        return DivideByScale(Vector3.Transform(direction, Quaternion.Inverse(rotation)));
    }

    private Vector3 DivideByScale(Vector3 v) => new(
        scale.X == 0 ? 0 : v.X / scale.X,
        scale.Y == 0 ? 0 : v.Y / scale.Y,
        scale.Z == 0 ? 0 : v.Z / scale.Z);

    /// <summary>Puts the object under another, or at the root of its scene.</summary>
    public void SetParent(Transform? parent, bool keepWorld = true)
    {
        if (parent == Parent) return;
        for (var t = parent; t is not null; t = t.Parent)
            if (t == this) throw new InvalidOperationException($"{Owner.Path} cannot stand under itself");

        var pose = World;
        var turn = Rotation;
        Owner.Move(parent);
        if (keepWorld) TakeWorldPose(pose, turn);
    }

    public int SiblingIndex
    {
        get => Siblings.IndexOf(Owner);
        set
        {
            var siblings = Siblings;
            siblings.Remove(Owner);
            siblings.Insert(Math.Clamp(value, 0, siblings.Count), Owner);
            Stage.TreeChanged();
        }
    }

    private List<SceneObject> Siblings => Parent?.children ?? Owner.Scene.RootList;

    internal void Attach(Transform? parent)
    {
        Siblings.Remove(Owner);
        var oldParent = Parent;
        Parent = parent;
        Siblings.Add(Owner);
        Stage.TreeChanged();
        Moved();
        oldParent?.Owner.TellChildrenChanged();
        parent?.Owner.TellChildrenChanged();
    }

    internal void Detach()
    {
        var oldParent = Parent;
        if (!Siblings.Remove(Owner)) return;
        Stage.TreeChanged();
        oldParent?.Owner.TellChildrenChanged();
    }

    private void TakeWorldPose(in Matrix pose, Quaternion turn)
    {
        var local = pose;
        if (Parent is not null)
        {
            if (Parent.World.Inverse() is not { } toParent)
            {
                // A parent flattened to nothing: its place is all that can be kept.
                Position = pose.Position;
                Rotation = turn;
                return;
            }

            local = toParent * pose;
        }

        Vector3 x = local.Axis(0), y = local.Axis(1), z = local.Axis(2);
        var size = new Vector3(x.Length(), y.Length(), z.Length());
        if (size.X > 0 && size.Y > 0 && size.Z > 0)
        {
            if (local.Determinant < 0)
            {
                // A mirrored pose: keep the mirror on the axis that carried it.
                if (scale.Y < 0 && scale.X >= 0) size.Y = -size.Y;
                else if (scale.Z < 0 && scale.X >= 0) size.Z = -size.Z;
                else size.X = -size.X;
            }

            rotation = Maths.FromAxes(x / size.X, y / size.Y, z / size.Z);
        }
        else rotation = Parent is null ? turn : Quaternion.Normalize(Quaternion.Inverse(Parent.Rotation) * turn);

        position = local.Position;
        scale = size;
        Moved();
    }

    private void Moved()
    {
        // Reading a placement also refreshes those of all parents. So below one that is out of date, all are out of date already.
        if (worldIsOld) return;
        worldIsOld = true;
        Version++;
        foreach (var child in children) child.Transform.Moved();
    }
}
