namespace Pexil.Presentation;

/// <summary>Moves an object, such as a pupil, within an ellipse towards what it looks at, with a lag.</summary>
public sealed class Looker : Component
{
    public enum LookModes { Mouse = 0, Object = 1, MouseAndObject = 2 }

    /// <summary>The distance in the world at which it looks as far aside as it can.</summary>
    public float reactionRange = 100;

    /// <summary>From where it stands to the middle of its range.</summary>
    public Vector2 initialOffset;

    /// <summary>The half-axes of the range, in the parent's plane.</summary>
    public Vector2 axisX = Vector2.UnitX, axisY = Vector2.UnitY;

    /// <summary>How far aside it looks, by the share of the distance.</summary>
    public Curve? offsetDependency;

    public LookModes lookMode;
    public Transform? lookObject;

    /// <summary>A point in the looked-at object's own space.</summary>
    public Vector3 lookPosition;

    /// <summary>0 looks at once; 5 goes a sixth of the way each frame.</summary>
    public float lookLag = 5;

    public bool UseMouseEmulator = true;

    /// <summary>Seconds for which it still looks at where the target was.</summary>
    public float residualTime = 2;

    private MouseEmulator? mouseEmulator;
    private double lastObservationTime = -1;
    private Vector3 lastTargetPosition, startingPosition, zeroPosition, previousPosition;
    private Matrix axesMatrix, axesMatrixInverse;
    private bool shouldReturnToStartingPosition;

    protected override void FirstFrame()
    {
        startingPosition = lastTargetPosition = previousPosition = Transform.LocalPosition;
        zeroPosition = startingPosition + new Vector3(initialOffset, 0);
        if (offsetDependency is not { Keys.Count: > 0 }) offsetDependency = Curve.Smooth(0, 0, 1, 1);
        axesMatrix = Matrix.Identity with { M00 = axisX.X, M10 = axisX.Y, M01 = axisY.X, M11 = axisY.Y };
        // An eye without a range looks straight ahead.
        axesMatrixInverse = axesMatrix.Inverse() ?? default;
    }

    protected override void Frame()
    {
        var offset = FindTarget() - zeroPosition;
        offset.Z = 0;
        if (!shouldReturnToStartingPosition) offset = Limit(offset);
        previousPosition = (zeroPosition + offset + previousPosition * lookLag) / (lookLag + 1);
        Transform.LocalPosition = previousPosition;
    }

    private Vector3 Limit(Vector3 offset)
    {
        var distance = (Transform.Parent is { } parent ? parent.World.Direction(offset) : offset).Length();
        var relativeDistance = reactionRange > 0 ? Math.Min(distance / reactionRange, 1) : 1;
        var direction = Maths.Normalize(axesMatrixInverse.Direction(Maths.Normalize(offset)));
        return axesMatrix.Direction(direction * offsetDependency!.At(relativeDistance));
    }

    /// <summary>In the parent's space.</summary>
    private Vector3 FindTarget()
    {
        shouldReturnToStartingPosition = false;
        if ((FingerPlace() ?? LookObjectPlace()) is { } lookedAt)
        {
            lastObservationTime = Clock.Time;
            return lastTargetPosition = Transform.Parent?.ToLocal(lookedAt) ?? lookedAt;
        }

        if (lastObservationTime >= 0 && Clock.Time - lastObservationTime <= residualTime) return lastTargetPosition;
        shouldReturnToStartingPosition = true;
        return lastTargetPosition = startingPosition;
    }

    private Vector3? LookObjectPlace() =>
        lookMode != LookModes.Mouse && lookObject.IsLive() ? lookObject.ToWorld(lookPosition) : null;

    /// <summary>Where the finger is, while it is down.</summary>
    private Vector3? FingerPlace()
    {
        if (lookMode == LookModes.Object) return null;
        if (!UseMouseEmulator) return Touches.All is [{ IsDown: true } finger, ..] ? Camera.Main?.ToWorld(finger.Position, 0) : null;
        if (!mouseEmulator.IsLive()) mouseEmulator = MouseEmulator.Instance;
        return mouseEmulator is not null && mouseEmulator.GetButton(0) ? mouseEmulator.GetPos() : null;
    }
}
