namespace Pexil.Game;

/// <summary>
/// Moves a part of a picture from where it belongs. Clips set these numbers in place of the object's own placement, so that one
/// clip suits every part of every picture.
/// </summary>
public sealed class Joint : Component
{
    private const float RoomSpeed = 7;

    private static readonly (float, float, Vector3, Vector3) RestingPose = (0, 0, Vector3.Zero, Vector3.One);

    private (float, float, Vector3, Vector3) shownPose = RestingPose;
    private Vector3 restingPlace;
    private float currentRoom = 1;

    /// <summary>Where the part grows, seen from its middle.</summary>
    public Vector3 Point;

    /// <summary>Degrees about the point.</summary>
    public float Turn;

    /// <summary>Degrees about the middle.</summary>
    public float Spin;

    public Vector3 Shift;

    /// <summary>Stretches it away from the point.</summary>
    public Vector3 Size = Vector3.One;

    /// <summary>How large a whole picture is meanwhile, so that wide moves stay in view. It gets there by and by.</summary>
    public float Room = 1;

    public bool IsWhole;

    protected override void Late()
    {
        if (IsWhole && currentRoom != Room) currentRoom = Math.Abs(Room - currentRoom) < 0.003f ? Room : currentRoom + (Room - currentRoom) * Math.Min(1, RoomSpeed * Clock.Delta);
        var size = Size * new Vector3(currentRoom, currentRoom, 1);
        var pose = (Turn, Spin, Shift, size);
        if (pose == shownPose) return;
        if (shownPose == RestingPose) restingPlace = Transform.LocalPosition;
        shownPose = pose;
        Transform.LocalPosition = restingPlace + Shift + Point - Vector3.Transform(Point * size, Maths.Turn(new(0, 0, Turn)));
        Transform.LocalRotation = Maths.Turn(new(0, 0, Turn + Spin));
        Transform.LocalScale = size;
    }
}
