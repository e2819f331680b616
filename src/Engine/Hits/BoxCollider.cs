namespace Pexil.Engine;

/// <summary>A box in space, which may be flat. Until it is given a size it has that of the object's renderer.</summary>
public sealed class BoxCollider : Collider
{
    [Stored] private Vector3? center, size;

    public Vector3 Center
    {
        get => center ?? (size is null ? RendererBounds.Center : default);
        set => center = value;
    }

    public Vector3 Size
    {
        get => size ?? RendererBounds.Size;
        set
        {
            center ??= Center;
            size = value;
        }
    }

    public override Bounds Bounds => new Bounds(Center, Size).Transformed(Transform.World);

    private Bounds RendererBounds => Owner.Get<Renderer>()?.LocalBounds ?? new(default, Vector3.One);

    protected override float? Distance(in Ray ray, out float beside)
    {
        // Along the object's own axes, without an inverse: a box flattened to nothing still has a place.
        var turn = Quaternion.Inverse(Transform.Rotation);
        var half = Vector3.Abs(Size * Transform.WorldScale) / 2;
        var from = Vector3.Transform(ray.Origin - Transform.ToWorld(Center), turn);
        var direction = Vector3.Transform(ray.Direction, turn);
        beside = 0;
        if (Enter(from, direction, half) is { } inside) return inside;
        if (Room == 0 || Enter(from, direction, half + new Vector3(Room, Room, 0)) is not { } passing) return null;
        var place = from + direction * passing;
        beside = Vector3.Distance(place, Vector3.Clamp(place, -half, half));
        return passing;
    }
}
