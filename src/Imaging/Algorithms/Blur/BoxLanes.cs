using System.Buffers;
using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;
using System.Runtime.Intrinsics;

namespace Pexil.Imaging;

/// <summary>Averages down the columns, sixteen beside each other, row after row as they lie in memory.</summary>
internal readonly struct BoxColumns<T>(T[] source, T[] target, int width, int height, int radius) : ILaneWork
{
    public int Run<TChannel, TLanes>() where TChannel : unmanaged where TLanes : ILanes<TChannel>
    {
        var (from, to, length, size, reach) = (source, target, width, height, radius);
        if (radius == 0 && typeof(TChannel) == typeof(byte))
        {
            // A box of one byte is that byte.
            from.AsSpan(0, length * size).CopyTo(to);
            return length;
        }

        var channels = Unsafe.SizeOf<T>() / Unsafe.SizeOf<TChannel>();
        var done = length * channels / Lanes.Count * Lanes.Count;
        Bands.Run(done, Lanes.Count, (long)length * size, (start, end) =>
            Average<TChannel, TLanes>(ref Lanes.First<T, TChannel>(from), ref Lanes.First<T, TChannel>(to), length * channels, start, end, size, reach));
        return done / channels;
    }

    /// <summary>The channels from start to end of every row.</summary>
    internal static void Average<TChannel, TLanes>(ref TChannel from, ref TChannel to, int stride, int start, int end, int height, int radius)
        where TChannel : unmanaged where TLanes : ILanes<TChannel>
    {
        var last = height - 1;
        var share = Vector512.Create(1 / (2f * radius + 1));
        var rented = ArrayPool<float>.Shared.Rent(end - start);
        ref var sums = ref MemoryMarshal.GetArrayDataReference(rented);

        for (var x = start; x < end; x += Lanes.Count)
            (TLanes.Load(ref Unsafe.Add(ref from, x)) * (radius + 1)).StoreUnsafe(ref sums, (nuint)(x - start));
        for (var y = 0; y < radius; y++)
        {
            ref var entering = ref Unsafe.Add(ref from, Math.Min(y, last) * stride);
            for (var x = start; x < end; x += Lanes.Count)
                (Vector512.LoadUnsafe(ref sums, (nuint)(x - start)) + TLanes.Load(ref Unsafe.Add(ref entering, x))).StoreUnsafe(ref sums, (nuint)(x - start));
        }

        for (var y = 0; y < height; y++)
        {
            ref var entering = ref Unsafe.Add(ref from, Math.Min(y + radius, last) * stride);
            ref var leaving = ref Unsafe.Add(ref from, Math.Max(y - radius - 1, 0) * stride);
            ref var row = ref Unsafe.Add(ref to, y * stride);
            for (var x = start; x < end; x += Lanes.Count)
            {
                var sum = Vector512.LoadUnsafe(ref sums, (nuint)(x - start)) + TLanes.Load(ref Unsafe.Add(ref entering, x)) - TLanes.Load(ref Unsafe.Add(ref leaving, x));
                sum.StoreUnsafe(ref sums, (nuint)(x - start));
                TLanes.Store(TLanes.Round(sum * share), ref Unsafe.Add(ref row, x));
            }
        }

        ArrayPool<float>.Shared.Return(rented);
    }
}

/// <summary>Averages along rows within an image: turned on their side, a few rows together are columns.</summary>
internal readonly struct BoxRows<T>(T[] pixels, int width, int height, int radius) : ILaneWork
{
    public int Run<TChannel, TLanes>() where TChannel : unmanaged where TLanes : ILanes<TChannel>
    {
        if (radius == 0 && typeof(TChannel) == typeof(byte)) return height;
        var (image, length, reach) = (pixels, width, radius);
        var together = Math.Max(Lanes.Count, 64 / Unsafe.SizeOf<T>());
        var channels = Unsafe.SizeOf<T>() / Unsafe.SizeOf<TChannel>() * together;
        var done = height / together * together;
        Bands.Run(done, together, (long)length * height, (start, end) =>
        {
            T[] turned = ArrayPool<T>.Shared.Rent(length * together), averaged = ArrayPool<T>.Shared.Rent(length * together);
            for (var y = start; y < end; y += together)
            {
                var rows = image.AsSpan(y * length, length * together);
                Transposition.Run<T>(rows, turned, length, together);
                BoxColumns<T>.Average<TChannel, TLanes>(ref Lanes.First<T, TChannel>(turned), ref Lanes.First<T, TChannel>(averaged), channels, 0, channels, length, reach);
                Transposition.Run(averaged, rows, together, length);
            }

            ArrayPool<T>.Shared.Return(turned);
            ArrayPool<T>.Shared.Return(averaged);
        });
        return done;
    }
}
