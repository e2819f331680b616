namespace Pexil.Imaging;

public sealed class BoolAccumulator : Accumulator<bool, BoolSum>;
public sealed class ByteAccumulator : Accumulator<byte, IntegerSum<byte, float>>;
public sealed class SByteAccumulator : Accumulator<sbyte, IntegerSum<sbyte, float>>;
public sealed class ShortAccumulator : Accumulator<short, IntegerSum<short, float>>;
public sealed class UShortAccumulator : Accumulator<ushort, IntegerSum<ushort, float>>;
public sealed class IntAccumulator : Accumulator<int, IntegerSum<int, double>>;
public sealed class UIntAccumulator : Accumulator<uint, IntegerSum<uint, double>>;
public sealed class LongAccumulator : Accumulator<long, IntegerSum<long, double>>;
public sealed class ULongAccumulator : Accumulator<ulong, IntegerSum<ulong, double>>;
public sealed class FloatAccumulator : Accumulator<float, RealSum<float>>;
public sealed class DoubleAccumulator : Accumulator<double, RealSum<double>>;
public sealed class ColorAccumulator : Accumulator<Color, VectorSum<Color>>;
public sealed class Color32Accumulator : Accumulator<Color32, Color32Sum>;
public sealed class Vector2Accumulator : Accumulator<Vector2, VectorSum<Vector2>>;
public sealed class Vector3Accumulator : Accumulator<Vector3, VectorSum<Vector3>>;
public sealed class Vector4Accumulator : Accumulator<Vector4, VectorSum<Vector4>>;

internal static class Accumulators
{
    private static readonly Dictionary<Type, Func<object>> ByPixel = new()
    {
        [typeof(bool)] = () => new BoolAccumulator(),
        [typeof(byte)] = () => new ByteAccumulator(),
        [typeof(sbyte)] = () => new SByteAccumulator(),
        [typeof(short)] = () => new ShortAccumulator(),
        [typeof(ushort)] = () => new UShortAccumulator(),
        [typeof(int)] = () => new IntAccumulator(),
        [typeof(uint)] = () => new UIntAccumulator(),
        [typeof(long)] = () => new LongAccumulator(),
        [typeof(ulong)] = () => new ULongAccumulator(),
        [typeof(float)] = () => new FloatAccumulator(),
        [typeof(double)] = () => new DoubleAccumulator(),
        [typeof(Color)] = () => new ColorAccumulator(),
        [typeof(Color32)] = () => new Color32Accumulator(),
        [typeof(Vector2)] = () => new Vector2Accumulator(),
        [typeof(Vector3)] = () => new Vector3Accumulator(),
        [typeof(Vector4)] = () => new Vector4Accumulator(),
    };

    /// <summary>A new accumulator for a pixel type that has one.</summary>
    public static Accumulator<T> Create<T>() =>
        ByPixel.TryGetValue(typeof(T), out var create)
            ? (Accumulator<T>)create()
            : throw new ArgumentException($"{typeof(T).Name} pixels need an accumulator of their own");
}
