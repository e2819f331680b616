namespace Pexil.Imaging.Tests;

internal static class Pictures
{
    /// <summary>Shapes as they are seen: '#' is set.</summary>
    public static Pixmap<bool> Read(params string[] rows) => new([.. rows.SelectMany(row => row).Select(c => c == '#')], rows[0].Length, rows.Length);

    public static string[] Rows(this Pixmap<bool> pixmap) =>
        [.. pixmap.Pixels.Chunk(pixmap.Width).Select(row => string.Concat(row.Select(p => p ? '#' : '.')))];

    public static Pixmap<int> Numbered(int width, int height) => new([.. Enumerable.Range(0, width * height)], width, height);

    /// <summary>Noise that any type can hold, with calm areas in it.</summary>
    public static Pixmap<T> Noise<T>(int width, int height, Func<Random, T> pixel, int seed = 1)
    {
        var random = new Random(seed);
        var noise = new Pixmap<T>(width, height);
        var last = pixel(random);
        noise.Apply(_ => last = random.Next(3) == 0 ? last : pixel(random));
        return noise;
    }

    /// <summary>The number of shapes whose pixels touch each other, at a corner or along a side.</summary>
    public static int Shapes(this Pixmap<bool> pixmap)
    {
        var left = pixmap.Copy();
        var count = 0;
        while (left.Scan((_, _, _, isSet) => isSet, true, out var start, out _))
        {
            count++;
            var open = new Stack<Int2D>([start]);
            while (open.TryPop(out var p))
            {
                if (!left.Get(p.X, p.Y, false)) continue;
                left[p.X, p.Y] = false;
                for (var i = 0; i < 9; i++) open.Push(p + new Int2D(i % 3 - 1, i / 3 - 1));
            }
        }

        return count;
    }
}
