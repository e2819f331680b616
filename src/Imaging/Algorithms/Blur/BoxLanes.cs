using System.Buffers;
using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Pexil.Imaging;

/// <summary>Averages down the columns, sixteen beside each other, row after row as they lie in memory.</summary>
internal readonly record struct BoxColumns<T>(T[] Source, T[] Target, int Width, int Height, int Radius) : ILaneWork
{
    public int Run<TChannel, TLanes>() where TChannel : unmanaged where TLanes : ILanes<TChannel>
    {
        if (Radius == 0 && typeof(TChannel) == typeof(byte))
        {
            // A box of one byte is that byte.
            Source.AsSpan(0, Width * Height).CopyTo(Target);
            return Width;
        }

        var pass = this;
        var channels = Unsafe.SizeOf<T>() / Unsafe.SizeOf<TChannel>();
        var done = Width * channels / Lanes.Count * Lanes.Count;
        Bands.Run(done, Lanes.Count, Width * Height, pass.Average<TChannel, TLanes>);
        return done / channels;
    }

    /// <summary>Works on the channels from start to end of every row.</summary>
    public void Average<TChannel, TLanes>(int start, int end) where TChannel : unmanaged where TLanes : ILanes<TChannel>
    {
        ref var from = ref Lanes.First<T, TChannel>(Source);
        ref var to = ref Lanes.First<T, TChannel>(Target);
        var stride = Width * Unsafe.SizeOf<T>() / Unsafe.SizeOf<TChannel>();
        var last = Height - 1;
        var share = Vector512.Create(1 / (2f * Radius + 1));
        var sums = ArrayPool<float>.Shared.Rent(end);

        for (var x = start; x < end; x += Lanes.Count) (TLanes.Load(ref Unsafe.Add(ref from, x)) * (Radius + 1)).StoreUnsafe(ref sums[x]);
        for (var y = 0; y < Radius && y <= last; y++)
        {
            ref var entering = ref Unsafe.Add(ref from, y * stride);
            var times = y < last ? 1 : Radius - last;
            for (var x = start; x < end; x += Lanes.Count)
                (Vector512.LoadUnsafe(ref sums[x]) + TLanes.Load(ref Unsafe.Add(ref entering, x)) * times).StoreUnsafe(ref sums[x]);
        }

        for (var y = 0; y <= last; y++)
        {
            ref var entering = ref Unsafe.Add(ref from, Math.Min(y + Radius, last) * stride);
            ref var leaving = ref Unsafe.Add(ref from, Math.Max(y - Radius - 1, 0) * stride);
            ref var row = ref Unsafe.Add(ref to, y * stride);
            for (var x = start; x < end; x += Lanes.Count)
            {
                var sum = Vector512.LoadUnsafe(ref sums[x]) + TLanes.Load(ref Unsafe.Add(ref entering, x)) - TLanes.Load(ref Unsafe.Add(ref leaving, x));
                sum.StoreUnsafe(ref sums[x]);
                TLanes.Store(TLanes.Round(sum * share), ref Unsafe.Add(ref row, x));
            }
        }

        ArrayPool<float>.Shared.Return(sums);
    }
}

/// <summary>Averages along the rows within an image: turned on their side, a few rows together are columns.</summary>
internal readonly record struct BoxRows<T>(T[] Pixels, int Width, int Height, int Radius) : ILaneWork
{
    public int Run<TChannel, TLanes>() where TChannel : unmanaged where TLanes : ILanes<TChannel>
    {
        if (Radius == 0 && typeof(TChannel) == typeof(byte)) return Height;
        var pass = this;
        var rowsAtOnce = Math.Max(Lanes.Count, 64 / Unsafe.SizeOf<T>());
        var done = Height / rowsAtOnce * rowsAtOnce;
        Bands.Run(done, rowsAtOnce, Width * Height, (start, end) =>
        {
            var size = pass.Width * rowsAtOnce;
            T[] transposed = ArrayPool<T>.Shared.Rent(size), averaged = ArrayPool<T>.Shared.Rent(size);
            var columns = new BoxColumns<T>(transposed, averaged, rowsAtOnce, pass.Width, pass.Radius);
            for (var y = start; y < end; y += rowsAtOnce)
            {
                var rows = pass.Pixels.AsSpan(y * pass.Width, size);
                Transposition.Run<T>(rows, transposed, pass.Width, rowsAtOnce);
                columns.Average<TChannel, TLanes>(0, rowsAtOnce * Unsafe.SizeOf<T>() / Unsafe.SizeOf<TChannel>());
                Transposition.Run(averaged, rows, rowsAtOnce, pass.Width);
            }

            ArrayPool<T>.Shared.Return(transposed);
            ArrayPool<T>.Shared.Return(averaged);
        });
        return done;
    }
}
