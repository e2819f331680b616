namespace Pexil.Presentation;

/// <summary>How a follower moves: as its targets do, or as if it were their child.</summary>
public enum RelationType { None, Imitator, Child }

/// <summary>Moves its object with others that are not its parents, each with a weight of its own.</summary>
public sealed class FollowerConstraint : Component
{
    public RelationType RelationType;
    public bool UpdatePosition = true, UpdateRotation = true, UpdateScale = true;

    /// <summary>Follows turns of more than half a revolution the whole way.</summary>
    public bool SmoothRotation = true;

    public float TotalWeight = 1, PositionWeight = 1, RotationWeight = 1, ScaleWeight = 1;
    public List<TargetInfo?> TargetInfos = [];

    /// <summary>The pose from which it is moved.</summary>
    public Vector3 InitialPosition;
    public Quaternion InitialRotation = Quaternion.Identity;
    public Vector3 InitialScale = Vector3.One;

    private readonly List<PoseState> poseStates = [];
    private readonly Accumulator accumulator;

    public FollowerConstraint() => accumulator = new(this);

    internal Pose Initial => new(InitialPosition, InitialRotation, InitialScale);

    public Matrix InitialMatrix => Initial.Matrix;

    public Matrix InitialMatrixWorld => Transform.Parent is { } parent ? parent.World * InitialMatrix : InitialMatrix;

    public bool IsDriven => TargetInfos.Count > 0 && RelationType != RelationType.None && (UpdatePosition || UpdateRotation || UpdateScale);

    /// <summary>First poses that the scene's file leaves out are taken from where the objects stand now.</summary>
    protected override void Wake()
    {
        if (InitialMatrix == Matrix.Identity) SavePose();
        for (var i = 0; i < TargetInfos.Count; i++)
            if (TargetInfos[i] is { IsSaved: false }) SavePose(i);
    }

    protected override void Late()
    {
        UpdateStates();
        if (!IsDriven) return;
        var follows = accumulator.Begin();
        for (var i = 0; follows && i < TargetInfos.Count; i++)
        {
            if (TargetInfos[i] is not { } info || info.Target == Transform || !accumulator.SetWeights(info)) continue;
            if (SmoothRotation) accumulator.Add(poseStates[i].Position, poseStates[i].Axis, poseStates[i].Angle, poseStates[i].Scale);
            else accumulator.Add(info.GetRelativePose(this));
        }

        accumulator.Apply();
    }

    public void Reset()
    {
        if (TargetInfos.Count == 0) TargetInfos.Add(new());
        SavePose();
    }

    /// <summary>Takes the present pose as the first one.</summary>
    public void SavePose() => (InitialPosition, InitialRotation, InitialScale) = Pose.Of(Transform);

    /// <summary>Takes the present pose of a target as its first one, and how both stand to each other.</summary>
    public void SavePose(int index) => At(index)?.Save(Transform);

    /// <summary>Goes back to the first pose, and rests there.</summary>
    public void SnapPose()
    {
        Initial.Apply(Transform);
        if (IsDriven && IsActiveAndEnabled) TotalWeight = 0;
    }

    /// <summary>Follows one target alone, from where both stood at first.</summary>
    public void SnapPose(int index)
    {
        if (At(index) is not { } info || RelationType == RelationType.None) return;
        if (RelationType == RelationType.Child) info.GetChildPose(Transform.Parent).Apply(Transform);
        else
        {
            info.Restore();
            Initial.Apply(Transform);
        }

        SnapWeight(index);
    }

    public void SnapWeight(int snapIndex)
    {
        if (!IsDriven || !IsActiveAndEnabled) return;
        TotalWeight = PositionWeight = RotationWeight = ScaleWeight = 1;
        foreach (var info in TargetInfos)
            if (info is not null) info.TotalWeight = 0;
        if (At(snapIndex) is { } snapped) snapped.TotalWeight = snapped.PositionWeight = snapped.RotationWeight = snapped.ScaleWeight = 1;
    }

    private TargetInfo? At(int index) => (uint)index < TargetInfos.Count ? TargetInfos[index] : null;

    private void UpdateStates()
    {
        var count = SmoothRotation ? TargetInfos.Count : 0;
        while (poseStates.Count > count) poseStates.RemoveAt(poseStates.Count - 1);
        while (poseStates.Count < count) poseStates.Add(new());
        for (var i = 0; i < count; i++)
            if (TargetInfos[i] is { } info) poseStates[i].UpdatePose(info.Target, RelationType, info.GetRelativePose(this));
    }
}
