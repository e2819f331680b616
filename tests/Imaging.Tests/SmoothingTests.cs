namespace Pexil.Imaging.Tests;

/// <summary>Resampling, blur and dithering.</summary>
public class SmoothingTests
{
    [Fact]
    public void Each_new_pixel_is_a_weighted_share_of_old_ones()
    {
        Assert.Equal([0.03125f, 0.28125f, 0.71875f, 0.96875f], Resampled([0, 1], 4));
        float[] reduced = Resampled([54, 0, 0, 0], 2);
        Assert.Equal([22, 1], reduced.Select(v => MathF.Round(v, 4)));
        Assert.Equal([7, 7, 7], Resampled([7], 3));

        // An axis that stays as long is smoothed all the same, unless both do.
        var column = new Pixmap<float>([0, 7, 0], 1, 3);
        Assert.Equal([1, 5.25f, 1], column.Resampled(2, 3).Extract(new(0, 0, 1, 3)).Pixels.Select(v => MathF.Round(v, 4)));
        Assert.Equal(column.Pixels, column.Resampled(1, 3).Pixels);
        var pixels = column.Pixels;
        column.Resample(1, 3);
        Assert.Same(pixels, column.Pixels);

        Assert.Equal(new(40, 20), new Pixmap<byte>(100, 50).Resampled(40, 40, true).Size);
        Assert.Equal(["##."], Pictures.Read("##..").Resampled(3, 1).Rows());
        Assert.Equal([0, 0], new Pixmap<byte>(0, 1).Resampled(2, 1).Pixels);
        Assert.Equal(new(3, 0, 0), new Pixmap<Color>(5, 5, new(3, 0, 0)).Resampled(1, 1)[0, 0] with { R = 3 });

        static float[] Resampled(float[] row, int length) => new Pixmap<float>(row, row.Length, 1).Resampled(length, 1).Pixels;
    }

    [Fact]
    public void Too_large_a_task_changes_nothing()
    {
        var image = new Pixmap<byte>(40000, 1);
        Assert.Throws<IndexOutOfRangeException>(() => image.Resample(8193, 1));
        Assert.Throws<IndexOutOfRangeException>(() => image.Resample(2, 1));
        Assert.Throws<ArgumentException>(() => new Pixmap<string>(2, 2).Resampled(1, 1));
        Assert.Equal(40000, image.Width);
    }

    [Fact]
    public void Colours_of_bytes_are_cut_off_after_summing_up_rows()
    {
        var noise = Pictures.Noise(37, 23, r => new Color32((byte)r.Next(256), (byte)r.Next(256), 255, (byte)r.Next(256)));
        foreach (var (width, height) in new[] { (11, 50), (90, 7), (37, 5), (80, 60) })
        {
            var floats = noise.Convert(c => new Color(c.R, c.G, c.B, c.A)).Resampled(width, height);
            Assert.Equal(floats.Pixels.Select(c => new Color32((byte)c.R, (byte)c.G, (byte)c.B, (byte)c.A)), noise.Resampled(width, height).Pixels);
            var rounded = noise.Resampled(new Color32Accumulator(), width, height);
            for (var i = 0; i < rounded.Count; i++) Assert.InRange(rounded.Pixels[i].R - floats.Pixels[i].R, -0.501f, 0.501f);
        }
    }

