namespace Pexil.Foundation;

/// <summary>Vectors component by component, and what rectangles, boxes, matrices and placements have to do with them.</summary>
public static class VectorExtensions
{
    public static Vector2 Multiply(this Vector2 v, float f) => v * f;
    public static Vector3 Multiply(this Vector3 v, float f) => v * f;
    public static Vector4 Multiply(this Vector4 v, float f) => v * f;
    public static Vector2 Multiply(this Vector2 v, Vector2 w) => v * w;
    public static Vector3 Multiply(this Vector3 v, Vector3 w) => v * w;
    public static Vector4 Multiply(this Vector4 v, Vector4 w) => v * w;

    public static Vector2 Divide(this Vector2 v, float f) => v / f;
    public static Vector3 Divide(this Vector3 v, float f) => v / f;
    public static Vector4 Divide(this Vector4 v, float f) => v / f;
    public static Vector2 Divide(this Vector2 v, Vector2 w) => v / w;
    public static Vector3 Divide(this Vector3 v, Vector3 w) => v / w;
    public static Vector4 Divide(this Vector4 v, Vector4 w) => v / w;

    public static Vector2 Absolute(this Vector2 v) => Vector2.Abs(v);
    public static Vector3 Absolute(this Vector3 v) => Vector3.Abs(v);
    public static Vector4 Absolute(this Vector4 v) => Vector4.Abs(v);

    public static float Min(this Vector2 v) => Math.Min(v.X, v.Y);
    public static float Min(this Vector3 v) => Math.Min(Math.Min(v.X, v.Y), v.Z);
    public static float Min(this Vector4 v) => Math.Min(Math.Min(v.X, v.Y), Math.Min(v.Z, v.W));
    public static float Max(this Vector2 v) => Math.Max(v.X, v.Y);
    public static float Max(this Vector3 v) => Math.Max(Math.Max(v.X, v.Y), v.Z);
    public static float Max(this Vector4 v) => Math.Max(Math.Max(v.X, v.Y), Math.Max(v.Z, v.W));

    public static Vector2 To2D(this Vector3 v) => new(v.X, v.Y);
    public static Vector2 To2D(this Vector4 v) => new(v.X, v.Y);
    public static Vector3 To3D(this Vector2 v, float z = 0) => new(v, z);
    public static Vector3 To3D(this Vector4 v) => new(v.X, v.Y, v.Z);
    public static Vector4 To4D(this Vector2 v, float z = 0, float w = 0) => new(v, z, w);
    public static Vector4 To4D(this Vector3 v, float w = 0) => new(v, w);

    // Rectangles and boxes --------------------------------------------------------------------------------------------

    public static Vector2 Min(this Rect r) => new(r.XMin, r.YMin);
    public static Vector2 Max(this Rect r) => new(r.XMax, r.YMax);
    public static Vector2 Extents(this Rect r) => r.Size * 0.5f;

    /// <summary>The smallest rectangle that holds this one and a point.</summary>
    public static Rect Encapsulate(this Rect r, float x, float y) => r.Encapsulate(new Vector2(x, y));

    public static Rect Encapsulate(this Rect r, Vector2 point) => Rect.FromMinMax(Vector2.Min(r.Min(), point), Vector2.Max(r.Max(), point));

    public static Rect Encapsulate(this Rect r, Rect other) => Rect.FromMinMax(Vector2.Min(r.Min(), other.Min()), Vector2.Max(r.Max(), other.Max()));

    /// <summary>What two have in common; where they lie apart, a side is negative.</summary>
    public static Rect Intersection(this Rect r, Rect other) => Rect.FromMinMax(Vector2.Max(r.Min(), other.Min()), Vector2.Min(r.Max(), other.Max()));

    public static float CommonArea(this Rect r, Rect other) => r.Intersection(other) is { Width: > 0, Height: > 0 } common ? common.Width * common.Height : 0;

    /// <summary>Moves every side outwards, or inwards by a negative amount.</summary>
    public static Rect Expand(this Rect r, float x, float y) => r.Expand(new Vector2(x, y));

    public static Rect Expand(this Rect r, float value) => r.Expand(new Vector2(value));

    public static Rect Expand(this Rect r, Vector2 vector) => Rect.FromMinMax(r.Min() - vector, r.Max() + vector);

    /// <summary>A corner: above 0 an index means the upper end of its axis.</summary>
    public static Vector2 GetVertex(this Rect r, int indexX, int indexY) => new(indexX <= 0 ? r.XMin : r.XMax, indexY <= 0 ? r.YMin : r.YMax);

    public static Vector3 GetVertex(this Bounds b, int indexX, int indexY, int indexZ)
    {
        Vector3 min = b.Min, max = b.Max;
        return new(indexX <= 0 ? min.X : max.X, indexY <= 0 ? min.Y : max.Y, indexZ <= 0 ? min.Z : max.Z);
    }

    public static Bounds ToBounds(this Rect r, float centerZ = 0, float sizeZ = 0) => new(new(r.Center, centerZ), new(r.Size, sizeZ));

    public static Rect ToRect(this Bounds b) => new(b.Min.X, b.Min.Y, b.Size.X, b.Size.Y);

    // Matrices ---------------------------------------------------------------------------------------------------------

    public static Vector3 ExtractPosition(this Matrix m) => m.Position;
    public static Quaternion ExtractRotation(this Matrix m) => Maths.LookRotation(m.Axis(2), m.Axis(1));

    /// <summary>The lengths of the whole columns.</summary>
    public static Vector3 ExtractScale(this Matrix m) =>
        new(new Vector4(m.Axis(0), m.M30).Length(), new Vector4(m.Axis(1), m.M31).Length(), new Vector4(m.Axis(2), m.M32).Length());
}
