namespace Pexil.Imaging;

/// <summary>
/// A triangle on a grid finer than the pixels, where whole numbers tell exactly on which side of an edge a pixel's centre lies.
/// A centre on an edge belongs to the triangle if that is a left or a lower one.
/// </summary>
internal readonly struct TriangleGrid
{
    // Up to this size all sums fit into 32 bits, and the shares are worked out in floats.
    private const int LargestInFloats = 46340;

    private readonly Int2D p0, p1, p2;
    private readonly int subpixelBits;
    private readonly bool isSwapped;

    public TriangleGrid(Vector2 vertex0, Vector2 vertex1, Vector2 vertex2, int orientation, int subpixelBits)
    {
        this.subpixelBits = Math.Clamp(subpixelBits, 0, 16);
        isSwapped = orientation > 0;
        var pixel = Pixel;
        (p0, p1, p2) = (Placed(vertex0), Placed(vertex1), Placed(vertex2));
        if (isSwapped) (p1, p2) = (p2, p1);

        Int2D Placed(Vector2 vertex) => (Int2D)(vertex * pixel) - pixel / 2;
    }

    private int Pixel => 1 << subpixelBits;

    public void Scan<TReceiver>(TReceiver receiver, IntRect viewport) where TReceiver : IPixelReceiver<Vector3>
    {
        Int2D min = Int2D.Min(Int2D.Min(p0, p1), p2), max = Int2D.Max(Int2D.Max(p0, p1), p2);
        var size = max - min;
        var leftmost = p0.X == min.X ? p0 : p1.X == min.X ? p1 : p2;

        // From here on in pixels: those whose centres lie between the corners.
        min = new(min.X + Pixel - 1 >> subpixelBits, min.Y + Pixel - 1 >> subpixelBits);
        max = new(max.X >> subpixelBits, max.Y >> subpixelBits);
        if (viewport is { Width: > 0, Height: > 0 }) (min, max) = (Int2D.Max(min, viewport.Min), Int2D.Min(max, viewport.Max - 1));
        if (min.X > max.X || min.Y > max.Y) return;

        var rows = new Rows<TReceiver>(receiver, this, min.X, max.X, isLarge: (size.X | size.Y) > LargestInFloats);
        var start = Math.Clamp(leftmost.Y >> subpixelBits, min.Y, max.Y);
        for (var y = start - 1; y >= min.Y; y--) rows.Report(y);
        for (var y = start; y <= max.Y; y++) rows.Report(y);
    }

    /// <summary>Above 0 on the inner side, growing with the distance.</summary>
    private readonly struct Edge(Int2D a, Int2D b, int pixel)
    {
        private readonly long bias = b.Y < a.Y || b.Y == a.Y && b.X < a.X ? 0 : -1;

        public readonly long Step = -(long)(b.Y - a.Y) * pixel;

        public long At(int x, int y) => (long)(b.X - a.X) * (y * pixel - a.Y) - (long)(b.Y - a.Y) * (x * pixel - a.X) + bias;
    }

    private readonly struct Rows<TReceiver> where TReceiver : IPixelReceiver<Vector3>
    {
        private readonly TReceiver receiver;
        private readonly Edge edge0, edge1, edge2;
        private readonly int minX, maxX;
        private readonly bool isLarge, isSwapped;
        private readonly double scale;

        public Rows(TReceiver receiver, TriangleGrid grid, int minX, int maxX, bool isLarge)
        {
            (this.receiver, this.minX, this.maxX, this.isLarge, isSwapped) = (receiver, minX, maxX, isLarge, grid.isSwapped);
            var (p0, p1, p2) = (grid.p0, grid.p1, grid.p2);
            (edge0, edge1, edge2) = (new(p1, p2, grid.Pixel), new(p2, p0, grid.Pixel), new(p0, p1, grid.Pixel));
            var area = (long)(p2.Y - p0.Y) * (p1.X - p0.X) - (long)(p2.X - p0.X) * (p1.Y - p0.Y);
            scale = isLarge ? 1 / (double)area : 1 / (float)area;
        }

        public void Report(int y)
        {
            long e0 = edge0.At(minX, y), e1 = edge1.At(minX, y), e2 = edge2.At(minX, y);
            for (var x = minX; x <= maxX; x++)
            {
                if ((e0 | e1 | e2) >= 0)
                {
                    var (share1, share2) = isSwapped ? (e2, e1) : (e1, e2);
                    receiver.Take(x, y, new(Share(e0), Share(share1), Share(share2)));
                }

                e0 += edge0.Step;
                e1 += edge1.Step;
                e2 += edge2.Step;
            }
        }

        private float Share(long edge) => isLarge ? (float)(edge * scale) : edge * (float)scale;
    }
}
