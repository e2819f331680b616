using System.Runtime.CompilerServices;
using System.Runtime.InteropServices;

namespace Pexil.Imaging;

/// <summary>
/// What target rows need of a source row, worked out once for each source row: one or more values for every channel
/// of a target row, and their weights.
/// </summary>
internal abstract class RowTaps
{
    protected RowTaps(int channels, int count)
    {
        Stride = Lanes.Padded(channels);
        Weights = new float[Stride * count];
    }

    /// <summary>The channels of a target row, filled up to whole vectors.</summary>
    public int Stride { get; }

    public float[] Weights { get; }

    public abstract void Prepare(ReadOnlySpan<float> row, Span<float> taps);
}

/// <summary>One value for every channel: the weighted sum along the source row. Its own weight is 1.</summary>
internal sealed class SummedTaps : RowTaps
{
    private readonly MagicKernel columns;

    public SummedTaps(MagicKernel columns) : base(columns.Length * 4, 1)
    {
        this.columns = columns;
        Array.Fill(Weights, 1);
    }

    public override void Prepare(ReadOnlySpan<float> row, Span<float> taps)
    {
        var pixels = MemoryMarshal.Cast<float, Vector4>(row);
        var sums = MemoryMarshal.Cast<float, Vector4>(taps);
        for (var x = 0; x < columns.Length; x++)
        {
            var column = columns.Infos[x];
            var weights = columns.Weights(column);
            var window = pixels.Slice(column.Min, weights.Length);
            var sum = Vector4.Zero;
            for (var i = 0; i < window.Length; i++) sum += window[i] * weights[i];
            sums[x] = sum;
        }
    }
}

/// <summary>The values themselves. Where a window is narrower than others, a zero stands in.</summary>
internal sealed class SeparateTaps : RowTaps
{
    private readonly int[] sourceIndices;

    public SeparateTaps(MagicKernel columns, int channels, int sourceLength) : base(columns.Length * channels, columns.LongestSpan)
    {
        // Behind the row's last value follows a zero.
        sourceIndices = new int[Weights.Length];
        Array.Fill(sourceIndices, sourceLength);
        for (var x = 0; x < columns.Length * channels; x++)
        {
            var column = columns.Infos[x / channels];
            var weights = columns.Weights(column);
            for (var i = 0; i < weights.Length; i++)
            {
                sourceIndices[i * Stride + x] = (column.Min + i) * channels + x % channels;
                Weights[i * Stride + x] = weights[i];
            }
        }
    }

    public override void Prepare(ReadOnlySpan<float> row, Span<float> taps)
    {
        // All places lie in the row by construction, and the resampling spends most of its time in this loop.
        ref var values = ref MemoryMarshal.GetReference(row);
        ref var to = ref MemoryMarshal.GetReference(taps);
        for (var i = 0; i < sourceIndices.Length; i++) Unsafe.Add(ref to, i) = Unsafe.Add(ref values, sourceIndices[i]);
    }
}
