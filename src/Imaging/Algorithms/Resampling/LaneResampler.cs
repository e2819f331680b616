using System.Runtime.CompilerServices;
using System.Runtime.Intrinsics;

namespace Pexil.Imaging;

/// <summary>
/// Makes sixteen channels of a target row at once. Colours are first summed up along the source rows and cut off at the end;
/// otherwise each channel gets its window's terms one by one, and is rounded.
/// </summary>
internal readonly struct LaneResampler<T>(Pixmap<T> source, Pixmap<T> target, MagicKernel columns, MagicKernel rows, bool sumsRows) : ILaneWork
{
    // Taps of very strong reductions would fill the memory.
    private const int MostTaps = 1 << 22;

    public int Run<TChannel, TLanes>() where TChannel : unmanaged where TLanes : ILanes<TChannel>
    {
        var channels = Unsafe.SizeOf<T>() / Unsafe.SizeOf<TChannel>();
        if (!sumsRows && (long)Lanes.Padded(columns.Length * channels) * columns.LongestSpan * rows.LongestSpan > MostTaps) return 0;
        RowTaps taps = sumsRows ? new SummedTaps(columns) : new SeparateTaps(columns, channels, source.Width * channels);
        var work = this;
        Bands.Run(rows.Length, 1, Math.Max(source.Count, target.Count), (start, end) => work.Run<TChannel, TLanes>(taps, channels, start, end));
        return rows.Length;
    }

    private void Run<TChannel, TLanes>(RowTaps taps, int channels, int start, int end) where TChannel : unmanaged where TLanes : ILanes<TChannel>
    {
        var row = new TChannel[Lanes.Padded(source.Width * channels + 1)];
        var rowAsFloats = new float[row.Length];
        var result = new TChannel[taps.Stride];
        float[][] preparedRows = new float[Math.Max(rows.LongestSpan, 1)][], windowRows = new float[preparedRows.Length][];
        var next = start < end ? rows.Infos[start].Min : 0;
        for (var y = start; y < end; y++)
        {
            var span = rows.Infos[y];
            for (; next <= span.Max; next++)
            {
                Lanes.Channels<T, TChannel>(source.Elements(next * source.Width, source.Width)).CopyTo(row);
                for (var x = 0; x < row.Length; x += Lanes.Count) TLanes.Load(ref row[x]).StoreUnsafe(ref rowAsFloats[x]);
                taps.Prepare(rowAsFloats, preparedRows[next % preparedRows.Length] ??= new float[taps.Weights.Length]);
            }

            var weights = rows.Weights(span);
            for (var i = 0; i < weights.Length; i++) windowRows[i] = preparedRows[(span.Min + i) % preparedRows.Length];
            for (var x = 0; x < taps.Stride; x += Lanes.Count)
            {
                var sum = Vector512<float>.Zero;
                for (var i = 0; i < weights.Length; i++)
                {
                    var values = windowRows[i];
                    for (var tap = x; tap < values.Length; tap += taps.Stride)
                        sum += Vector512.LoadUnsafe(ref values[tap]) * (Vector512.LoadUnsafe(ref taps.Weights[tap]) * weights[i]);
                }

                TLanes.Store(sumsRows ? sum : TLanes.Round(sum), ref result[x]);
            }

            result.AsSpan(0, target.Width * channels).CopyTo(Lanes.Channels<T, TChannel>(target.Elements(y * target.Width, target.Width)));
        }
    }
}
