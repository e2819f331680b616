namespace Pexil.Imaging.Tests;

public class TextureBytesTests
{
    [Theory]
    [InlineData(TextureFormat.Alpha8, "22", 0, 0, 0, 34)]
    [InlineData(TextureFormat.RGB24, "FF1011", 255, 16, 17, 255)]
    [InlineData(TextureFormat.RGBA32, "FF101122", 255, 16, 17, 34)]
    [InlineData(TextureFormat.ARGB32, "22FF1011", 255, 16, 17, 34)]
    [InlineData(TextureFormat.BGRA32, "1110FF22", 255, 16, 17, 34)]
    [InlineData(TextureFormat.RGBA4444, "12F0", 255, 0, 17, 34)]
    [InlineData(TextureFormat.ARGB4444, "012F", 255, 0, 17, 34)]
    [InlineData(TextureFormat.RGB565, "62F8", 255, 12, 16, 255)]
    public void Pixels_have_their_bytes_in_each_format_and_come_back_from_them(TextureFormat format, string bytes, int r, int g, int b, int a)
    {
        // As many as are packed together, and some that are left over.
        var image = new Pixmap<Color32>(7, 5, new(255, 16, 17, 34));
        var data = image.ToBytes(format);
        Assert.Equal(string.Concat(Enumerable.Repeat(bytes, 35)), System.Convert.ToHexString(data));
        image.Fill(new(9, 9, 9, 9));
        image.FromBytes(data, format);
        Assert.All(image.Pixels, c => Assert.Equal(new((byte)r, (byte)g, (byte)b, (byte)a), c));

        var size = data.Length / 35;
        var larger = new byte[data.Length + 40];
        Array.Fill<byte>(larger, 0xEE);
        Assert.Same(larger, image.ToBytes(larger, 3, format));
        Assert.All(larger[..3].Concat(larger[(3 + data.Length)..]), b => Assert.Equal(0xEE, b));
        Assert.Throws<IndexOutOfRangeException>(() => image.ToBytes(new byte[data.Length - 1], format));
        Assert.Throws<IndexOutOfRangeException>(() => image.ToBytes(null, 1, format));
        Assert.Throws<IndexOutOfRangeException>(() => image.FromBytes(data, -1, format));
        Assert.Throws<IndexOutOfRangeException>(() => image.FromBytes(data, 1, format));
        Assert.Throws<IndexOutOfRangeException>(() => new Pixmap<Color32>(new Color32[34], 7, 5).FromBytes(data, format));
        Assert.Empty(new Pixmap<Color32>(0, 3).ToBytes(format));
    }

    [Fact]
    public void Levels_come_back_as_they_were()
    {
        var greys = new Pixmap<Color32>([.. Enumerable.Range(0, 256).Select(i => new Color32((byte)i, (byte)i, (byte)i, (byte)i))], 16, 16);
        var back = greys.Copy();
        back.FromBytes(greys.ToBytes(TextureFormat.RGBA4444), TextureFormat.RGBA4444);
        Assert.Equal(greys.Pixels.Select(c => (byte)(c.G / 17 * 17)), back.Pixels.Select(c => c.G));
        Assert.Equal(greys.Pixels.Select(c => (byte)(c.G / 17 * 17)), back.Pixels.Select(c => c.A));
        back.FromBytes(greys.ToBytes(TextureFormat.RGB565), TextureFormat.RGB565);
        Assert.Equal(greys.Pixels.Select(c => (byte)(c.R * 31 / 255 * 255 / 31)), back.Pixels.Select(c => c.B));
        Assert.Equal(greys.Pixels.Select(c => (byte)(c.R * 63 / 255 * 255 / 63)), back.Pixels.Select(c => c.G));
    }

    [Fact]
    public void Other_formats_are_named()
    {
        var image = new Pixmap<Color32>(1, 1);
        Assert.Equal("Pixmap<Color32>.ToBytes(): 10 not supported", Assert.Throws<ArgumentException>(() => image.ToBytes((TextureFormat)10)).Message);
        Assert.Equal("Pixmap<Color32>.FromBytes(): 0 not supported", Assert.Throws<ArgumentException>(() => image.FromBytes([], 0, 0)).Message);
    }
}
