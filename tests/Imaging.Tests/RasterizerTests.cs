namespace Pexil.Imaging.Tests;

public class RasterizerTests
{
    private static readonly IntRect Viewport = new(0, 0, 24, 20);

    [Fact]
    public void A_circle_knows_its_distances()
    {
        var circle = new CircleRasterizer();
        circle.Set(new(5, 5), 2);
        Assert.Equal((2, -1, 1), (circle.GetSignedDistance(new(5, 5)), circle.GetSignedDistance(new(8, 5)), circle.GetDistance(new(8, 5))));
        Assert.Equal((false, true, 1), (circle.Contains(new(7, 5)), circle.Contains(new(6.9f, 5)), circle.GetWindingNumber(new(5, 6))));
        Assert.Equal(1, circle.GetSquaredDistance(new(8, 5)));

        Assert.Empty(Squared(circle, float.NaN, float.NaN));
        circle.Viewport = Viewport;
        Assert.Equal(Viewport.Area, Squared(circle, float.NaN, float.NaN).Count);
        Assert.All(Squared(circle, 1, 4), p => Assert.InRange(p.Value, 1, 4));

        circle.Set(new(5, 5), -3);
        circle.Culling = 5;
        Assert.Equal((1, -1, true), (circle.Culling, circle.Orientation, circle.IsCulled));
        Assert.Empty(Squared(circle, 0, 100));
        Assert.All(Squared(circle, 0, float.NaN), p => Assert.Equal(float.PositiveInfinity, p.Value));
        var signed = new List<float>();
        circle.ScanSigned((_, _, d) => signed.Add(d), float.NaN, 0);
        Assert.Equal(Viewport.Area, signed.Count(float.IsNegativeInfinity));
        circle.ScanAntialiased((_, _, _) => Assert.Fail("culled"), 1);
        circle.ScanDiscrete((_, _) => Assert.Fail("culled"), true);
        circle.Culling = -1;
        Assert.False(circle.IsCulled);
    }

    [Theory]
    [InlineData(0.6f, true, true)]
    [InlineData(2, true, false)]
    [InlineData(-1.5f, true, false)]
    [InlineData(0.5f, false, true)]
    public void A_winding_number_is_inside_or_not(float windings, bool nonZero, bool evenOdd) =>
        Assert.Equal((nonZero, evenOdd), (ShapeRasterizer.IsInside(windings, false), ShapeRasterizer.IsInside(windings, true)));

    [Fact]
    public void A_circle_is_filled_rimmed_or_soft()
    {
        var circle = new CircleRasterizer { Viewport = Viewport };
        circle.Set(new(12, 10), 9);
        List<Int2D> filled = [], rim = [];
        circle.ScanDiscrete((x, y) => filled.Add(new(x, y)), true);
        circle.ScanDiscrete((x, y) => rim.Add(new(x, y)), false);
        Assert.Equal(Everywhere().Where(p => Depth(p, 0.5f) > 0), filled);
        Assert.Equal(filled.Where(p => Depth(p, 0.5f) <= 1), rim);

        foreach (var feather in new[] { 0, 1.5f, 6, 99 })
        {
            var soft = Math.Min(feather, 18);
            var count = 0;
            circle.ScanAntialiased((x, y, coverage) =>
            {
                count++;
                Assert.Equal(soft == 0 ? Depth(new(x, y), 0) > 0 ? 1 : 0 : Math.Clamp(Depth(new(x, y), 0) / soft + 0.5f, 0, 1), coverage, 1e-5f);
            }, feather);
            Assert.InRange(count, 1, Viewport.Area);
        }

        float Depth(Int2D p, float middle) => 9 - Vector2.Distance(new(p.X + middle, p.Y + middle), circle.Center);
    }

