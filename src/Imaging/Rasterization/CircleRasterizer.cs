using System.Runtime.Intrinsics;

namespace Pexil.Imaging;

/// <summary>A circle. A negative radius draws the same one the other way round.</summary>
public class CircleRasterizer : ShapeRasterizer
{
    private float absRadius;
    private float squaredRadius;

    public Vector2 Center { get; private set; }
    public float Radius { get; private set; }

    public void Set(Vector2 center, float radius)
    {
        (Center, Radius, absRadius, squaredRadius) = (center, radius, MathF.Abs(radius), radius * radius);
        Orientation = radius >= 0 ? 1 : -1;
    }

    public override void Evaluate(Vector2 point, out float squaredDistance, out float windingNumber)
    {
        var depth = absRadius - Vector2.Distance(point, Center);
        squaredDistance = depth * depth;
        windingNumber = depth > 0 ? 1 : 0;
    }

    public override float GetDistance(Vector2 point) => MathF.Abs(GetSignedDistance(point));
    public override float GetWindingNumber(Vector2 point) => Contains(point) ? 1 : 0;
    public override float GetSignedDistance(Vector2 point) => absRadius - Vector2.Distance(point, Center);
    public override bool Contains(Vector2 point) => Vector2.DistanceSquared(point, Center) < squaredRadius;

    public override void ScanSigned(Action<int, int, float> callback, float min, float max)
    {
        if (float.IsNaN(min)) min = float.NegativeInfinity;
        if (float.IsNaN(max)) max = float.PositiveInfinity;
        if (IsCulled)
        {
            if (float.IsNegativeInfinity(min)) ScanCulled(callback);
            return;
        }

        foreach (var (x, y) in Pixels)
        {
            var distance = absRadius - Vector2.Distance(Middle(x, y), Center);
            if (min <= distance && distance <= max) callback(x, y, distance);
        }
    }

    /// <summary>Reports how much of each pixel around the circle it covers, zero included; the edge is as soft as the feather is wide. Pixels are looked at in their corner.</summary>
    public void ScanAntialiased(Action<int, int, float> callback, float feather) => ScanAntialiasedRows(callback.ForEach(), feather);

    /// <summary>Reports how much of each pixel around the circle it covers in whole rows, which is many times faster than pixel by pixel.</summary>
    public void ScanAntialiasedRows(PixelRow<float> callback, float feather)
    {
        if (IsCulled) return;
        feather = Math.Clamp(feather, 0, 2 * absRadius);
        float outer = absRadius + feather * 0.5f, inner = absRadius - feather * 0.5f;
        var min = Int2D.Max(Int2D.Floor(Center - new Vector2(outer)), Viewport.Min);
        var max = Int2D.Min(Int2D.Ceil(Center + new Vector2(outer)), Viewport.Max - 1);
        if (min.X > max.X) return;
        var count = max.X - min.X + 1;
        float[] columns = new float[Lanes.Padded(count)], coverage = new float[columns.Length];
        for (var i = 0; i < count; i++) columns[i] = (min.X + i - Center.X) * (min.X + i - Center.X);

        for (var y = min.Y; y <= max.Y; y++)
        {
            var row = Vector512.Create((y - Center.Y) * (y - Center.Y));
            for (var i = 0; i < columns.Length; i += Lanes.Count)
            {
                var squared = row + Vector512.LoadUnsafe(ref columns[i]);
                var isInside = Vector512.LessThan(squared, Vector512.Create(inner * inner));
                var isOutside = Vector512.GreaterThanOrEqual(squared, Vector512.Create(outer * outer));
                var covered = Vector512.ConditionalSelect(isInside, Vector512<float>.One, Vector512<float>.Zero);
                if ((isInside | isOutside) != Vector512<float>.AllBitsSet)
                {
                    var edge = (Vector512.Create(absRadius) - Vector512.Sqrt(squared)) / feather + Vector512.Create(0.5f);
                    covered = Vector512.ConditionalSelect(isInside | isOutside, covered, edge);
                }

                covered.StoreUnsafe(ref coverage[i]);
            }

            callback(min.X, y, coverage.AsSpan(0, count));
        }
    }
}
