namespace Pexil.Foundation;

public static class CameraExtensions
{
    /// <summary>The size of one pixel at a distance, in an object's own units or in those of the world.</summary>
    public static Vector2 GetPixelSize(this Camera camera, Transform? transform, float z)
    {
        var pixels = camera.PixelRect.Size;
        Vector3 corner = At(0, 0), right = At(1 / pixels.X, 0), up = At(0, 1 / pixels.Y);
        return new(Vector3.Distance(corner, right), Vector3.Distance(corner, up));

        Vector3 At(float x, float y)
        {
            var point = camera.ViewportToWorld(new(x, y), z);
            return transform.IsLive() ? transform.ToLocal(point) : point;
        }
    }
}
