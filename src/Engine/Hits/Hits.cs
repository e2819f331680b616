namespace Pexil.Engine;

/// <summary>Hit tests: finds what lies under a finger, the first box that a ray meets, of either kind.</summary>
public static class Hits
{
    internal const float Tolerance = 1e-3f;

    private static readonly List<Collider> Running = [];

    static Hits() => Statics.Begin(Running.Clear);

    /// <summary>All colliders that run.</summary>
    public static IReadOnlyList<Collider> All => Running;

    public static Hit? First3D(Ray ray, int mask = -1, float length = float.PositiveInfinity) => First<BoxCollider>(ray, mask, length);

    public static Hit? First2D(Ray ray, int mask = -1, float length = float.PositiveInfinity) => First<BoxCollider2D>(ray, mask, length);

    /// <summary>Of all that a ray passes within their <see cref="Collider.Room"/> the nearest one.</summary>
    public static Hit? Passed(Ray ray, int mask = -1, float length = float.PositiveInfinity) => First<Collider>(ray, mask, length, isPassed: true);

    /// <summary>Where a ray meets a mesh: the distance, and the texture coordinates there.</summary>
    public static (float Distance, Vector2 UV)? MeetMesh(Ray ray, Mesh mesh, in Matrix world)
    {
        (float Distance, Vector2 UV)? first = null;
        var (vertices, uv) = (mesh.Vertices, mesh.UV);
        for (var part = 0; part < mesh.PartCount; part++)
        {
            if (mesh.GetTopology(part) != MeshTopology.Triangles) continue;
            var triangles = mesh.GetIndices(part);
            for (var i = 0; i + 2 < triangles.Length; i += 3)
            {
                int a = triangles[i], b = triangles[i + 1], c = triangles[i + 2];
                Vector3 corner = world.Point(vertices[a]), ab = world.Point(vertices[b]) - corner, ac = world.Point(vertices[c]) - corner;
                var across = Vector3.Cross(ray.Direction, ac);
                var det = Vector3.Dot(ab, across);
                if (MathF.Abs(det) < 1e-12f) continue;
                var to = ray.Origin - corner;
                var u = Vector3.Dot(to, across) / det;
                var turned = Vector3.Cross(to, ab);
                var v = Vector3.Dot(ray.Direction, turned) / det;
                var distance = Vector3.Dot(ac, turned) / det;
                if (u < 0 || v < 0 || u + v > 1 || distance < 0 || distance > first?.Distance) continue;
                first = (distance, uv.Length == vertices.Length ? uv[a] * (1 - u - v) + uv[b] * u + uv[c] * v : default);
            }
        }

        return first;
    }

    internal static void Add(Collider collider) => Running.Add(collider);

    internal static void Remove(Collider collider) => Running.Remove(collider);

    private static Hit? First<T>(in Ray ray, int mask, float length, bool isPassed = false) where T : Collider
    {
        Hit? first = null;
        for (var i = 0; i < Running.Count; i++)
        {
            if (Running[i] is not T collider || (mask >> collider.Owner.Layer & 1) == 0 || collider.Meet(ray, length) is not { } hit) continue;
            if (hit.Beside > Tolerance != isPassed) continue;
            if (Crop.Around(collider.Owner) is { } crop && !crop.Holds(hit.Point)) continue;
            if (first is null || IsBefore(hit, first.Value, ray)) first = hit;
        }

        return first;
    }

    /// <summary>Of equally distant ones the one that is drawn on top.</summary>
    private static bool IsBefore(in Hit a, in Hit b, in Ray ray)
    {
        if (a.CompareTo(b) is not 0 and var order) return order < 0;
        var nearer = Vector3.Dot(b.Owner.Transform.Position - a.Owner.Transform.Position, ray.Direction);
        if (MathF.Abs(nearer) > Tolerance) return nearer > 0;
        Painter.NumberTree();
        return a.Owner.TreeNumber >= b.Owner.TreeNumber;
    }
}

/// <summary>A collider that a ray met, or passed at the distance <paramref name="Beside"/>, within its <see cref="Collider.Room"/>.</summary>
public readonly record struct Hit(Collider Collider, float Distance, Vector3 Point, float Beside = 0)
{
    public SceneObject Owner => Collider.Owner;

    /// <summary>Below 0 if a finger means this one rather than the other: what is nearest to it, then what is nearest to the eye.</summary>
    public int CompareTo(in Hit other)
    {
        if (MathF.Abs(Beside - other.Beside) > Hits.Tolerance) return Beside.CompareTo(other.Beside);
        return MathF.Abs(Distance - other.Distance) > Hits.Tolerance ? Distance.CompareTo(other.Distance) : 0;
    }
}
