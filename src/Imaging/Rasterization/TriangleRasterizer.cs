namespace Pexil.Imaging;

public class TriangleRasterizer : ShapeRasterizer
{
    private readonly Edge[] edges = new Edge[3];
    private Vector2 barycentricFactor1, barycentricFactor2;

    public Vector2 Vertex0 => edges[0].Start;
    public Vector2 Vertex1 => edges[1].Start;
    public Vector2 Vertex2 => edges[2].Start;

    /// <summary>How finely corners are placed within a pixel, from 0 to 16.</summary>
    public int SubpixelBits { get; set; } = 4;

    public void Set(Vector2 vertex0, Vector2 vertex1, Vector2 vertex2)
    {
        Vector2 edge0 = vertex1 - vertex0, edge1 = vertex2 - vertex1, edge2 = vertex0 - vertex2;
        var area = Cross(edge0, edge2);
        Orientation = area >= 0 ? 1 : -1;
        (edges[0], edges[1], edges[2]) = (new(vertex0, edge0, Orientation), new(vertex1, edge1, Orientation), new(vertex2, edge2, Orientation));
        (barycentricFactor1, barycentricFactor2) = (edge2 / area, edge0 / area);
    }

    /// <summary>A point on an edge is outside.</summary>
    public override void Evaluate(Vector2 point, out float squaredDistance, out float windingNumber)
    {
        squaredDistance = float.PositiveInfinity;
        windingNumber = 1;
        foreach (ref readonly var edge in edges.AsSpan())
        {
            var toPoint = point - edge.Start;
            var offset = toPoint - Math.Clamp(Vector2.Dot(toPoint, edge.Scaled), 0, 1) * edge.Direction;
            if (offset.LengthSquared() < squaredDistance) squaredDistance = offset.LengthSquared();
            if (!(Cross(toPoint, edge.Oriented) > 0)) windingNumber = 0;
        }
    }

    /// <summary>How much each corner has of the point: 1 in itself, 0 on the edge across.</summary>
    public Vector3 GetBarycentric(Vector2 point)
    {
        var toPoint = point - Vertex0;
        float b1 = Cross(toPoint, barycentricFactor1), b2 = Cross(toPoint, barycentricFactor2);
        return new(1 - b1 - b2, b1, b2);
    }

    /// <summary>Reports the covered pixels, or the whole viewport. Triangles that share an edge share no pixel. An empty viewport cuts nothing off.</summary>
    public void ScanBarycentric(Action<int, int, Vector3> callback, bool extrapolate)
    {
        if (!extrapolate) ScanBarycentricRows(callback.ForEach());
        else foreach (var (x, y) in Pixels) callback(x, y, GetBarycentric(Middle(x, y)));
    }

    /// <summary>The covered pixels in whole rows, which is many times faster.</summary>
    public void ScanBarycentricRows(PixelRow<Vector3> callback)
    {
        if (!IsCulled) new TriangleGrid(Vertex0, Vertex1, Vertex2, Orientation, SubpixelBits).Scan(callback, Viewport);
    }

    private static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - b.X * a.Y;

    private readonly struct Edge(Vector2 start, Vector2 direction, int orientation)
    {
        public readonly Vector2 Start = start;
        public readonly Vector2 Direction = direction;
        public readonly Vector2 Scaled = direction.LengthSquared() > float.Epsilon ? direction / direction.LengthSquared() : default;
        public readonly Vector2 Oriented = direction * orientation;
    }
}
