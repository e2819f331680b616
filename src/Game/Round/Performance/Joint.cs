namespace Pexil.Game;

/// <summary>
/// Moves a part of a picture from where it belongs. Clips set these numbers in place of the object's own placement, so that one
/// clip suits every part of every picture.
/// </summary>
public sealed class Joint : Component
{
    private const float RoomSpeed = 7;

    private static readonly (float, float, Vector3, Vector3) Rest = (0, 0, Vector3.Zero, Vector3.One);

    private (float, float, Vector3, Vector3) shown = Rest;
    private Vector3 place;
    private float room = 1;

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
        if (IsWhole && room != Room) room = Math.Abs(Room - room) < 0.003f ? Room : room + (Room - room) * Math.Min(1, RoomSpeed * Clock.Delta);
        var size = Size * new Vector3(room, room, 1);
        var now = (Turn, Spin, Shift, size);
        if (now == shown) return;
        if (shown == Rest) place = Transform.LocalPosition;
        shown = now;
        Transform.LocalPosition = place + Shift + Point - Vector3.Transform(Point * size, Maths.Turn(new(0, 0, Turn)));
        Transform.LocalRotation = Maths.Turn(new(0, 0, Turn + Spin));
        Transform.LocalScale = size;
    }
}
