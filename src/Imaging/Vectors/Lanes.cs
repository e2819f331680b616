using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;
using System.Runtime.Intrinsics.X86;

namespace Pexil.Imaging;

/// <summary>Sixteen channels side by side as floats. Each does what the pixel type's own sum does, in the same order, so the results are equal.</summary>
internal interface ILanes<TChannel> where TChannel : unmanaged
{
    static abstract Vector512<float> Load(ref TChannel from);

    /// <summary>Types of whole numbers cut off the rest.</summary>
    static abstract void Store(Vector512<float> values, ref TChannel to);

    /// <summary>Makes the cut a rounding to the nearest that the type can hold.</summary>
    static abstract Vector512<float> Round(Vector512<float> values);
}

internal readonly struct FloatLanes : ILanes<float>
{
    public static Vector512<float> Load(ref float from) => Vector512.LoadUnsafe(ref from);
    public static void Store(Vector512<float> values, ref float to) => values.StoreUnsafe(ref to);
    public static Vector512<float> Round(Vector512<float> values) => values;
}

internal readonly struct ByteLanes : ILanes<byte>
{
    public static Vector512<float> Load(ref byte from) => Vector512.ConvertToSingle(Widen(Vector128.LoadUnsafe(ref from)));

    public static void Store(Vector512<float> values, ref byte to) => Narrow(Vector512.ConvertToInt32Native(values)).StoreUnsafe(ref to);

    public static Vector512<int> Widen(Vector128<byte> bytes)
    {
        if (Avx512F.IsSupported) return Avx512F.ConvertToVector512Int32(bytes);
        var (low, high) = Vector256.Widen(Vector256.WidenLower(bytes.ToVector256Unsafe()));
        return Vector512.Create(low, high).AsInt32();
    }

    public static Vector128<byte> Narrow(Vector512<int> values)
    {
        if (Avx512F.IsSupported) return Avx512F.ConvertToVector128Byte(values);
        var shorts = Vector256.Narrow(values.GetLower(), values.GetUpper());
        return Vector128.Narrow(shorts.GetLower(), shorts.GetUpper()).AsByte();
    }

    public static Vector512<float> Round(Vector512<float> values) =>
        Vector512.MinNative(Vector512.MaxNative(values, Vector512<float>.Zero), Vector512.Create(255f)) + Vector512.Create(0.5f);
}

/// <summary>An algorithm on channels. It may leave lines to the general path and tells how many are done.</summary>
internal interface ILaneWork
{
    int Run<TChannel, TLanes>() where TChannel : unmanaged where TLanes : ILanes<TChannel>;
}

internal static class Lanes
{
    public const int Count = 16;

    /// <summary>
    /// Runs the work on vectors, if there are any for this type of sum, and gives the number of lines that are done: 0 for other types.
    /// </summary>
    public static int Run<TSum, TWork>(TWork work) where TWork : ILaneWork =>
        typeof(TSum) == typeof(IntegerSum<byte, float>) || typeof(TSum) == typeof(Color32Sum) ? work.Run<byte, ByteLanes>() :
        typeof(TSum) == typeof(RealSum<float>) || typeof(TSum) == typeof(VectorSum<Color>) || typeof(TSum) == typeof(VectorSum<Vector2>) ||
        typeof(TSum) == typeof(VectorSum<Vector3>) || typeof(TSum) == typeof(VectorSum<Vector4>) ? work.Run<float, FloatLanes>() :
        0;

    public static ref TChannel First<T, TChannel>(T[] pixels) => ref Unsafe.As<T, TChannel>(ref MemoryMarshal.GetArrayDataReference(pixels));

    public static Span<TChannel> Channels<T, TChannel>(Span<T> pixels) =>
        MemoryMarshal.CreateSpan(ref Unsafe.As<T, TChannel>(ref MemoryMarshal.GetReference(pixels)), pixels.Length * Unsafe.SizeOf<T>() / Unsafe.SizeOf<TChannel>());

    /// <summary>A length that whole vectors fill.</summary>
    public static int Padded(int length) => (length + Count - 1) / Count * Count;
}
