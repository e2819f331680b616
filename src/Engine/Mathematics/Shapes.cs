namespace Pexil.Engine;

/// <summary>A rectangle by its lower left corner and size; a negative size stays as it is.</summary>
public record struct Rect(float X, float Y, float Width, float Height)
{
    public readonly float XMin => X;
    public readonly float YMin => Y;
    public readonly float XMax => X + Width;
    public readonly float YMax => Y + Height;
    public readonly Vector2 Center => new(X + Width / 2, Y + Height / 2);
    public readonly Vector2 Size => new(Width, Height);

    public readonly bool Contains(Vector2 p) => p.X >= XMin && p.X < XMax && p.Y >= YMin && p.Y < YMax;

    public static Rect FromMinMax(Vector2 min, Vector2 max) => new(min.X, min.Y, max.X - min.X, max.Y - min.Y);

    public static Rect Around(Vector2 center, Vector2 size) => new(center.X - size.X / 2, center.Y - size.Y / 2, size.X, size.Y);
}

/// <summary>A box along the axes, by centre and size.</summary>
public record struct Bounds(Vector3 Center, Vector3 Size)
{
    public readonly Vector3 Extents => Size / 2;
    public readonly Vector3 Min => Center - Size / 2;
    public readonly Vector3 Max => Center + Size / 2;

    public static Bounds FromMinMax(Vector3 min, Vector3 max) => new((min + max) / 2, max - min);

    public readonly Bounds With(Vector3 point) => FromMinMax(Vector3.Min(Min, point), Vector3.Max(Max, point));

    public readonly Bounds With(Bounds other) => FromMinMax(Vector3.Min(Min, other.Min), Vector3.Max(Max, other.Max));

    public readonly bool Contains(Vector3 p)
    {
        var min = Min;
        var max = Max;
        return p.X >= min.X && p.X <= max.X && p.Y >= min.Y && p.Y <= max.Y && p.Z >= min.Z && p.Z <= max.Z;
    }

    /// <summary>The smallest box along the axes that holds this one after <paramref name="matrix"/>.</summary>
    public readonly Bounds Transformed(in Matrix matrix)
    {
        var e = Extents;
        var size = new Vector3(
            MathF.Abs(matrix.M00) * e.X + MathF.Abs(matrix.M01) * e.Y + MathF.Abs(matrix.M02) * e.Z,
            MathF.Abs(matrix.M10) * e.X + MathF.Abs(matrix.M11) * e.Y + MathF.Abs(matrix.M12) * e.Z,
            MathF.Abs(matrix.M20) * e.X + MathF.Abs(matrix.M21) * e.Y + MathF.Abs(matrix.M22) * e.Z);
        return new(matrix.Point(Center), size * 2);
    }
}

/// <summary>A ray from a point in a direction of length 1.</summary>
public readonly record struct Ray
{
    public Vector3 Origin { get; }
    public Vector3 Direction { get; }

    public Ray(Vector3 origin, Vector3 direction)
    {
        Origin = origin;
        Direction = Maths.Normalize(direction);
    }

    public Vector3 At(float distance) => Origin + Direction * distance;
}
