namespace Pexil.Foundation;

public static class VectorExtensions
{
    /// <summary>The smallest rectangle that holds this one and a point.</summary>
    public static Rect Encapsulate(this Rect r, float x, float y)
    {
        float left = Math.Min(r.XMin, x), bottom = Math.Min(r.YMin, y);
        return new(left, bottom, Math.Max(r.XMax, x) - left, Math.Max(r.YMax, y) - bottom);
    }

    public static Rect Encapsulate(this Rect r, Vector2 point) => r.Encapsulate(point.X, point.Y);

    public static Rect Encapsulate(this Rect r, Rect other)
    {
        float left = Math.Min(r.XMin, other.XMin), bottom = Math.Min(r.YMin, other.YMin);
        return new(left, bottom, Math.Max(r.XMax, other.XMax) - left, Math.Max(r.YMax, other.YMax) - bottom);
    }
}
