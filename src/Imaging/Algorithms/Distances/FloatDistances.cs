namespace Pexil.Imaging;

/// <summary>Squared distances in floats: the lowest parabola above each place of every column, then of every row.</summary>
internal static class FloatDistances
{
    private const float Far = 1e20f;

    public static void Run(Pixmap<float> pixmap)
    {
        var (width, height) = (pixmap.Width, pixmap.Height);
        if (width <= 0 || height <= 0) return;

        // Turned on their side, columns lie in memory as rows do.
        var columns = new Pixmap<float>(height, width);
        Transposition.Run(pixmap.Elements(0, pixmap.Count), columns.Pixels, width, height);
        Rows(columns);
        Transposition.Run(columns.Pixels, pixmap.Elements(0, pixmap.Count), height, width);
        Rows(pixmap);
    }

    private static void Rows(Pixmap<float> pixmap) => Bands.Run(pixmap.Height, 1, pixmap.Count, (top, bottom) =>
    {
        var values = new float[pixmap.Width];
        var lowest = new int[pixmap.Width];
        var starts = new float[pixmap.Width + 1];
        for (var y = top; y < bottom; y++) Row(pixmap.Elements(y * pixmap.Width, pixmap.Width), values, lowest, starts);
    });

    private static void Row(Span<float> row, float[] values, int[] lowest, float[] starts)
    {
        row.CopyTo(values);
        var top = 0;
        (lowest[0], starts[0], starts[1]) = (0, -Far, Far);
        for (var x = 1; x < row.Length; x++)
        {
            var start = Crossing(x, lowest[top]);
            // What is not a number crosses nothing, and leads to an error instead of a wrong distance.
            while (!(start > starts[top])) start = Crossing(x, lowest[--top]);
            top++;
            (lowest[top], starts[top], starts[top + 1]) = (x, start, Far);
        }

        top = 0;
        for (var x = 0; x < row.Length; x++)
        {
            while (starts[top + 1] < x) top++;
            var distance = x - lowest[top];
            row[x] = values[lowest[top]] + distance * distance;
        }

        float Crossing(int a, int b) => (values[a] + a * a - (values[b] + b * b)) / (2 * a - 2 * b);
    }
}
