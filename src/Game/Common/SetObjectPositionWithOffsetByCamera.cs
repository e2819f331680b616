namespace Pexil.Game;

public enum Corner { UpLeft = 0, UpRight = 1, DownLeft = 2, DownRight = 3, CenterLeft = 4, CenterRight = 5 }

/// <summary>Holds an object at a corner or edge of the picture, whatever its shape.</summary>
public sealed class SetObjectPositionWithOffsetByCamera : Component
{
    private static readonly Dictionary<Corner, Vector3> MultiplierMap = new()
    {
        [Corner.UpLeft] = new(-1, 1, 1),
        [Corner.UpRight] = new(1, 1, 1),
        [Corner.DownLeft] = new(-1, -1, 1),
        [Corner.DownRight] = new(1, -1, 1),
        [Corner.CenterLeft] = new(-1, 0, 1),
        [Corner.CenterRight] = new(1, 0, 1),
    };

    public Corner Corner;
    public Vector3 Offset;
    public bool IgnoreZPosition = true;

    protected override void Wake() => Place();

    protected override void Frame() => Place();

    public void Place()
    {
        if (Camera.Main is not { } camera) return;
        var start = MultiplierMap[Corner] * new Vector3(camera.HalfSize, 1) + Offset;
        var (world, local) = (Transform.WorldScale, Transform.LocalScale);
        Transform.Position = new(start.X / world.X * local.X, start.Y / world.Y * local.Y, IgnoreZPosition ? Transform.Position.Z : start.Z);
    }
}
