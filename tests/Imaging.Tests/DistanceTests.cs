namespace Pexil.Imaging.Tests;

public class DistanceTests
{
    [Fact]
    public void Squared_distances_are_exact()
    {
        foreach (var (width, height, rare) in new[] { (1, 1, 1), (37, 23, 60), (16, 50, 5), (64, 9, 3), (70, 70, 900), (1, 20, 4), (20, 1, 4) })
        {
            var features = Pictures.Noise(width, height, r => r.Next(rare) == 0, seed: 3);
            features[width / 2, height / 3] = true;
            var integers = features.DistanceField(f => f ? 0 : -1);
            var floats = features.DistanceField(f => f ? 0 : float.NaN);
            var ways = features.DistanceField(f => f);
            for (var y = 0; y < height; y++)
                for (var x = 0; x < width; x++)
                {
                    var nearest = int.MaxValue;
                    features.Scan((_, fx, fy, f) => nearest = f ? Math.Min(nearest, new Int2D(fx - x, fy - y).SquaredMagnitude) : nearest);
                    Assert.Equal((nearest, nearest), (integers[x, y], floats[x, y]));

                    // Ways may miss the nearest feature, but they do lead to one.
                    var way = ways[x, y];
                    Assert.True(features[x + way.X, y + way.Y]);
                    Assert.InRange(way.Magnitude, MathF.Sqrt(nearest), MathF.Sqrt(nearest) + 2);
                }
        }
    }

    [Fact]
    public void Ways_are_offered_from_neighbour_to_neighbour()
    {
        var corner = new Pixmap<Short2D>(5, 4, new Short2D(100, 100)) { [0, 0] = default };
        corner.DistanceTransform();
        corner.Scan((_, x, y, way) => Assert.Equal(new Short2D(-x, -y), way));
        Assert.Equal([new(0, 2), new(0, 1), default], Pictures.Read(".", ".", "#").DistanceField(f => f).Pixels);
        Assert.True(new Pixmap<bool>(4, 4).DistanceField(f => f)[1, 1].Magnitude > 8);

        Assert.Throws<IndexOutOfRangeException>(() => new Pixmap<Int2D>(1, 0).DistanceTransform());
        Assert.Throws<IndexOutOfRangeException>(() => new Pixmap<int>(0, 2).DistanceTransform());
        Assert.Throws<IndexOutOfRangeException>(() => new Pixmap<float>([float.PositiveInfinity, 0], 2, 1).DistanceTransform());
        new Pixmap<Int2D>(2, 0).DistanceTransform();
        new Pixmap<int>(2, 0).DistanceTransform();
        new Pixmap<float>(0, 2).DistanceTransform();
    }

    [Fact]
    public void Start_values_are_added()
    {
        // In whole numbers, columns count on from what is nearer by steps of 1, 3, 5 …
        Assert.Equal([0, 1, 4], new Pixmap<int>([0, 2, 99], 1, 3).DistanceField(v => v == 99 ? -1 : v).Pixels);
        Assert.Equal([0, 1, 3], new Pixmap<int>([0, 2, 99], 1, 3).DistanceField(v => v == 99 ? -1f : v).Pixels);
    }

    [Theory]
    [InlineData(1, 1)]
    [InlineData(0.5f, 2)]
    [InlineData(2, 1)]
    public void A_signed_field_is_negative_inside(float scale, float quality)
    {
        var disc = new Pixmap<byte>(40, 40);
        disc.Apply((_, x, y, _) => (byte)(new Int2D(x - 20, y - 20).Magnitude <= 10 ? 1 : 0));
        var field = disc.SignedDistanceField(v => v == 1, scale, quality);
        Assert.Equal(new((int)(40 * scale), (int)(40 * scale)), field.Size);
        // Distances are in pixels of the source whatever the size.
        Assert.InRange(field[(int)(20 * scale), (int)(20 * scale)], -11, -7.5f);
        Assert.InRange(field[(int)(2 * scale), (int)(20 * scale)], 6.5f, 9);
        if (scale == 1) Assert.Equal((0, 1, 1 - MathF.Sqrt(2)), (field[10, 20], field[9, 20], field[11, 20]));
    }
}
