using SkiaSharp;

namespace Pexil.Engine;

/// <summary>A line through the plane that can be walked by distance.</summary>
public sealed class CurvePath : IDisposable
{
    private readonly SKPath path;
    private readonly SKPathMeasure measure;

    /// <summary>From path data as in vector pictures ("M0 0 C …").</summary>
    public CurvePath(string data) : this(SKPath.ParseSvgPathData(data) ?? throw new FormatException($"'{data}' is no path")) { }

    /// <summary>A spline through points.</summary>
    public CurvePath(IReadOnlyList<Vector2> points, bool isClosed = false) : this(Through(points, isClosed)) { }

    private CurvePath(SKPath path)
    {
        this.path = path;
        measure = new(path, false, 4);
    }

    public float Length => measure.Length;

    public Vector2 PointAt(float distance) => measure.GetPosition(distance, out var p) ? new(p.X, p.Y) : default;

    /// <summary>Of length 1.</summary>
    public Vector2 DirectionAt(float distance) => measure.GetTangent(distance, out var d) ? new(d.X, d.Y) : Vector2.UnitX;

    public void Dispose()
    {
        measure.Dispose();
        path.Dispose();
    }

    private static SKPath Through(IReadOnlyList<Vector2> points, bool isClosed)
    {
        using var path = new SKPathBuilder();
        var count = points.Count;
        if (count > 0) path.MoveTo(points[0].X, points[0].Y);
        for (var i = 0; i < (isClosed ? count : count - 1); i++)
        {
            Vector2 a = At(i - 1), b = At(i), c = At(i + 1), d = At(i + 2);
            Vector2 control1 = b + (c - a) / 6, control2 = c - (d - b) / 6;
            path.CubicTo(control1.X, control1.Y, control2.X, control2.Y, c.X, c.Y);
        }

        return path.Detach();

        Vector2 At(int i) => points[isClosed ? (i + count) % count : Math.Clamp(i, 0, count - 1)];
    }
}
