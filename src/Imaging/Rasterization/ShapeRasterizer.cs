namespace Pexil.Imaging;

/// <summary>Reports the pixels of a viewport with their place in a shape. Pixels are looked at in their centre, rows from the top, each from the left.</summary>
public abstract class ShapeRasterizer
{
    private int culling;

    /// <summary>Empty at first, so that nothing is reported.</summary>
    public IntRect Viewport { get; set; }

    /// <summary>1 or −1, by the way round in which the shape was given.</summary>
    public int Orientation { get; protected set; }

    /// <summary>1 leaves out shapes of orientation −1, and −1 those of 1; 0 leaves out none.</summary>
    public int Culling { get => culling; set => culling = Math.Sign(value); }

    public bool IsCulled => Orientation * culling < 0;

    /// <summary>Whether places that the outline goes round an even number of times are holes.</summary>
    public bool SelfIntersect { get; set; }

    /// <summary>How far the outline is, squared, and how often it goes round the point.</summary>
    public abstract void Evaluate(Vector2 point, out float squaredDistance, out float windingNumber);

    public virtual float GetSquaredDistance(Vector2 point)
    {
        Evaluate(point, out var squaredDistance, out _);
        return squaredDistance;
    }

    public virtual float GetDistance(Vector2 point) => MathF.Sqrt(GetSquaredDistance(point));

    public virtual float GetWindingNumber(Vector2 point)
    {
        Evaluate(point, out _, out var windingNumber);
        return windingNumber;
    }

    /// <summary>Positive inside.</summary>
    public virtual float GetSignedDistance(Vector2 point)
    {
        Evaluate(point, out var squaredDistance, out var windingNumber);
        return Signed(squaredDistance, windingNumber);
    }

    public virtual bool Contains(Vector2 point) => IsInside(GetWindingNumber(point), SelfIntersect);

    /// <summary>Reports squared distance and winding number where the first lies between the limits; what is not a number limits nothing.</summary>
    public virtual void ScanSquared(Action<int, int, float, float> callback, float min, float max)
    {
        if (float.IsNaN(min)) min = float.NegativeInfinity;
        if (float.IsNaN(max)) max = float.PositiveInfinity;
        if (IsCulled)
        {
            if (float.IsPositiveInfinity(max)) ScanCulled(callback);
            return;
        }

        foreach (var (x, y) in Pixels)
        {
            Evaluate(Middle(x, y), out var squaredDistance, out var windingNumber);
            if (min <= squaredDistance && squaredDistance <= max) callback(x, y, squaredDistance, windingNumber);
        }
    }

    /// <summary>Reports signed distances between the limits; what is not a number limits nothing.</summary>
    public virtual void ScanSigned(Action<int, int, float> callback, float min, float max)
    {
        if (float.IsNaN(min)) min = float.NegativeInfinity;
        if (float.IsNaN(max)) max = float.PositiveInfinity;
        if (IsCulled)
        {
            if (float.IsNegativeInfinity(min)) ScanCulled(callback);
            return;
        }

        ScanSquared((x, y, squaredDistance, windingNumber) =>
        {
            var distance = Signed(squaredDistance, windingNumber);
            if (min <= distance && distance <= max) callback(x, y, distance);
        }, float.NegativeInfinity, float.PositiveInfinity);
    }

    /// <summary>Reports the pixels inside: all, or those within one pixel of the outline.</summary>
    public virtual void ScanDiscrete(Action<int, int> callback, bool filled)
    {
        if (IsCulled) return;
        ScanSquared((x, y, squaredDistance, windingNumber) =>
        {
            if (IsInside(windingNumber, SelfIntersect) && (filled || squaredDistance <= 1)) callback(x, y);
        }, float.NegativeInfinity, float.PositiveInfinity);
    }

    /// <summary>A shape that is left out is infinitely far from everywhere.</summary>
    protected virtual void ScanCulled(Action<int, int, float, float> callback)
    {
        foreach (var (x, y) in Pixels) callback(x, y, float.PositiveInfinity, 0);
    }

    protected virtual void ScanCulled(Action<int, int, float> callback)
    {
        foreach (var (x, y) in Pixels) callback(x, y, float.NegativeInfinity);
    }

    public static bool IsInside(float windingNumber, bool selfIntersect) =>
        selfIntersect ? (int)Rounding.PreRound(windingNumber) % 2 != 0 : windingNumber is > 0.5f or < -0.5f;

    private protected RegionWalk Pixels => new(Viewport.IsFlipped ? default : Viewport);

    private protected static Vector2 Middle(int x, int y) => new(x + 0.5f, y + 0.5f);

    private float Signed(float squaredDistance, float windingNumber)
    {
        var distance = MathF.Sqrt(squaredDistance);
        return IsInside(windingNumber, SelfIntersect) ? distance : -distance;
    }
}
