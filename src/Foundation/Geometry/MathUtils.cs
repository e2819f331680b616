namespace Pexil.Foundation;

/// <summary>Lines and their meetings, and a number written into a colour.</summary>
public static class MathUtils
{
    private static readonly Vector4 RgbaEncodeFloat = new(1, 255, 65025, 16581375);
    private static readonly Vector4 RgbaDecodeFloat = new(1, 1 / 255f, 1 / 65025f, 1 / 16581375f);

    public static float DistanceToSegment(Vector3 start, Vector3 end, Vector3 point)
    {
        var direction = end - start;
        var length = direction.Length();
        if (length <= float.Epsilon) return Vector3.Distance(point, start);
        direction *= 1 / length;
        return Vector3.Distance(point, start + direction * Math.Clamp(Vector3.Dot(point - start, direction), 0, length));
    }

    /// <summary>
    /// Whether two segments meet; ends count. Of a second one that begins on the line of the first only that beginning counts: it may touch or
    /// cover the first and yet not meet it.
    /// </summary>
    public static bool LinesIntersect(Vector2 start1, Vector2 end1, Vector2 start2, Vector2 end2)
    {
        Vector2 direction1 = end1 - start1, direction2 = end2 - start2, between = start2 - start1;
        var a = direction1.Y * between.X - direction1.X * between.Y;
        if (a == 0) return IsBetween(start2.X, start1.X, end1.X) || IsBetween(start2.Y, start1.Y, end1.Y);
        var denominator = direction1.X * direction2.Y - direction1.Y * direction2.X;
        if (denominator == 0) return false;
        var along1 = (between.X * direction2.Y - between.Y * direction2.X) / denominator;
        var along2 = a / denominator;
        return along1 is >= 0 and <= 1 && along2 is >= 0 and <= 1;
    }

    private static bool IsBetween(float value, float a, float b) => value < a != value < b;

    /// <summary>Where two endless lines meet. Parallel ones meet nowhere: the result is not finite.</summary>
    public static Vector2 LineLineIntersection(Vector2 start1, Vector2 end1, Vector2 start2, Vector2 end2)
    {
        Vector2 direction1 = end1 - start1, direction2 = end2 - start2, between = start1 - start2;
        return start1 + direction1 * ((between.Y * direction2.X - between.X * direction2.Y) / (direction1.X * direction2.Y - direction1.Y * direction2.X));
    }

    /// <summary>A number from 0 to 1 in four channels, each of which adds what the one before is too coarse for.</summary>
    public static Vector4 EncodeFloatRgba(float value)
    {
        var e = RgbaEncodeFloat * Math.Clamp(value, 0, 1);
        e = new(e.X, e.Y % 1, e.Z % 1, e.W % 1);
        return e - new Vector4(e.Y, e.Z, e.W, 0) * (1 / 255f);
    }

    public static float DecodeFloatRgba(Vector4 rgba) => Vector4.Dot(rgba, RgbaDecodeFloat);

    public static void Swap<T>(ref T a, ref T b) => (a, b) = (b, a);
}
