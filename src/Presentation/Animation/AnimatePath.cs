namespace Pexil.Presentation;

/// <summary>Puts an object on a path and turns it along; clips move it by its fields.</summary>
public sealed class AnimatePath : Component
{
    public BezierPath?[] pathComponents = [];
    public EndOfPathInstruction endOfPathRule;

    /// <summary>Which path.</summary>
    public int pathIndex;

    /// <summary>Along the path, or a percentage of it when <see cref="normalize"/> is on.</summary>
    public float targetDistance;

    /// <summary>Degrees added to the path's direction.</summary>
    public float defaultAngle;

    public bool connectPosition, connectRotation, normalize;

    private float _lastDistance;
    private int _lastIndex = -1;
    private bool lastFrameConnect;
    private Vector3 unconnectedPosition;
    private Quaternion unconnectedRotation;

    public bool Connect => connectPosition || connectRotation;

    protected override void Late()
    {
        if (Connect)
        {
            if ((uint)pathIndex >= pathComponents.Length) return;
            if (!lastFrameConnect) (unconnectedPosition, unconnectedRotation) = (Transform.LocalPosition, Transform.LocalRotation);
            if (pathComponents[pathIndex].Live() is { } path && (pathIndex != _lastIndex || !Maths.Approximately(targetDistance, _lastDistance)))
            {
                Follow(path);
                (_lastDistance, _lastIndex) = (targetDistance, pathIndex);
            }
        }
        else if (lastFrameConnect) (Transform.LocalPosition, Transform.LocalRotation) = (unconnectedPosition, unconnectedRotation);

        lastFrameConnect = Connect;
    }

    private void Follow(BezierPath path)
    {
        var distance = normalize ? targetDistance / 100 * path.Length : targetDistance;
        if (connectPosition) Transform.Position = path.GetPointAtDistance(distance, endOfPathRule) with { Z = Transform.Position.Z };
        if (!connectRotation) return;
        var direction = path.GetDirectionAtDistance(distance, endOfPathRule);
        Transform.Rotation = Maths.Turn(new(0, 0, defaultAngle + MathF.Atan2(direction.Y, direction.X) / Maths.Radians));
    }
}
