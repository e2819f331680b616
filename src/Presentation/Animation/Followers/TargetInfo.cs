namespace Pexil.Presentation;

/// <summary>One of those that a <see cref="FollowerConstraint"/> follows, and where both stood at first.</summary>
public sealed class TargetInfo
{
    public Transform? Target;
    public float TotalWeight = 1, PositionWeight = 1, RotationWeight = 1, ScaleWeight = 1;

    /// <summary>The target's own pose.</summary>
    public Vector3 TargetPosition;
    public Quaternion TargetRotation = Quaternion.Identity;
    public Vector3 TargetScale = Vector3.One;

    /// <summary>The follower's pose, as if it were the target's child.</summary>
    public Matrix FollowerMatrix = Matrix.Identity;

    /// <summary>Null, if the target is gone.</summary>
    internal Transform? Live => Target.Live();

    private Pose Saved => new(TargetPosition, TargetRotation, TargetScale);

    public Matrix TargetMatrix => Saved.Matrix;

    public Matrix TargetMatrixWorld => Live is not { } target ? default : target.Parent is { } parent ? parent.World * TargetMatrix : TargetMatrix;

    public Matrix FollowerMatrixWorld => Live is { } target ? target.World * FollowerMatrix : FollowerMatrix;

    internal bool IsSaved => TargetMatrix != Matrix.Identity || FollowerMatrix != Matrix.Identity;

    internal void Save(Transform follower)
    {
        (TargetPosition, TargetRotation, TargetScale) = Live is { } target ? Pose.Of(target) : Pose.None;
        FollowerMatrix = follower.GetLocalToObjectMatrix(Live);
    }

    internal void Restore()
    {
        if (Live is { } target) Saved.Apply(target);
    }

    /// <summary>Where a child of the target would stand below another parent.</summary>
    public Pose GetChildPose(Transform? parent)
    {
        var m = parent is null ? FollowerMatrixWorld : parent.WorldToLocal * FollowerMatrixWorld;
        Vector3 x = m.Axis(0), y = m.Axis(1), z = m.Axis(2), normal = Vector3.Cross(x, y);
        var scale = new Vector3(x.Length(), y.Length(), z.Length());
        if (Vector3.Dot(normal, z) < 0) (z, scale.Z) = (-z, -scale.Z);
        return new(m.Position, normal == default ? Quaternion.Identity : Maths.LookRotation(z, y), scale);
    }

    /// <summary>How far the target would take the follower from its first pose.</summary>
    public Pose GetRelativePose(FollowerConstraint follower) => follower.RelationType switch
    {
        _ when Target == follower.Transform => Pose.None,
        RelationType.Child => GetChildPose(follower.Transform.Parent).Since(follower.Initial),
        RelationType.Imitator when Live is { } target => Pose.Of(target).Since(Saved),
        _ => Pose.None,
    };
}