    [Fact]
    public void A_blur_averages_over_boxes()
    {
        var row = new Pixmap<byte>([0, 0, 255, 0, 0], 5, 1);
        Assert.Equal([0, 85, 85, 85, 0], row.Blurred(new ByteAccumulator(), new Vector2(1, 0), 1).Pixels);
        Assert.Equal(row.Pixels, row.Blurred(new ByteAccumulator(), 0).Pixels);
        Assert.Equal(row.Pixels, row.Blurred(new ByteAccumulator(), 9, 0).Pixels);
        Assert.Equal(new(0, 4), new Pixmap<byte>(0, 4).Blurred(new ByteAccumulator(), 2).Size);

        // Widths 3, 3 and 5 for a deviation of 2.
        var dot = new Pixmap<float>(21, 1);
        dot[10, 0] = 45;
        Assert.Equal([0, 1, 3, 6, 8, 9, 8, 6, 3, 1, 0], dot.Blurred(new FloatAccumulator(), new Vector2(2, 0)).Pixels[5..16].Select(v => MathF.Round(v, 3)));
        Assert.Equal([".###.", ".###.", ".###."], Pictures.Read(".....", "..#..", ".....").Blurred(new BoolAccumulator(), 1, 1).Rows());

        // An array that is too short is noticed, also where width × height is too large for an int.
        Assert.Throws<IndexOutOfRangeException>(() => new Pixmap<byte>(new byte[99], 10, 10).Blur(new ByteAccumulator(), 1));
        Assert.Throws<IndexOutOfRangeException>(() => new Pixmap<byte>(new byte[99], 65536, 65536).Blur(new ByteAccumulator(), 1));

        // A box wider than the image sees its edge pixels on.
        Assert.Equal([97, 115, 133], new Pixmap<byte>([0, 115, 230], 3, 1).Blurred(new ByteAccumulator(), new Vector2(4, 0), 1).Pixels);
    }

    [Theory]
    [InlineData(float.PositiveInfinity)]
    [InlineData(float.NegativeInfinity)]
    [InlineData(float.MaxValue)]
    [InlineData(1e9f)]
    public void An_endless_blur_leaves_the_average_of_the_edges(float radius)
    {
        // Long enough for vectors and for the general path.
        var bytes = new Pixmap<byte>(19, 21);
        bytes.Fill(200, new(0, 0, 19, 1));
        Assert.All(bytes.Blurred(new ByteAccumulator(), radius).Pixels, v => Assert.Equal(100, v));
        Assert.All(bytes.Blurred(new Unknown<byte>(new ByteAccumulator()), radius).Pixels, v => Assert.Equal(100, v));
        Assert.All(bytes.Convert(v => (float)v).Blurred(new FloatAccumulator(), radius).Pixels, v => Assert.Equal(100, v, 0.01f));
        Assert.Equal(bytes.Pixels, bytes.Blurred(new ByteAccumulator(), float.NaN).Pixels);
    }

    [Theory]
    [InlineData(TextureFormat.RGB565)]
    [InlineData(TextureFormat.RGBA4444)]
    [InlineData(TextureFormat.ARGB4444)]
    public void Dithered_areas_keep_their_average(TextureFormat format)
    {
        var image = new Pixmap<Color32>(64, 64, new(100, 50, 201));
        image.DitherFloydSteinberg(format);
        Func<Color32, Color32> palette = format == TextureFormat.RGB565 ? Color32Palette.Rgb565 : Color32Palette.Rgba4444;
        Assert.All(image.Pixels, c => Assert.Equal(palette(c), c));
        // Errors are rounded on their way, so a little is lost.
        var average = ColorHelper.Average(image.Pixels);
        Assert.True(new Vector3(average.R - 100, average.G - 50, average.B - 201).Length() < 3, $"{average}");

        var onPalette = new Pixmap<Color32>(5, 5, palette(new(17, 34, 51, 255)));
        var before = onPalette.Pixels.ToArray();
        onPalette.DitherFloydSteinberg(format);
        Assert.Equal(before, onPalette.Pixels);
    }

    [Fact]
    public void Errors_go_to_the_right_and_below()
    {
        var image = new Pixmap<float>(3, 2, 0.5f);
        image.DitherFloydSteinberg(new FloatAccumulator(), v => v >= 0.5f ? 1 : 0);
        Assert.Equal([1, 0, 1, 0, 1, 0], image.Pixels);

        // What leaves the range of floats reaches the converter as it is.
        var seen = new List<float>();
        new Pixmap<Color>([new(1, 0, 0), new(0, 0, 0)], 2, 1).DitherFloydSteinberg(c =>
        {
            seen.Add(c.R);
            return new(2, 0, 0);
        });
        Assert.Equal([1, -0.4375f], seen);

        var untouched = new Pixmap<Color32>(3, 3, new(100, 100, 100));
        untouched.DitherFloydSteinberg(TextureFormat.RGBA32);
        Assert.All(untouched.Pixels, c => Assert.Equal(new(100, 100, 100), c));
    }
}
