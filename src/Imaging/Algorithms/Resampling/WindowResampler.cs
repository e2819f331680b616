namespace Pexil.Imaging;

/// <summary>Makes each target pixel directly from its window of the source.</summary>
internal readonly struct WindowResampler<T>(Pixmap<T> source, Pixmap<T> target, MagicKernel columns, MagicKernel rows) : ISumWork<T>
{
    public void Run<TSum>(ref TSum sum) where TSum : ISum<T>
    {
        var done = Lanes.Run<TSum, LaneResampler<T>>(new(source, target, columns, rows, sumsRows: false));
        var pixels = target.Pixels.AsSpan(done * target.Width);
        foreach (var row in rows.Infos[done..])
        {
            foreach (var column in columns.Infos)
            {
                sum.Reset();
                var y = row.Min;
                foreach (var rowWeight in rows.Weights(row))
                {
                    var window = source.Elements(source.ToIndex(column.Min, y++), column.Max - column.Min + 1);
                    var weights = columns.Weights(column);
                    for (var x = 0; x < window.Length; x++) sum.Add(window[x], rowWeight * weights[x]);
                }

                sum.SetTo(ref pixels[0], 1);
                pixels = pixels[1..];
            }
        }
    }
}
