using System.Buffers;

namespace Pexil.Imaging;

/// <summary>The source pixels that one target pixel is made of along an axis, the last one included, and where their weights begin.</summary>
internal readonly record struct KernelInfo(int FirstWeight, int Min, int Max);

/// <summary>
/// One axis of a resampling with the quadratic B-spline, 1.5 pixels wide to each side. To enlarge, it lies over the source's pixels;
/// to reduce, it is stretched to those of the target, so that every source pixel counts.
/// </summary>
internal sealed class MagicKernel : IDisposable
{
    private const int KernelInfosMaxCount = 8192, KernelWeightsMaxCount = 32768;

    private readonly KernelInfo[] infos = ArrayPool<KernelInfo>.Shared.Rent(KernelInfosMaxCount);
    private readonly float[] weights = ArrayPool<float>.Shared.Rent(KernelWeightsMaxCount);
    private int weightCount;

    public MagicKernel(int oldLength, int newLength)
    {
        if (newLength > KernelInfosMaxCount) throw new IndexOutOfRangeException($"{newLength} pixels are too many for one side");
        Length = newLength;
        var scale = newLength / (float)oldLength;
        var step = 1 / scale;
        var start = (step - 1) * 0.5f;
        for (var i = 0; i < newLength; i++)
        {
            var center = i * step + start;
            infos[i] = step < 1 ? Enlarged(center, oldLength) : Reduced(center, oldLength, scale, 1.5f * step);
            LongestSpan = Math.Max(LongestSpan, infos[i].Max - infos[i].Min + 1);
        }
    }

    public int Length { get; }
    public int LongestSpan { get; }
    public ReadOnlySpan<KernelInfo> Infos => infos.AsSpan(0, Length);

    public ReadOnlySpan<float> Weights(KernelInfo info) => weights.AsSpan(info.FirstWeight, Math.Max(info.Max - info.Min + 1, 0));

    public void Dispose()
    {
        ArrayPool<KernelInfo>.Shared.Return(infos);
        ArrayPool<float>.Shared.Return(weights);
    }

    private KernelInfo Enlarged(float center, int length)
    {
        var nearest = (int)MathF.Round(center);
        var t = center - nearest;
        var before = (t - 0.5f) * ((t - 0.5f) * 0.5f);
        var middle = 0.75f - t * t;
        var after = (t + 0.5f) * ((t + 0.5f) * 0.5f);
        var first = weightCount;

        // Beyond an edge stands the edge's own pixel.
        switch (nearest - 1 < 0, nearest + 1 >= length)
        {
            case (true, true): Append(after + (middle + before)); break;
            case (true, false): Append(middle + before); Append(after); break;
            case (false, true): Append(before); Append(middle + after); break;
            default: Append(before); Append(middle); Append(after); break;
        }

        return new(first, Math.Max(nearest - 1, 0), Math.Min(nearest + 1, length - 1));
    }

    private KernelInfo Reduced(float center, int length, float scale, float reach)
    {
        var min = Math.Max((int)MathF.Ceiling(center - reach), 0);
        var max = Math.Min((int)MathF.Floor(reach + center), length - 1);
        var first = weightCount;
        var sum = 0f;
        for (var i = min; i <= max; i++)
        {
            var x = MathF.Abs((i - center) * scale);
            var weight = x > 0.5f ? (x - 1.5f) * ((x - 1.5f) * 0.5f) : 0.75f - x * x;
            Append(weight);
            sum += weight;
        }

        var normal = 1 / sum;
        for (var i = first; i < weightCount; i++) weights[i] *= normal;
        return new(first, min, max);
    }

    private void Append(float weight)
    {
        if (weightCount == KernelWeightsMaxCount) throw new IndexOutOfRangeException("the reduction is too strong for this length");
        weights[weightCount++] = weight;
    }
}
