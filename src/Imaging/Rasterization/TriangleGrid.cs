using System.Runtime.Intrinsics;

namespace Pexil.Imaging;

/// <summary>
/// A triangle on a grid finer than the pixels, where whole numbers tell exactly on which side of an edge a pixel's centre lies.
/// A centre on an edge belongs to the triangle if that is a left or a lower one.
/// </summary>
internal sealed class TriangleGrid
{
    // Up to this size, doubled areas fit into 32 bits, and shares are worked out in floats.
    private const int LargestInFloats = 46340;

    private readonly int pixel;
    private readonly Int2D min, max;
    private readonly int startRow;
    private readonly Edge edge0, edge1, edge2;
    private readonly bool isLarge;
    private readonly double scale;
    private readonly Vector256<long> steps;

    public TriangleGrid(Vector2 vertex0, Vector2 vertex1, Vector2 vertex2, int orientation, int subpixelBits)
    {
        subpixelBits = Math.Clamp(subpixelBits, 0, 16);
        pixel = 1 << subpixelBits;
        Int2D p0 = Placed(vertex0), p1 = Placed(vertex1), p2 = Placed(vertex2);
        Int2D low = Int2D.Min(Int2D.Min(p0, p1), p2), high = Int2D.Max(Int2D.Max(p0, p1), p2);
        (min, max) = (new(low.X + pixel - 1 >> subpixelBits, low.Y + pixel - 1 >> subpixelBits), new(high.X >> subpixelBits, high.Y >> subpixelBits));

        // Always the same way round: then inside is where all edges are not negative.
        if (orientation > 0) (p1, p2) = (p2, p1);
        startRow = (p0.X == low.X ? p0 : p1.X == low.X ? p1 : p2).Y >> subpixelBits;
        (edge0, edge1, edge2) = (new(p1, p2, pixel), new(p2, p0, pixel), new(p0, p1, pixel));
        if (orientation > 0) (edge1, edge2) = (edge2, edge1);
        steps = Vector256.Create(edge0.Step, edge1.Step, edge2.Step, 0);

        var area = (long)(p2.Y - p0.Y) * (p1.X - p0.X) - (long)(p2.X - p0.X) * (p1.Y - p0.Y);
        isLarge = ((high.X - low.X) | (high.Y - low.Y)) > LargestInFloats;
        scale = isLarge ? 1 / (double)area : 1 / (float)area;
    }

    /// <summary>Reports the rows from the leftmost corner up, then those from there down.</summary>
    public void Scan(PixelRow<Vector3> callback, IntRect viewport)
    {
        var (from, to) = viewport is { Width: > 0, Height: > 0 } ? (Int2D.Max(min, viewport.Min), Int2D.Min(max, viewport.Max - 1)) : (min, max);
        if (from.X > to.X || from.Y > to.Y) return;
        var shares = new Vector3[to.X - from.X + 1];
        var start = Math.Clamp(startRow, from.Y, to.Y);
        for (var y = start - 1; y >= from.Y; y--) Report(y);
        for (var y = start; y <= to.Y; y++) Report(y);

        void Report(int y)
        {
            long e0 = edge0.At(from.X, y), e1 = edge1.At(from.X, y), e2 = edge2.At(from.X, y);
            long first = 0, last = shares.Length - 1;
            edge0.Cut(e0, ref first, ref last);
            edge1.Cut(e1, ref first, ref last);
            edge2.Cut(e2, ref first, ref last);
            if (first > last) return;

            var row = shares.AsSpan(0, (int)(last - first) + 1);
            var places = Vector256.Create(e0, e1, e2, 0) + first * steps;
            if (isLarge) Share(row, places);
            else Share(row, Vector256.Narrow(places, places).GetLower());
            callback(from.X + (int)first, y, row);
        }
    }

    // Centres of pixels are whole multiples of a pixel.
    private Int2D Placed(Vector2 vertex) => (Int2D)(vertex * pixel) - pixel / 2;

    private void Share(Span<Vector3> row, Vector256<long> places)
    {
        foreach (ref var share in row)
        {
            var shares = Vector256.ConvertToDouble(places) * scale;
            share = new((float)shares[0], (float)shares[1], (float)shares[2]);
            places += steps;
        }
    }

    private void Share(Span<Vector3> row, Vector128<int> places)
    {
        var (factor, step) = ((float)scale, Vector256.Narrow(steps, steps).GetLower());
        foreach (ref var share in row)
        {
            share = (Vector128.ConvertToSingle(places) * factor).AsVector3();
            places += step;
        }
    }

    /// <summary>Tells how far a place lies on the inner side, and below 0 that it lies outside.</summary>
    private readonly struct Edge(Int2D a, Int2D b, int pixel)
    {
        private readonly long bias = b.Y < a.Y || b.Y == a.Y && b.X < a.X ? 0 : -1;

        /// <summary>What each column adds.</summary>
        public readonly long Step = -(long)(b.Y - a.Y) * pixel;

        public long At(int x, int y) => (long)(b.X - a.X) * (y * pixel - a.Y) - (long)(b.Y - a.Y) * (x * pixel - a.X) + bias;

        /// <summary>Leaves of a row the columns on the inner side.</summary>
        public void Cut(long atStart, ref long first, ref long last)
        {
            if (atStart < 0) first = Step > 0 ? Math.Max(first, (-atStart + Step - 1) / Step) : last + 1;
            else if (Step < 0) last = Math.Min(last, atStart / -Step);
        }
    }
}
