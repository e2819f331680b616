namespace Pexil.Imaging;

/// <summary>Squared distances in floats: the lowest parabola above each place of every column, then of every row.</summary>
internal static class FloatDistances
{
    private const float Far = 1e20f;

    public static void Run(Pixmap<float> pixmap)
    {
        var (pixels, width, height) = (pixmap.Pixels, pixmap.Width, pixmap.Height);
        var longest = Math.Max(width, height);
        var line = new float[longest];
        var lowest = new int[longest];
        var starts = new float[longest + 1];
        for (var x = 0; x < width; x++) Line(x, height, width);
        for (var y = 0; y < height; y++) Line(y * width, width, 1);

        void Line(int first, int length, int step)
        {
            if (length == 0) return;
            for (var i = 0; i < length; i++) line[i] = pixels[first + i * step];
            var top = 0;
            (lowest[0], starts[0], starts[1]) = (0, -Far, Far);
            for (var i = 1; i < length; i++)
            {
                var start = Crossing(i, lowest[top]);
                while (start <= starts[top]) start = Crossing(i, lowest[--top]);
                top++;
                (lowest[top], starts[top], starts[top + 1]) = (i, start, Far);
            }

            top = 0;
            for (var i = 0; i < length; i++)
            {
                while (starts[top + 1] < i) top++;
                var distance = i - lowest[top];
                pixels[first + i * step] = line[lowest[top]] + distance * distance;
            }
        }

        float Crossing(int a, int b) => (line[a] + a * a - (line[b] + b * b)) / (2 * a - 2 * b);
    }
}
