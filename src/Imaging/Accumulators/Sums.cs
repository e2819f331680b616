using System.Runtime.CompilerServices;

namespace Pexil.Imaging;

/// <summary>True counts as 1, and half of the weight is a majority; a scale makes no difference.</summary>
public struct BoolSum : ISum<bool>
{
    private float accumulated;

    public void Reset() => accumulated = 0;
    public void Set(in bool value, float weight) => accumulated = value ? weight : 0;
    public void Add(in bool value, float weight) => accumulated += value ? weight : 0;
    public readonly void SetTo(ref bool value, float weight) => value = accumulated >= 0.5f;
    public readonly void AddTo(ref bool value, float weight) => value |= accumulated >= 0.5f;
}

/// <summary>Whole numbers: rounded, halves away from zero, and kept within the type's range. Terms are formed in 32 bits even where the sum is wider.</summary>
public struct IntegerSum<T, TSum> : ISum<T>
    where T : struct, IBinaryInteger<T>, IMinMaxValue<T>
    where TSum : struct, IBinaryFloatingPointIeee754<TSum>
{
    private TSum accumulated;

    public void Reset() => accumulated = TSum.Zero;
    public void Set(in T value, float weight) => accumulated = Term(value, weight);
    public void Add(in T value, float weight) => accumulated += Term(value, weight);
    public readonly void SetTo(ref T value, float weight) => value = Rounded(Scaled(weight));
    public readonly void AddTo(ref T value, float weight) => value = Rounded(Scaled(weight) + TSum.CreateTruncating(value));

    private static TSum Term(T value, float weight) => TSum.CreateTruncating(float.CreateTruncating(value) * weight);

    private readonly TSum Scaled(float weight) => accumulated * TSum.CreateTruncating(weight);

    private static T Rounded(TSum sum) =>
        T.CreateSaturating(Rounding.PreRound(sum, TSum.CreateTruncating(T.MinValue), TSum.CreateTruncating(T.MaxValue)));
}

/// <summary>Floats stay as they are.</summary>
public struct RealSum<T> : ISum<T> where T : struct, IBinaryFloatingPointIeee754<T>
{
    private T accumulated;

    public void Reset() => accumulated = T.Zero;
    public void Set(in T value, float weight) => accumulated = value * T.CreateTruncating(weight);
    public void Add(in T value, float weight) => accumulated += value * T.CreateTruncating(weight);
    public readonly void SetTo(ref T value, float weight) => value = accumulated * T.CreateTruncating(weight);
    public readonly void AddTo(ref T value, float weight) => value += accumulated * T.CreateTruncating(weight);
}

/// <summary>Two to four floats, each on its own.</summary>
public struct VectorSum<T> : ISum<T> where T : struct
{
    private Vector4 accumulated;

    public void Reset() => accumulated = default;
    public void Set(in T value, float weight) => accumulated = Wide(value) * weight;
    public void Add(in T value, float weight) => accumulated += Wide(value) * weight;
    public readonly void SetTo(ref T value, float weight) => value = Narrow(accumulated * weight);
    public readonly void AddTo(ref T value, float weight) => value = Narrow(accumulated * weight + Wide(value));

    // The compiler keeps one line of each for a given type.
    private static Vector4 Wide(T value) =>
        Unsafe.SizeOf<T>() == 16 ? Unsafe.BitCast<T, Vector4>(value) :
        Unsafe.SizeOf<T>() == 12 ? new(Unsafe.BitCast<T, Vector3>(value), 0) :
        new(Unsafe.BitCast<T, Vector2>(value), 0, 0);

    private static T Narrow(Vector4 sum) =>
        Unsafe.SizeOf<T>() == 16 ? Unsafe.BitCast<Vector4, T>(sum) :
        Unsafe.SizeOf<T>() == 12 ? Unsafe.BitCast<Vector3, T>(new(sum.X, sum.Y, sum.Z)) :
        Unsafe.BitCast<Vector2, T>(new(sum.X, sum.Y));
}

/// <summary>Four bytes, each on its own.</summary>
public struct Color32Sum : ISum<Color32>
{
    private Vector4 accumulated;

    public void Reset() => accumulated = default;
    public void Set(in Color32 value, float weight) => accumulated = Wide(value) * weight;
    public void Add(in Color32 value, float weight) => accumulated += Wide(value) * weight;
    public readonly void SetTo(ref Color32 value, float weight) => value = Rounded(accumulated * weight);
    public readonly void AddTo(ref Color32 value, float weight) => value = Rounded(accumulated * weight + Wide(value));

    private static Vector4 Wide(Color32 c) => new(c.R, c.G, c.B, c.A);

    private static Color32 Rounded(Vector4 sum)
    {
        return new(Channel(sum.X), Channel(sum.Y), Channel(sum.Z), Channel(sum.W));

        static byte Channel(float v) => (byte)(int)Rounding.PreRound(v, 0, 255);
    }
}
