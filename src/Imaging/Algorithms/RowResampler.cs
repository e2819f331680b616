namespace Pexil.Imaging;

/// <summary>Resamples colours: first along each source row, once, then from those rows downwards.</summary>
internal static class RowResampler
{
    public static bool Takes<T>() => typeof(T) == typeof(Color) || typeof(T) == typeof(Color32);

    public static void Run<T>(Pixmap<T> source, Pixmap<T> target, MagicKernel columns, MagicKernel rows)
    {
        var ready = new Vector4[rows.LongestSpan][];
        var next = 0;
        for (var y = 0; y < target.Height; y++)
        {
            var row = rows.Infos[y];
            for (; next <= row.Max; next++)
                SumUp(source.Elements(next * source.Width, source.Width), ready[next % ready.Length] ??= new Vector4[target.Width], columns);
            var weights = rows.Weights(row);
            for (var x = 0; x < target.Width; x++)
            {
                var total = Vector4.Zero;
                for (var i = 0; i < weights.Length; i++) total += ready[(row.Min + i) % ready.Length][x] * weights[i];
                target[x, y] = Narrow<T>(total);
            }
        }
    }

    private static void SumUp<T>(ReadOnlySpan<T> row, Vector4[] sums, MagicKernel columns)
    {
        for (var x = 0; x < sums.Length; x++)
        {
            var column = columns.Infos[x];
            var weights = columns.Weights(column);
            var sum = Vector4.Zero;
            for (var i = 0; i < weights.Length; i++) sum += Wide(row[column.Min + i]) * weights[i];
            sums[x] = sum;
        }
    }

    private static Vector4 Wide<T>(T pixel) => pixel switch
    {
        Color c => c.Channels(),
        Color32 c => new(c.R, c.G, c.B, c.A),
        _ => default,
    };

    private static T Narrow<T>(Vector4 sum) =>
        typeof(T) == typeof(Color) ? (T)(object)sum.ToColor() : (T)(object)new Color32((byte)(int)sum.X, (byte)(int)sum.Y, (byte)(int)sum.Z, (byte)(int)sum.W);
}
