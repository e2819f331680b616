namespace Pexil.Presentation;

/// <summary>Place, turn and size: of an object below its parent, or from one such pose to another.</summary>
public readonly record struct Pose(Vector3 Position, Quaternion Rotation, Vector3 Scale)
{
    public static readonly Pose None = new(default, Quaternion.Identity, Vector3.One);

    public static Pose Of(Transform t) => new(t.LocalPosition, t.LocalRotation, t.LocalScale);

    public Matrix Matrix => Matrix.Pose(Position, Rotation, Scale);

    /// <summary>How far an object has come since it stood elsewhere.</summary>
    public Pose Since(Pose start) => new(Position - start.Position, Quaternion.Inverse(start.Rotation) * Rotation, Scale / start.Scale);

    public void Apply(Transform to) => (to.LocalPosition, to.LocalRotation, to.LocalScale) = (Position, Rotation, Scale);
}
