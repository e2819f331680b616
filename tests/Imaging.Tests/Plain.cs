namespace Pexil.Imaging.Tests;

/// <summary>An accumulator that the library doesn't know: with it, an algorithm takes its general path.</summary>
internal sealed class Unknown<T>(Accumulator<T> known) : Accumulator<T>
{
    public override void Reset() => known.Reset();
    public override void Set(in T value, float weight) => known.Set(value, weight);
    public override void Add(in T value, float weight) => known.Add(value, weight);
    public override void SetTo(ref T value, float weight) => known.SetTo(ref value, weight);
    public override void AddTo(ref T value, float weight) => known.AddTo(ref value, weight);
}

/// <summary>Algorithms that know no pixel types, as one writes them at first: what the library makes of them must be equal, and is measured beside them.</summary>
internal static class Plain
{
    /// <summary>Thins shapes on two images, one of which is read while the other is written.</summary>
    public static Pixmap<bool> Skeleton(Pixmap<bool> shapes, int turns)
    {
        Pixmap<bool> source = shapes.Copy(), target = shapes.Copy();
        var positions = new List<Int2D>();
        source.Scan((_, x, y, isSet) => { if (isSet) positions.Add(new(x, y)); });
        var erased = true;
        for (var turn = 0; erased && turn != turns; turn++)
        {
            erased = false;
            for (var i = positions.Count - 1; i >= 0; i--)
            {
                var (x, y) = positions[i];
                if (source[x, y])
                {
                    var m = source.GetNeighbors(x, y, false);
                    var sides = turn % 2 == 0 ? (42, 168) : (138, 162);
                    var erase = PixmapMorphology.Count(m) is >= 2 and <= 6 && PixmapMorphology.CountTransitions(m) == 2
                        && (m & sides.Item1) != sides.Item1 && (m & sides.Item2) != sides.Item2
                        && (target.GetNeighbors(x, y, false) & m) != 0;
                    target[x, y] = !erase;
                    erased |= erase;
                }
                else
                {
                    target[x, y] = false;
                    positions[i] = positions[^1];
                    positions.RemoveAt(positions.Count - 1);
                }
            }

            (source, target) = (target, source);
        }

        return source;
    }

    /// <summary>Squared distances, column after column and then row after row.</summary>
    public static void Distances(Pixmap<int> pixmap)
    {
        var (pixels, width, height) = (pixmap.Pixels, pixmap.Width, pixmap.Height);
        for (var x = 0; x < width; x++)
        {
            for (int y = 0, i = 1; y < height - 1; y++) i = Offer(y * width + x, (y + 1) * width + x, i);
            for (int y = height - 1, i = 1; y > 0; y--) i = Offer(y * width + x, (y - 1) * width + x, i);
        }

        int[] f = new int[width], v = new int[width], z = new int[width];
        for (var y = 0; y < height; y++)
        {
            Array.Copy(pixels, y * width, f, 0, width);
            (v[0], z[0]) = (0, 0);
            var k = 0;
            for (var q = 1; q < width; q++)
            {
                while (k > 0 && At(q, z[k]) < At(v[k], z[k])) k--;
                if (At(q, z[k]) < At(v[k], z[k]))
                {
                    v[0] = q;
                    continue;
                }

                var s = (f[q] + q * q - f[v[k]] - v[k] * v[k]) / (2 * (q - v[k])) + 1;
                if (s >= width) continue;
                k++;
                (v[k], z[k]) = (q, s);
            }

            for (var x = width - 1; x >= 0; x--)
            {
                pixels[y * width + x] = At(v[k], x);
                if (x == z[k]) k--;
            }
        }

        int At(int q, int x) => f[q] + (x - q) * (x - q);

        int Offer(int from, int to, int increment)
        {
            if (pixels[from] + increment >= pixels[to]) return 1;
            pixels[to] = pixels[from] + increment;
            return increment + 2;
        }
    }
}
