namespace Pexil.Engine;

/// <summary>A key of a curve with the slopes on both sides; an infinite slope holds the value until the next key.</summary>
public record struct Key(float Time, float Value, float In = 0, float Out = 0);

/// <summary>A cubic Hermite spline through keys, constant before the first and after the last.</summary>
public sealed class Curve
{
    private readonly Key[] keys;

    public Curve(params Key[] keys)
    {
        // Keys are mostly in order already: to sort them all would only slow down the game's start.
        var areInOrder = true;
        for (var i = 1; i < keys.Length; i++) areInOrder &= keys[i].Time >= keys[i - 1].Time;
        this.keys = areInOrder ? (Key[])keys.Clone() : [.. keys.OrderBy(k => k.Time)];
    }

    public IReadOnlyList<Key> Keys => keys;
    public float Length => keys.Length == 0 ? 0 : keys[^1].Time;

    public static Curve Linear(float t0, float v0, float t1, float v1)
    {
        var slope = t1 == t0 ? 0 : (v1 - v0) / (t1 - t0);
        return new(new Key(t0, v0, slope, slope), new Key(t1, v1, slope, slope));
    }

    public static Curve Smooth(float t0, float v0, float t1, float v1) => new(new Key(t0, v0), new Key(t1, v1));

    public float At(float time)
    {
        if (keys.Length == 0) return 0;
        if (time <= keys[0].Time) return keys[0].Value;
        if (time >= keys[^1].Time) return keys[^1].Value;
        int low = 0, high = keys.Length - 1;
        while (high - low > 1)
        {
            var middle = (low + high) / 2;
            if (keys[middle].Time <= time) low = middle;
            else high = middle;
        }

        var (a, b) = (keys[low], keys[high]);
        if (float.IsInfinity(a.Out) || float.IsInfinity(b.In)) return a.Value;
        var span = b.Time - a.Time;
        var t = (time - a.Time) / span;
        float t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.Out
            + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * span * b.In;
    }
}
