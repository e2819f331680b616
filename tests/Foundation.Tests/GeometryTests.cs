namespace Pexil.Foundation.Tests;

public class GeometryTests
{
    [Fact]
    public void Points_reckon_by_component_and_never_fail()
    {
        Assert.Equal(new(0, -3), new Int2D(7, -7) / new Int2D(0, 2));
        Assert.Equal(new(-3, 3), new Int2D(-7, 7) / 2);
        Assert.Equal(new(5, 0), 5 / new Int2D(1, 0));
        Assert.Equal(new(int.MinValue, 1), new Int2D(int.MinValue, -1) / -1);
        Assert.Equal(new(int.MinValue, 7), new Int2D(int.MinValue, -7).Abs());
        Assert.Equal(new(2, 7), 3 - new Int2D(1, -4));

        Assert.Equal(new(0, 2), Int2D.Round(new(0.5f, 1.5f)));
        Assert.Equal(new(-2, 2), Int2D.Round(new(-2.5f, 2.5f)));
        Assert.Equal(new(-1, 0), Int2D.Floor(new(-0.5f, 0.5f)));
        Assert.Equal(new(0, 1), Int2D.Ceil(new(-0.5f, 0.5f)));
        Assert.Equal(new(-1, 1), (Int2D)new Vector2(-1.7f, 1.7f));

        var crossed = new Int2D(3, 9);
        crossed.Clamp(new(5, 5), new(1, 1));
        Assert.Equal(new(5, 1), crossed);

        var p = new Int2D(3, -4) { [0] = 6 };
        Assert.Equal((6, -4), (p[0], p[1]));
        Assert.Equal("Invalid index: 2", Assert.Throws<IndexOutOfRangeException>(() => p[2]).Message);
        Assert.Equal("Invalid index: -1", Assert.Throws<IndexOutOfRangeException>(() => p[-1] = 0).Message);
        Assert.Equal("Int2D(6, -4)", $"{p}");
        Assert.Equal(35, new Int2D(1, 2).GetHashCode());
    }

    [Fact]
    public void Short_points_wrap_around()
    {
        Assert.Equal("Short2D(-25536, 25536)", $"{new Short2D(40000, -40000)}");
        Assert.Equal(new(-25536, 0), new Short2D(30000, 0) + new Short2D(10000, 0));
        Assert.Equal(new Short2D(-32768, 1), (new Short2D(-32768, 0) / -1).Abs() + new Short2D(0, 1));
        Assert.Equal(5536, Short2D.Distance(new(-30000, 0), new(30000, 0)));
        Assert.Equal(60000, Int2D.Distance(new(-30000, 0), new(30000, 0)));
        Assert.Equal(1_800_000_000, new Short2D(30000, -30000).SquaredMagnitude);
        Assert.Equal((2293795, -33), (new Short2D(1, 2).GetHashCode(), new Short2D(-1, 0).GetHashCode()));
    }

    [Fact]
    public void Rectangles_have_an_edge_and_may_be_flipped()
    {
        IntRect r = (0, 0, 4, 4);
        Assert.True(r.Contains(new Int2D(4, 4)) && r.Contains(new Int2D(0, 0), false));
        Assert.False(r.Contains(new Int2D(4, 3), false) || r.Contains(new Int2D(-1, 0)));
        Assert.True(r.Contains(r));

        IntRect first = (0, 0, 2, 2), touching = (2, 0, 2, 2), apart = (3, 0, 2, 2);
        Assert.True(first.Overlaps(touching));
        Assert.Equal(0, first.Intersection(touching).Width);
        Assert.False(first.Overlaps(apart));
        Assert.Equal((3, 2), (first.Intersection(apart).Min.X, first.Intersection(apart).Max.X));

        var box = IntRect.Empty;
        Assert.True(box.IsFlipped);
        box.Encapsulate(3, 5);
        Assert.Equal(IntRect.Between(new(3, 5), new(3, 5)), box);
        Assert.True(box.Contains(new Int2D(3, 5)));
        box = IntRect.Empty;
        box.Encapsulate(apart);
        Assert.Equal(apart, box);

        var flipped = IntRect.Between(new(5, 5), new(1, 2));
        Assert.Equal((true, -4, 12), (flipped.IsFlipped, flipped.Width, flipped.Area));
        Assert.Equal(IntRect.Between(new(1, 2), new(5, 5)), flipped.Abs);
        Assert.Equal(new(4, 3), flipped.AbsSize);

        IntRect moved = (1, 1, 3, 3);
        moved.X = 10;
        Assert.Equal(IntRect.Between(new(10, 1), new(13, 4)), moved);
        moved.Width = 5;
        Assert.Equal(15, moved.Max.X);
        Assert.Equal(new(12.5f, 2.5f), moved.Center);
        moved.Expand(1, -1);
        Assert.Equal(new IntRect(9, 2, 7, 1), moved);

        Assert.Equal("IntRect(-1, 2, 3, 4)", $"{new IntRect(-1, 2, 3, 4)}");
        Assert.Equal(1252, IntRect.Between(new(1, 2), new(3, 4)).GetHashCode());
    }

    [Fact]
    public void Rectangles_of_floats_are_cut_or_rounded()
    {
        var half = new Rect(0.5f, 0.5f, 2, 2);
        Assert.Equal(IntRect.Between(new(1, 1), new(2, 2)), IntRect.Floor(half));
        Assert.Equal(IntRect.Between(new(0, 0), new(3, 3)), IntRect.Ceil(half));
        Assert.Equal(new IntRect(0, 0, 0, 1), IntRect.Round(new(0.4f, 0, 0.4f, 1)));
        Assert.Equal(new IntRect(-1, 0, 2, 2), (IntRect)new Rect(-1.5f, 0.5f, 2.9f, 2));
        Assert.Equal(new Rect(1, 2, -3, 4), (Rect)new IntRect(1, 2, -3, 4));
    }

    [Fact]
    public void A_mask_reads_like_its_bits()
    {
        Assert.Equal(5UL, BitMask.Make(1, 0, 1));
        Assert.Equal(0UL, BitMask.Make());
        Assert.Equal(7UL, BitMask.Make(2, 3));
    }
}
