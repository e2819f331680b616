namespace Pexil.Imaging;

/// <summary>Squared distances in whole numbers: first within each column, then from there along the rows.</summary>
internal static class IntegerDistances
{
    public static void Run(Pixmap<int> pixmap)
    {
        var (width, height) = (pixmap.Width, pixmap.Height);
        var increments = new int[width];
        Array.Fill(increments, 1);
        for (var y = 1; y < height; y++) Spread(pixmap.Elements((y - 1) * width, width), pixmap.Elements(y * width, width), increments);
        Array.Fill(increments, 1);
        for (var y = height - 2; y >= 0; y--) Spread(pixmap.Elements((y + 1) * width, width), pixmap.Elements(y * width, width), increments);

        int[] values = new int[width], lowest = new int[width], starts = new int[width];
        for (var y = 0; y < height; y++) Row(pixmap.Elements(y * width, width), values, lowest, starts);
    }

    /// <summary>From row to row the next square is 1, 3, 5 … farther, until something nearer is met.</summary>
    private static void Spread(ReadOnlySpan<int> from, Span<int> to, Span<int> increments)
    {
        for (var x = 0; x < to.Length; x++)
        {
            var distance = from[x] + increments[x];
            var isNearer = distance < to[x];
            to[x] = isNearer ? distance : to[x];
            increments[x] = isNearer ? increments[x] + 2 : 1;
        }
    }

    /// <summary>Each pixel raises a parabola above the row; the lowest of them at each place is the distance.</summary>
    private static void Row(Span<int> row, int[] values, int[] lowest, int[] starts)
    {
        row.CopyTo(values);
        (lowest[0], starts[0]) = (0, 0);
        var top = 0;
        for (var x = 1; x < row.Length; x++)
        {
            while (top >= 0 && At(x, starts[top]) < At(lowest[top], starts[top])) top--;
            if (top < 0)
            {
                (top, lowest[0]) = (0, x);
                continue;
            }

            // From here on the new one is lower.
            var last = lowest[top];
            var start = (values[x] + x * x - values[last] - last * last) / (2 * (x - last)) + 1;
            if (start < row.Length) (lowest[++top], starts[top]) = (x, start);
        }

        for (var x = row.Length - 1; x >= 0; x--)
        {
            row[x] = At(lowest[top], x);
            if (x == starts[top]) top--;
        }

        int At(int origin, int x) => values[origin] + (x - origin) * (x - origin);
    }
}
