namespace Pexil.Presentation;

/// <summary>
/// What one target last did. Its turn is counted on beyond half a revolution, so that whoever follows with a smaller weight turns the
/// way that the target turned, and not the shortest one.
/// </summary>
public sealed class PoseState
{
    private Transform? target;
    private RelationType relationType;
    private Quaternion rotation;

    // A turn of nothing, or of whole revolutions, has no axis: then the last one counts.
    private Vector3 lastAxis;

    public Vector3 Position { get; private set; }
    public Vector3 Scale { get; private set; }

    /// <summary>Half revolutions.</summary>
    public int Turns { get; private set; }

    public Vector3 Axis { get; private set; }

    /// <summary>In degrees.</summary>
    public float Angle { get; private set; }

    public void UpdatePose(Transform? newTarget, RelationType relation, Pose pose)
    {
        float angle;
        if (newTarget == target && relation == relationType) angle = UpdateAngleAxis(pose.Rotation);
        else
        {
            (target, relationType, Turns) = (newTarget, relation, 0);
            (Axis, angle) = ToAxisAngle(pose.Rotation);
            lastAxis = Axis;
        }

        (Position, rotation, Scale) = (pose.Position, pose.Rotation, pose.Scale);
        Angle = angle / Maths.Radians;
    }

    /// <summary>The shorter turn, up to half a revolution in radians, about an axis of any length.</summary>
    public static (Vector3 Axis, float Angle) ToAxisAngle(Quaternion q)
    {
        if (q.W < 0) q = -q;
        return (new(q.X, q.Y, q.Z), 2 * MathF.Acos(Math.Min(q.W, 1)));
    }

    private float UpdateAngleAxis(Quaternion newRotation)
    {
        var (_, previousAngle) = ToAxisAngle(rotation);
        var (axis, angle) = ToAxisAngle(newRotation);
        if (axis.LengthSquared() < 1e-10f) axis = lastAxis;
        if (Vector3.Dot(lastAxis, axis) < 0)
        {
            var isEven = Turns % 2 == 0;
            // The axis turned over: at half a revolution, or on the way through none.
            if (previousAngle + angle > MathF.PI) Turns += isEven ? 1 : -1;
            else if (Turns != 0) Turns += isEven ? -1 : 1;
        }

        lastAxis = axis;
        var isOdd = Turns % 2 != 0;
        Axis = isOdd ? -axis : axis;
        return (isOdd ? MathF.Abs(MathF.PI - angle) : angle) + Turns * MathF.PI;
    }
}
