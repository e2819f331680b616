namespace Pexil.Foundation.Tests;

public class ColorTests
{
    [Fact]
    public void Bytes_wrap_around()
    {
        Assert.Equal(new(44, 0, 0, 254), new Color32(200, 0, 0).Add(new(100, 0, 0)));
        Assert.Equal(new(156, 0, 0, 0), new Color32(0, 0, 0).Subtract(new(100, 0, 0)));
        Assert.Equal(new(44, 150, 0, 126), new Color32(200, 100, 0).Multiply(1.5f));
        Assert.Equal(new(128, 64, 0, 128), new Color32(255, 128, 0).Multiply(new Color32(128, 128, 128, 128)));
        Assert.Equal(default, new Color32(255, 128, 0).Multiply(3, 0));
        Assert.Equal(new(126, 192, 0, 126), new Color32(255, 128, 0).Multiply(3, 2));
        Assert.Equal(new Color(1.5f, 0, 0, 2), new Color(1, 0, 0).Add(new(0.5f, 0, 0)));
    }

    [Theory]
    [InlineData(GrayscaleMode.Lightness, 0.5f, 127)]
    [InlineData(GrayscaleMode.Luminosity, 0.21f, 53)]
    [InlineData(GrayscaleMode.Average, 0.33333334f, 85)]
    [InlineData(GrayscaleMode.Perceived, 0.4909175f, 125)]
    [InlineData(GrayscaleMode.W3C, 0.299f, 76)]
    [InlineData((GrayscaleMode)9, 0.33333334f, 85)]
    public void Red_becomes_the_grey_of_each_mode(GrayscaleMode mode, float grey, int byteGrey)
    {
        Assert.Equal(new(grey, grey, grey, 0.5f), new Color(1, 0, 0, 0.5f).Grayscale(mode));
        Assert.Equal(new((byte)byteGrey, (byte)byteGrey, (byte)byteGrey, 77), new Color32(255, 0, 0, 77).Grayscale(mode));
    }

    [Fact]
    public void Several_colours_become_one()
    {
        Color32[] bytes = [new(200, 10, 0), new(100, 21, 0)];
        Assert.Equal(new(44, 31, 0, 254), ColorHelper.Sum(bytes));
        Assert.Equal(new(150, 15, 0), ColorHelper.Average(bytes));
        Assert.Equal(new(100, 10, 0), ColorHelper.Min(bytes));
        Assert.Equal(new(200, 21, 0), ColorHelper.Max(bytes));
        Assert.Equal(new(0.5f, 0.25f, 0), ColorHelper.Average([new Color(1, 0, 0), new Color(0, 0.5f, 0)]));
        Assert.Throws<IndexOutOfRangeException>(() => ColorHelper.Min(Array.Empty<Color>()));

        Assert.Equal(new(16, 32, 64, 128), ColorHelper.FromRgba(0x80402010));
        Assert.Equal(0x80402010, ColorHelper.ToRgba(new(16, 32, 64, 128)));
        Assert.False(new Color(float.NaN, 0, 0).SameAs(new Color(float.NaN, 0, 0)));
    }

    [Fact]
    public void Hue_goes_round()
    {
        ColorHsv violet = new Color(1, 0, 1), blue = new Color32(0, 0, 255), grey = new Color(0.5f, 0.5f, 0.5f);
        Assert.Equal(new ColorHsv(0.8333333f, 1, 1), violet);
        Assert.Equal(2 / 3f, blue.Hue, 1e-6f);
        Assert.Equal(new ColorHsv(0, 0, 0.5f), grey);
        Assert.Equal(new(0.5f, 1, 0), (Color)new ColorHsv(1.25f, 1, 1));
        Assert.Equal((Color)new ColorHsv(0.75f, 0.4f, 0.8f), (Color)new ColorHsv(-0.25f, 0.4f, 0.8f));
        for (var i = 0; i < 12; i++)
        {
            var c = new Color32((byte)(i * 20), (byte)(255 - i * 7), (byte)(i * i), 99);
            Assert.Equal(c, (Color32)(ColorHsv)c);
        }

        ColorHsv wild = new(-0.25f, 2, -1, 9);
        wild.Sanitize();
        Assert.Equal(new(0.75f, 1, 0, 1), wild);
    }

    [Fact]
    public void A_palette_gives_its_nearest_colour()
    {
        var palette = new Color32Palette([new(0, 0, 3), new(4, 0, 0), new(4, 0, 0, 9)]);
        Assert.Equal(new(0, 0, 3), palette.FindRgb(new(0, 0, 0)));
        Assert.Equal(new(4, 0, 0), palette.FindRgba(new(0, 0, 0)));
        Assert.Equal(new(1, 2, 3, 4), new Color32Palette([]).FindRgb(new(1, 2, 3, 4)));
        Assert.Equal(new(3, 3, 3), new ColorPalette([Color.White]).FindRgb(new(3, 3, 3)));
    }

    [Fact]
    public void A_colour_becomes_the_nearest_one_of_a_16_bit_texture()
    {
        Assert.Equal(new(132, 130, 132), Color32Palette.Rgb565(new(128, 128, 128, 7)));
        Assert.Equal(new(0, 17, 119, 136), Color32Palette.Rgba4444(new(8, 9, 127, 128)));
        Assert.Equal(new(16 / 31f, 32 / 63f, 16 / 31f), ColorPalette.Rgb565(new(0.5f, 0.5f, 0.5f, 0.3f)));
        for (var i = 0; i < 256; i++)
        {
            var c = Color32Palette.Rgb565(new((byte)i, (byte)i, 0));
            Assert.Equal((Nearest(i, 31), Nearest(i, 63), Nearest(i, 15)), (c.R, c.G, Color32Palette.Rgba4444(new((byte)i, 0, 0)).R));
        }

        static byte Nearest(int channel, int levels) => (byte)Math.Round(Math.Round(channel * levels / 255.0) * 255 / levels);
    }
}
