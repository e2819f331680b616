namespace Pexil.Imaging.Tests;

public class ThinningTests
{
    [Fact]
    public void Masks_go_round()
    {
        Assert.Equal([0, 0, 2, 4, 2], new byte[] { 0, 255, 1, 5, 7 }.Select(PixmapMorphology.CountTransitions));
        Assert.Equal([3, 129, 192], [PixmapMorphology.RotateLeft(129, 1), PixmapMorphology.RotateLeft(129, 8), PixmapMorphology.RotateLeft(129, -1)]);
        Assert.Equal(129, PixmapMorphology.RotateRight(3, 1));
        Assert.Equal(0b11000111, new Pixmap<bool>(2, 2).GetNeighbors(0, 0, true));
    }

    [Fact]
    public void Shapes_become_lines()
    {
        Assert.Equal([".....", ".....", "..#..", ".....", "....."], Thin(".....", ".###.", ".###.", ".###.", "....."));
        Assert.Equal(["....", ".#..", "....", "...."], Thin("....", ".##.", ".##.", "...."));
        Assert.Equal([".........", ".........", "..####...", ".........", "........."], Thin(".........", ".#######.", ".#######.", ".#######.", "........."));
        Assert.Equal(["....", "...."], Thin("....", "...."));
        Assert.Equal(1, Pictures.Read(".##.", "####", "####", ".##.").Skeleton(true, -1).Pixels.Count(p => p));

        Assert.Equal(new(0, 3), new Pixmap<bool>(0, 3).Skeleton(true, -1).Size);

        string[] stairs = ["##...", ".##..", "..##.", "...##"];
        Assert.Equal(stairs, Pictures.Read(stairs).Skeleton(false, 0).Rows());
        Assert.Equal(["#....", ".#...", "..#..", "...##"], Pictures.Read(stairs).Skeleton(p => p, true, 0).Rows());

        static string[] Thin(params string[] rows) => Pictures.Read(rows).Skeleton(false, -1).Rows();
    }

    [Fact]
    public void No_shape_is_lost_or_torn()
    {
        for (var seed = 0; seed < 60; seed++)
        {
            var random = new Random(seed);
            var shapes = new Pixmap<bool>(random.Next(5, 60), random.Next(5, 60));
            for (var i = 0; i < 8; i++)
                shapes.Fill(true, new(random.Next(shapes.Width), random.Next(shapes.Height), random.Next(1, 12), random.Next(1, 12)));
            for (var i = 0; i < 30; i++) shapes.Pixels[random.Next(shapes.Count)] ^= true;
            Assert.Equal(shapes.Shapes(), shapes.Skeleton(false, -1).Shapes());
            foreach (var turns in new[] { 1, 2, 5, -1 }) Assert.Equal(Plain.Skeleton(shapes, turns).Rows(), shapes.Skeleton(false, turns).Rows());
        }
    }
}
