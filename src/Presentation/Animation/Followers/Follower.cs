namespace Pexil.Presentation;

/// <summary>How a simple follower moves: by as much as its lead below its own parent, or as if it were the lead's child.</summary>
public enum ConnectionType { None, CopyMovement, ConnectAsChild }

/// <summary>A lead, and where it and its follower stood at first: in the world, and below their parents.</summary>
public sealed class FollowData
{
    public Transform? leadTransform;
    public Matrix leadMatrixDefault, myMatrixDefault, leadLocalMatrixDefault, myLocalMatrixDefault;

    internal bool IsSaved => leadMatrixDefault != default;

    internal void Save(Transform follower)
    {
        if (leadTransform.Live() is not { } lead) return;
        (leadMatrixDefault, myMatrixDefault) = (lead.World, follower.World);
        (leadLocalMatrixDefault, myLocalMatrixDefault) = (lead.GetLocalToParentMatrix(), follower.GetLocalToParentMatrix());
    }
}

/// <summary>Moves its object with one lead at a time.</summary>
public abstract class LeadFollower : Component
{
    public ConnectionType connectionType;
    public float positionFollowWeight, rotationFollowWeight, scaleFollowWeight = 1;

    protected abstract FollowData? Data { get; }

    protected override void Late()
    {
        if (Data is not { } data || data.leadTransform.Live() is not { } lead) return;
        // A lead that was set by code after the start.
        if (!data.IsSaved) data.Save(Transform);
        if (connectionType == ConnectionType.CopyMovement) CopyMovement(data, lead.GetLocalToParentMatrix());
        else if (connectionType == ConnectionType.ConnectAsChild) ConnectAsChild(data, lead.World);
    }

    private void CopyMovement(FollowData data, in Matrix lead)
    {
        Transform.LocalPosition = data.myLocalMatrixDefault.Position + (lead.Position - data.leadLocalMatrixDefault.Position) * positionFollowWeight;
        CopyScale(data, lead);
        Transform.LocalDegrees = Degrees(data.myLocalMatrixDefault) + (Degrees(lead) - Degrees(data.leadLocalMatrixDefault)) * rotationFollowWeight;
    }

    private void ConnectAsChild(FollowData data, in Matrix lead)
    {
        Vector3 ownPosition = data.myMatrixDefault.Position, first = Degrees(data.leadMatrixDefault);
        var place = lead.Point(Vector3.Transform(ownPosition - data.leadMatrixDefault.Position, Maths.Turn(-first)));
        Transform.Position = ownPosition + (place - ownPosition) * positionFollowWeight;
        CopyScale(data, lead);
        Transform.Degrees = Degrees(data.myMatrixDefault) + (Degrees(lead) - first) * rotationFollowWeight;
    }

    private void CopyScale(FollowData data, in Matrix lead)
    {
        var ownScale = Scale(data.myMatrixDefault);
        var target = Divide(Divide(ownScale * Scale(lead), Scale(data.leadMatrixDefault)), Transform.Parent?.WorldScale ?? Vector3.One);
        Transform.LocalScale = ownScale + (target - ownScale) * scaleFollowWeight;
    }

    /// <summary>An angle in degrees, brought within half a turn either way.</summary>
    public static float FloatAbs180(float f) =>
        f > 180 ? f - 360 * MathF.Ceiling((f - 180) / 360) : f < -180 ? f + 360 * MathF.Ceiling((-180 - f) / 360) : f;

    public static Vector3 V3Abs180(Vector3 v) => new(FloatAbs180(v.X), FloatAbs180(v.Y), FloatAbs180(v.Z));

    public static Vector3 CustomLerp(Vector3 a, Vector3 b, float f) => a + (b - a) * f;

    /// <summary>Each angle by itself, the short way.</summary>
    public static Quaternion CustomLerp(Quaternion a, Quaternion b, float f) =>
        Maths.Turn(Maths.Degrees(a) + V3Abs180(Maths.Degrees(b) - Maths.Degrees(a)) * f);

    private static Vector3 Degrees(in Matrix m) => Maths.Degrees(Maths.LookRotation(m.Axis(2), m.Axis(1)));

    private static Vector3 Scale(in Matrix m) => new(m.Axis(0).Length(), m.Axis(1).Length(), m.Axis(2).Length());

    /// <summary>What cannot be divided becomes 0.</summary>
    private static Vector3 Divide(Vector3 a, Vector3 b)
    {
        var quotient = a / b;
        for (var i = 0; i < 3; i++)
            if (!float.IsFinite(quotient[i])) quotient[i] = 0;
        return quotient;
    }
}

/// <summary>Moves its object with another one.</summary>
public sealed class Follower : LeadFollower
{
    private readonly FollowData data = new();

    [Stored] public Transform? leadTransform { get => data.leadTransform; set => data.leadTransform = value; }
    [Stored] public Matrix leadMatrixDefault { get => data.leadMatrixDefault; set => data.leadMatrixDefault = value; }
    [Stored] public Matrix myMatrixDefault { get => data.myMatrixDefault; set => data.myMatrixDefault = value; }
    [Stored] public Matrix leadLocalMatrixDefault { get => data.leadLocalMatrixDefault; set => data.leadLocalMatrixDefault = value; }
    [Stored] public Matrix myLocalMatrixDefault { get => data.myLocalMatrixDefault; set => data.myLocalMatrixDefault = value; }

    protected override FollowData Data => data;

    protected override void Wake()
    {
        if (!data.IsSaved) SavePositions();
    }

    /// <summary>Takes the present poses as the first ones.</summary>
    public void SavePositions() => data.Save(Transform);

    /// <summary>Writes a matrix to the console.</summary>
    public static void DebugMatrix(Matrix m) => Report.Plain("{0}", string.Join(" \n ", Mesh_Debugger.Rows(m)) + " ");
}

/// <summary>Moves its object with one of several others.</summary>
public sealed class MultipleFollower : LeadFollower
{
    /// <summary>Which one; a number without a lead follows nobody.</summary>
    public int followIndex;

    public FollowData?[] followData = [];

    protected override FollowData? Data => followData.ElementAtOrDefault(followIndex);

    protected override void Wake()
    {
        for (var i = 0; i < followData.Length; i++)
            if (followData[i] is { IsSaved: false }) SavePositions(i);
    }

    public void SavePositions(int index) => followData[index]?.Save(Transform);
}
