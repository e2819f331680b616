using System.Runtime.Intrinsics;

namespace Pexil.Imaging;

/// <summary>Squared distances in whole numbers: first within each column, then from there along the rows.</summary>
internal static class IntegerDistances
{
    public static void Run(Pixmap<int> pixmap)
    {
        var (width, height) = (pixmap.Width, pixmap.Height);
        Bands.Run(width, Lanes.Count, pixmap.Count, (left, right) =>
        {
            var increments = new int[right - left];
            Array.Fill(increments, 1);
            for (var y = 1; y < height; y++) Spread(Part(y - 1), Part(y), increments);
            Array.Fill(increments, 1);
            for (var y = height - 2; y >= 0; y--) Spread(Part(y + 1), Part(y), increments);

            Span<int> Part(int y) => pixmap.Elements(y * width + left, right - left);
        });

        Bands.Run(height, 1, pixmap.Count, (top, bottom) =>
        {
            int[] raised = new int[width], lowest = new int[width], starts = new int[width];
            for (var y = top; y < bottom; y++) Row(pixmap.Elements(y * width, width), raised, lowest, starts);
        });
    }

    /// <summary>From row to row the next square is 1, 3, 5 … farther, until something nearer is met.</summary>
    private static void Spread(ReadOnlySpan<int> from, Span<int> to, Span<int> increments)
    {
        var x = 0;
        for (; x <= to.Length - Lanes.Count; x += Lanes.Count)
        {
            var (oldDistance, increment) = (Vector512.Create<int>(to[x..]), Vector512.Create<int>(increments[x..]));
            var distance = Vector512.Create(from[x..]) + increment;
            var isNearer = Vector512.LessThan(distance, oldDistance);
            Vector512.ConditionalSelect(isNearer, distance, oldDistance).CopyTo(to[x..]);
            Vector512.ConditionalSelect(isNearer, increment + Vector512.Create(2), Vector512<int>.One).CopyTo(increments[x..]);
        }

        for (; x < to.Length; x++)
        {
            var distance = from[x] + increments[x];
            var isNearer = distance < to[x];
            if (isNearer) to[x] = distance;
            increments[x] = isNearer ? increments[x] + 2 : 1;
        }
    }

    /// <summary>
    /// Each pixel raises a parabola above the row; the lowest of them at each place is the distance. Two of them differ by a straight line,
    /// so the later one is lower from some column on.
    /// </summary>
    private static void Row(Span<int> row, int[] raised, int[] lowest, int[] starts)
    {
        (lowest[0], starts[0]) = (0, 0);
        raised[0] = row[0];
        var top = 0;
        for (var x = 1; x < row.Length; x++)
        {
            raised[x] = row[x] + x * x;
            int ahead, slope;
            while (true)
            {
                var last = lowest[top];
                (ahead, slope) = (raised[x] - raised[last], 2 * (x - last));
                if (ahead >= starts[top] * slope || top == 0) break;
                top--;
            }

            if (ahead < starts[top] * slope) lowest[0] = x;
            else if (ahead < (row.Length - 1) * slope) (lowest[++top], starts[top]) = (x, ahead / slope + 1);
        }

        for (var end = row.Length; top >= 0; end = starts[top--])
        {
            var origin = lowest[top];
            var value = raised[origin] - origin * origin;
            for (var x = starts[top]; x < end; x++) row[x] = value + (x - origin) * (x - origin);
        }
    }
}
