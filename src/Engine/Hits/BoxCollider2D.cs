namespace Pexil.Engine;

/// <summary>A flat rectangle, grown by an edge radius that no scale changes. Until it is given a size it has that of the object's renderer.</summary>
public sealed class BoxCollider2D : Collider
{
    [Stored] private Vector2? offset, size;

    public Vector2 Offset
    {
        get => offset ?? (size is null ? Flat(RendererBounds.Center) : default);
        set => offset = value;
    }

    public Vector2 Size
    {
        get => size ?? Flat(RendererBounds.Size);
        set
        {
            offset ??= Offset;
            size = value;
        }
    }

    /// <summary>Points within this distance of the rectangle count too; in units of the world.</summary>
    [Stored] public float EdgeRadius { get; set; }

    public override Bounds Bounds
    {
        get
        {
            var box = new Bounds(new(Offset, 0), new(Size, 0)).Transformed(Transform.World);
            return box with { Size = box.Size + new Vector3(2 * EdgeRadius, 2 * EdgeRadius, 0) };
        }
    }

    private Bounds RendererBounds => Owner.Get<Renderer>()?.LocalBounds ?? new(default, Vector3.One);

    protected override float? Distance(in Ray ray, out float beside)
    {
        beside = 0;
        var middle = Transform.ToWorld(new(Offset, 0));
        var turn = Quaternion.Inverse(Transform.Rotation);
        var half = Vector3.Abs(new Vector3(Size, 0) * Transform.WorldScale) / 2;
        if (MathF.Abs(ray.Direction.Z) < 1e-6f)
            return Along(Flat(Vector3.Transform(ray.Origin - middle, turn)), Flat(Vector3.Transform(ray.Direction, turn)), Flat(half));
        var distance = (middle.Z - ray.Origin.Z) / ray.Direction.Z;
        if (distance < -Hits.Tolerance) return null;
        var away = Vector3.Abs(Vector3.Transform(ray.At(distance) - middle, turn));
        beside = Math.Max(Vector2.Max(Flat(away - half), Vector2.Zero).Length() - EdgeRadius, 0);
        return beside <= Room + Hits.Tolerance ? Math.Max(distance, 0) : null;
    }

    /// <summary>A ray that runs within the plane, whatever its depth. The edge radius rounds the corners.</summary>
    private float? Along(Vector2 from, Vector2 direction, Vector2 half)
    {
        if (Enter(new(from, 0), new(direction, 0), new(half + new Vector2(EdgeRadius), 0)) is not { } enter) return null;
        var place = from + direction * enter;
        var toCorner = Vector2.Clamp(place, -half, half) - place;
        if (toCorner.Length() <= EdgeRadius + Hits.Tolerance) return enter;
        var ahead = Vector2.Dot(toCorner, direction);
        var inside = EdgeRadius * EdgeRadius - (toCorner.LengthSquared() - ahead * ahead);
        return ahead > 0 && inside >= 0 ? enter + ahead - MathF.Sqrt(inside) : null;
    }

    private static Vector2 Flat(Vector3 v) => new(v.X, v.Y);
}
