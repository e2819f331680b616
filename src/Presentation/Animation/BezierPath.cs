namespace Pexil.Presentation;

/// <summary>What lies beyond the end of a path.</summary>
public enum EndOfPathInstruction { Loop = 0, Reverse = 1, Stop = 2 }

/// <summary>A path in the world that objects can follow, drawn in the space of its object.</summary>
public sealed class BezierPath : Component
{
    private CurvePath? curve;

    /// <summary>As in vector pictures: "M0 0 C …", with y upwards.</summary>
    [Stored]
    public string Data
    {
        get;
        set
        {
            curve?.Dispose();
            curve = null;
            field = value;
        }
    } = "";

    public float Length => Curve.Length;

    public Vector3 GetPointAtDistance(float distance, EndOfPathInstruction end) => Transform.ToWorld(new(Curve.PointAt(Fold(distance, end)), 0));

    public Vector3 GetDirectionAtDistance(float distance, EndOfPathInstruction end) =>
        Transform.World.Direction(new(Curve.DirectionAt(Fold(distance, end)), 0));

    protected override void Destroyed() => curve?.Dispose();

    private CurvePath Curve => curve ??= new(Data);

    private float Fold(float distance, EndOfPathInstruction end) => end switch
    {
        EndOfPathInstruction.Loop when distance != Length => Maths.Repeat(distance, Length),
        EndOfPathInstruction.Reverse => Maths.PingPong(distance, Length),
        _ => Math.Clamp(distance, 0, Length),
    };
}
