namespace Pexil.Engine;

/// <summary>A 4×4 matrix for column vectors: columns 0 to 2 are the scaled axes, column 3 the position.</summary>
public record struct Matrix(
    float M00, float M01, float M02, float M03,
    float M10, float M11, float M12, float M13,
    float M20, float M21, float M22, float M23,
    float M30 = 0, float M31 = 0, float M32 = 0, float M33 = 1)
{
    public static readonly Matrix Identity = new(1, 0, 0, 0, 0, 1, 0, 0, 0, 0, 1, 0);

    /// <summary>Scales, then rotates, then moves.</summary>
    public static Matrix Pose(Vector3 position, Quaternion q, Vector3 scale)
    {
        float x2 = q.X + q.X, y2 = q.Y + q.Y, z2 = q.Z + q.Z;
        float xx = q.X * x2, yy = q.Y * y2, zz = q.Z * z2, xy = q.X * y2, xz = q.X * z2, yz = q.Y * z2;
        float wx = q.W * x2, wy = q.W * y2, wz = q.W * z2;
        return new(
            (1 - yy - zz) * scale.X, (xy - wz) * scale.Y, (xz + wy) * scale.Z, position.X,
            (xy + wz) * scale.X, (1 - xx - zz) * scale.Y, (yz - wx) * scale.Z, position.Y,
            (xz - wy) * scale.X, (yz + wx) * scale.Y, (1 - xx - yy) * scale.Z, position.Z);
    }

    /// <summary>Undoes <see cref="Pose"/>; an axis of size zero becomes zero.</summary>
    public static Matrix InversePose(Vector3 position, Quaternion q, Vector3 scale) =>
        Pose(Vector3.Zero, Quaternion.Identity, new(Inverse(scale.X), Inverse(scale.Y), Inverse(scale.Z)))
        * Pose(Vector3.Zero, Quaternion.Inverse(q), Vector3.One)
        * Pose(-position, Quaternion.Identity, Vector3.One);

    private static float Inverse(float size) => size == 0 ? 0 : 1 / size;

    public readonly Vector3 Point(Vector3 p) => new(
        M00 * p.X + M01 * p.Y + M02 * p.Z + M03,
        M10 * p.X + M11 * p.Y + M12 * p.Z + M13,
        M20 * p.X + M21 * p.Y + M22 * p.Z + M23);

    public readonly Vector3 Direction(Vector3 v) => new(
        M00 * v.X + M01 * v.Y + M02 * v.Z,
        M10 * v.X + M11 * v.Y + M12 * v.Z,
        M20 * v.X + M21 * v.Y + M22 * v.Z);

    public readonly Vector3 Axis(int column) => column switch
    {
        0 => new(M00, M10, M20),
        1 => new(M01, M11, M21),
        2 => new(M02, M12, M22),
        _ => Position,
    };

    public readonly Vector3 Position => new(M03, M13, M23);

    public static Matrix operator *(in Matrix a, in Matrix b) => FromNumerics(a.ToNumerics() * b.ToNumerics());

    /// <summary>Null if the matrix flattens space.</summary>
    public readonly Matrix? Inverse() => Matrix4x4.Invert(ToNumerics(), out var inverse) ? FromNumerics(inverse) : null;

    public readonly float Determinant => Vector3.Dot(Axis(0), Vector3.Cross(Axis(1), Axis(2)));

    // Products and inverses of the same rows and columns are the same for both conventions.
    private readonly Matrix4x4 ToNumerics() => new(M00, M01, M02, M03, M10, M11, M12, M13, M20, M21, M22, M23, M30, M31, M32, M33);

    private static Matrix FromNumerics(in Matrix4x4 m) => new(
        m.M11, m.M12, m.M13, m.M14, m.M21, m.M22, m.M23, m.M24, m.M31, m.M32, m.M33, m.M34, m.M41, m.M42, m.M43, m.M44);
}
