namespace Pexil.Engine;

/// <summary>A box in space, which may be flat. Until it is given a size it has that of the object's renderer.</summary>
public sealed class BoxCollider : Collider
{
    [Stored] private Vector3? center, size;

    public Vector3 Center
    {
        get => center ?? (size is null ? Own.Center : default);
        set => center = value;
    }

    public Vector3 Size
    {
        get => size ?? Own.Size;
        set
        {
            center ??= Center;
            size = value;
        }
    }

    public override Bounds Bounds => new Bounds(Center, Size).Transformed(Transform.World);

    private Bounds Own => Owner.Get<Renderer>()?.LocalBounds ?? new(default, Vector3.One);

    protected override float? Distance(in Ray ray)
    {
        // Along the object's own axes, without an inverse: a box flattened to nothing still has a place.
        var turn = Quaternion.Inverse(Transform.Rotation);
        var half = Vector3.Abs(Size * Transform.WorldScale) / 2;
        var from = Vector3.Transform(ray.Origin - Transform.ToWorld(Center), turn);
        var way = Vector3.Transform(ray.Direction, turn);
        return Enter(from, way, half);
    }
}
