namespace Pexil.Presentation;

/// <summary>Adds up what the targets of a follower ask for: places are added, turns follow one another, sizes are multiplied.</summary>
internal sealed class Accumulator(FollowerConstraint follower)
{
    private Pose offset;
    private float positionWeightMain, rotationWeightMain, scaleWeightMain, positionWeight, rotationWeight, scaleWeight;

    /// <summary>Tells whether the follower follows at all.</summary>
    public bool Begin()
    {
        offset = Pose.None;
        positionWeightMain = follower.UpdatePosition ? follower.PositionWeight * follower.TotalWeight : 0;
        rotationWeightMain = follower.UpdateRotation ? follower.RotationWeight * follower.TotalWeight : 0;
        scaleWeightMain = follower.UpdateScale ? follower.ScaleWeight * follower.TotalWeight : 0;
        return positionWeightMain != 0 || rotationWeightMain != 0 || scaleWeightMain != 0;
    }

    /// <summary>Tells whether a target counts.</summary>
    public bool SetWeights(TargetInfo target)
    {
        positionWeight = target.TotalWeight * positionWeightMain * target.PositionWeight;
        rotationWeight = target.TotalWeight * rotationWeightMain * target.RotationWeight;
        scaleWeight = target.TotalWeight * scaleWeightMain * target.ScaleWeight;
        return positionWeight != 0 || rotationWeight != 0 || scaleWeight != 0;
    }

    /// <summary>Turns the shortest way.</summary>
    public void Add(Pose pose)
    {
        var (axis, angle) = PoseState.ToAxisAngle(pose.Rotation);
        Add(pose.Position, axis, angle / Maths.Radians, pose.Scale);
    }

    public void Add(Vector3 position, Vector3 axis, float angle, Vector3 scale) => offset = new(
        positionWeight == 0 ? offset.Position : offset.Position + position * positionWeight,
        rotationWeight == 0 ? offset.Rotation : offset.Rotation * Quaternion.CreateFromAxisAngle(Maths.Normalize(axis), angle * rotationWeight * Maths.Radians),
        scaleWeight == 0 ? offset.Scale : offset.Scale * (Vector3.One + (scale - Vector3.One) * Math.Clamp(scaleWeight, 0, 1)));

    /// <summary>What cannot be reckoned, as with a target of size 0, stays at the first pose.</summary>
    public void Apply()
    {
        var (to, initial) = (follower.Transform, follower.Initial);
        if (follower.UpdatePosition) to.LocalPosition = initial.Position + (IsFinite(offset.Position) ? offset.Position : default);
        if (follower.UpdateRotation) to.LocalRotation = IsFinite(offset.Rotation) ? initial.Rotation * offset.Rotation : initial.Rotation;
        if (follower.UpdateScale) to.LocalScale = initial.Scale * (IsFinite(offset.Scale) ? offset.Scale : Vector3.One);
    }

    private static bool IsFinite(Vector3 v) => float.IsFinite(v.X) && float.IsFinite(v.Y) && float.IsFinite(v.Z);

    private static bool IsFinite(Quaternion q) => IsFinite(new Vector3(q.X, q.Y, q.Z)) && float.IsFinite(q.W);
}