    [Fact]
    public void A_triangle_reports_its_pixels_in_order()
    {
        var triangle = new TriangleRasterizer { Viewport = new(0, 0, 4, 4) };
        triangle.Set(new(0, 0), new(4, 0), new(0, 4));
        var covered = Barycentric(triangle);
        Assert.Equal([new(0, 0), new(1, 0), new(2, 0), new(0, 1), new(1, 1), new(0, 2)], covered.Select(p => p.At));
        Assert.True(Vector3.Distance(new(0.75f, 0.125f, 0.125f), covered[0].Value) < 1 / 2000f);

        triangle.Viewport = default;
        triangle.Set(new(2, 5), new(8, 1), new(6, 9));
        var rows = Barycentric(triangle).Select(p => p.At.Y).Distinct();
        Assert.Equal([3, 2, 1, 4, 5, 6, 7, 8], rows);
        var before = Barycentric(triangle);
        triangle.Set(new(2, 5), new(6, 9), new(8, 1));
        Assert.Equal(before, Barycentric(triangle).Select(p => (p.At, new Vector3(p.Value.X, p.Value.Z, p.Value.Y))));

        triangle.ScanBarycentric((_, _, _) => Assert.Fail("nothing to see"), true);
        triangle.Culling = -triangle.Orientation;
        Assert.Empty(Barycentric(triangle));
        triangle.Viewport = Viewport;
        var all = 0;
        triangle.ScanBarycentric((x, y, b) =>
        {
            all++;
            Assert.Equal(1, b.X + b.Y + b.Z, 1e-4f);
        }, true);
        Assert.Equal(Viewport.Area, all);
        triangle.Culling = 0;
        triangle.Set(new(1, 1), new(5, 5), new(9, 9));
        Assert.Empty(Barycentric(triangle));
    }

    [Fact]
    public void A_mesh_of_triangles_covers_each_pixel_once()
    {
        var random = new Random(5);
        foreach (var (size, bits) in new[] { (20, 4), (20, 0), (20, 16), (20, 20), (3100, 4) })
            for (var round = 0; round < (size > 100 ? 1 : 40); round++)
            {
                Vector2[] corners = [default, new(size, 0), new(size, size), new(0, size)];
                var inner = new Vector2(random.NextSingle(), random.NextSingle()) * size;
                if (round % 3 == 0) inner = Vector2.Round(inner) + new Vector2(0.5f);
                var seen = new Pixmap<byte>(size, size);
                for (var i = 0; i < 4; i++)
                {
                    var triangle = new TriangleRasterizer { SubpixelBits = bits, Viewport = new(0, 0, size, size) };
                    triangle.Set(corners[i], inner, corners[(i + 1) % 4]);
                    triangle.ScanBarycentric((x, y, _) => seen[x, y]++, false);
                }

                // Without places finer than pixels, the outer edges run through the centres of pixels, and some belong to nobody.
                Assert.True(seen.Pixels.All(count => count == 1 || count == 0 && bits == 0), $"{size} {bits} {inner}");
            }
    }

    [Fact]
    public void A_triangle_knows_its_distances()
    {
        var triangle = new TriangleRasterizer { Viewport = Viewport };
        triangle.Set(new(2, 2), new(18, 2), new(2, 14));
        Assert.Equal((true, false, false), (triangle.Contains(new(5, 5)), triangle.Contains(new(2, 5)), triangle.Contains(new(1, 5))));
        Assert.Equal((3, -5), (triangle.GetSignedDistance(new(5, 5.5f)), triangle.GetSignedDistance(new(-1, -2))));
        triangle.Set(new(1, 1), new(1, 1), new(1, 1));
        Assert.Equal(5, triangle.GetDistance(new(4, 5)));
    }

    private static IEnumerable<Int2D> Everywhere() => Enumerable.Range(0, Viewport.Area).Select(i => new Int2D(i % Viewport.Width, i / Viewport.Width));

    private static List<(Int2D At, float Value)> Squared(ShapeRasterizer shape, float min, float max)
    {
        var pixels = new List<(Int2D, float)>();
        shape.ScanSquared((x, y, d, _) => pixels.Add((new(x, y), d)), min, max);
        return pixels;
    }

    private static List<(Int2D At, Vector3 Value)> Barycentric(TriangleRasterizer triangle)
    {
        var pixels = new List<(Int2D, Vector3)>();
        triangle.ScanBarycentric((x, y, b) => pixels.Add((new(x, y), b)), false);
        return pixels;
    }
}
