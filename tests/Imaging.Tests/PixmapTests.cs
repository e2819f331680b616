namespace Pexil.Imaging.Tests;

public class PixmapTests
{
    [Fact]
    public void The_array_is_shared_until_the_size_changes()
    {
        var first = Pictures.Numbered(4, 3);
        var second = new Pixmap<int>(first);
        second[1, 0] = 99;
        Assert.Equal(99, first.Get(1, 0, -1));
        Assert.Same(first.Pixels, second.Pixels);
        first.Resize(2, 3);
        first.Fill(0);
        Assert.Equal(99, second[1, 0]);

        Assert.Equal(4, second[4, 0]);
        Assert.Equal((-1, -1), (second.Get(-1, 0, -1), second.Get(4, 0, -1)));
        second.Set(4, 0, 77);
        Assert.Equal(4, second[0, 1]);
        Assert.Equal(new(3, 1), second.ToPoint(second.ToIndex(3, 1)));
    }

    [Fact]
    public void Errors_are_those_of_the_array()
    {
        Assert.Throws<IndexOutOfRangeException>(() => new Pixmap<int>(2, 2)[0, 2]);
        Assert.Throws<IndexOutOfRangeException>(() => new Pixmap<int>(new int[3], 2, 2).Copy());
        Assert.Throws<IndexOutOfRangeException>(() => new Pixmap<int>(0, 3).Resized(2, 2));
        Assert.Throws<IndexOutOfRangeException>(() => new Pixmap<int>(0, 3).Apply((_, _, _, p) => p));
        Assert.Throws<IndexOutOfRangeException>(() => Pictures.Numbered(4, 4).Convert((_, _, _, p) => p, default, 0));
        Assert.Throws<NullReferenceException>(() => new Pixmap<int>().Copy());
        Assert.Throws<OverflowException>(() => new Pixmap<int>(-1, 2));
        new Pixmap<int>().Fill(1);
        new Pixmap<int>(0, 3).Apply(p => p);

        var partly = new Pixmap<int>(new int[3], 2, 2);
        Assert.Throws<IndexOutOfRangeException>(() => partly.Fill(7));
        Assert.Equal([7, 7, 7], partly.Pixels);
    }

    [Theory]
    [InlineData(-5, 0, -2, 3, "0")]
    [InlineData(2, 0, 2, 3, "")]
    [InlineData(5, 0, 2, 3, "345")]
    [InlineData(8, 0, 11, 3, "5")]
    [InlineData(4, 0, 99, 3, "45")]
    public void A_region_is_pulled_into_the_image(int left, int top, int right, int bottom, string filled)
    {
        var image = new Pixmap<int>(6, 3);
        image.Fill(1, IntRect.Between(new(left, top), new(right, bottom)));
        for (var i = 0; i < image.Count; i++) Assert.Equal(filled.Contains((char)('0' + i % 6)) ? 1 : 0, image.Pixels[i]);
    }

    [Fact]
    public void The_nearest_pixels_make_another_size()
    {
        Assert.Equal([0, 2, 8, 10], Pictures.Numbered(4, 4).Resized(2, 2).Pixels);
        Assert.Equal([0, 0, 1, 1, 0, 0, 1, 1, 2, 2, 3, 3, 2, 2, 3, 3], Pictures.Numbered(2, 2).Resized(4, 4).Pixels);
        Assert.Equal(new(50, 50), new Pixmap<int>(200, 200).Resized(100, 50, true).Size);
        Assert.Equal(new(33, 999), new Pixmap<int>(1, 30).Resized(34, 1000, true).Size);
        var same = Pictures.Numbered(3, 3);
        Assert.NotSame(same.Pixels, same.Resized(3, 3).Pixels);
    }

    [Fact]
    public void Images_are_laid_over_each_other_and_cut()
    {
        var target = new Pixmap<int>(4, 4, -1);
        target.Blit(Pictures.Numbered(3, 3), -1, -1);
        target.Blit(Pictures.Numbered(3, 3), 10, 10);
        target.Blit(Pictures.Numbered(3, 3), new(4, 1));
        Assert.Equal([4, 5, -1, -1, 7, 8, -1, -1, -1, -1, -1, -1, -1, -1, -1, -1], target.Pixels);

        var flipped = IntRect.Between(new(1, 1), new(-1, -1));
        Assert.Equal([0, 0, 0, 5], Pictures.Numbered(4, 4).Convert(p => p + 5).Extract(flipped).Pixels);
        Assert.Equal([9, 9, 9, 0], Pictures.Numbered(4, 4).Extract(flipped, 9).Pixels);

        var dot = Pictures.Read("....", "....", "...#");
        Assert.Equal(new IntRect(3, 2, 1, 1), dot.CropRect(p => p));
        Assert.Equal(default, new Pixmap<bool>(4, 4).CropRect(p => p));
        Assert.Equal(["##.", "..#"], Pictures.Read(".....", ".##..", "...#.").Cropped(p => p).Rows());
        var pixels = dot.Pixels;
        dot.Crop(_ => true);
        Assert.Same(pixels, dot.Pixels);
        dot.Crop(p => p);
        Assert.Equal(["#"], dot.Rows());
        dot.Crop(_ => false);
        Assert.Equal(default, dot.Size);
    }

    [Fact]
    public void Textures_become_images_and_images_textures()
    {
        Color32[] colors = [new(1, 2, 3, 4), new(255, 0, 0), new(0, 9, 0, 0), new(7, 7, 7)];
        var texture = new Pixmap<Color32>(colors, 2, 2).ToTexture(false);
        Assert.Equal((TextureFilter.Point, TextureWrap.Clamp, TextureFormat.RGBA32), (texture.Filter, texture.Wrap, texture.Format));
        Assert.Equal(colors, ((Pixmap<Color32>)texture).Pixels);
        Assert.Equal((Color)colors[1], ((Pixmap<Color>)texture)[1, 0]);
        new Pixmap<Color>(2, 2, Color.White).ToTexture(texture);
        Assert.Equal(Color.White, ((Pixmap<Color>)texture)[0, 1]);

        Assert.Equal("Texture->Byte conversion was not defined", Assert.Throws<ArgumentException>(() => (Pixmap<byte>)texture).Message);
        Assert.Equal("Texture->Object conversion was not defined", Assert.Throws<ArgumentException>(() => (Pixmap<object>)texture).Message);
        Assert.Throws<InvalidCastException>(() => (Pixmap<Color>)new RenderTexture(2, 2));
        Assert.Throws<InvalidCastException>(() => new Pixmap<Color>(2, 2).ToTexture(new RenderTexture(2, 2)));
    }

    [Fact]
    public void Functions_are_called_in_order()
    {
        var image = Pictures.Numbered(4, 4);
        Assert.Equal("-1,-1=-1:9 0,-1=-1:9 -1,0=-1:9 0,0=0:0", Calls(call => image.Scan((i, x, y, p) => call(i, x, y, p), IntRect.Between(new(-1, -1), new(1, 1)), 9)));
        Assert.Equal("2,0=2:2 1,0=1:1", Calls(call => image.Scan((i, x, y, p) => call(i, x, y, p), IntRect.Between(new(2, 0), new(0, 1)), 9)));
        Assert.Equal("", Calls(call => image.Scan((i, x, y, p) => call(i, x, y, p), new(1, 1, 0, 2), 9)));

        Assert.Equal("0,0 1,0 2,0 3,0 0,1 1,1 2,1", Search((c, stop) => image.Scan(c, stop, out var at, out var value) && at == new Int2D(2, 1) && value == 6));
        Assert.Equal("0,0 0,1 0,2 0,3 1,0 1,1 1,2 1,3 2,0 2,1", Search((c, stop) => image.ScanYX(c, stop, out var at, out var value) && at == new Int2D(2, 1) && value == 6));
        Assert.False(image.Scan((_, _, _, _) => true, new(1, 1, 0, 3), 9, true, out var none, out var nothing));
        Assert.Equal((new Int2D(-1, -1), 0), (none, nothing));
        Assert.True(image.Scan((_, _, _, _) => true, false));

        Assert.Equal("0,0 1,0 2,0 0,2 1,2 2,2 0,1 2,1", Border(3, 3));
        Assert.Equal("0,0 0,1 0,2 0,3", Border(1, 4));
        Assert.Equal("", Border(0, 5));

        static string Calls(Action<Action<int, int, int, int>> scan)
        {
            var calls = new List<string>();
            scan((i, x, y, p) => calls.Add($"{x},{y}={i}:{p}"));
            return string.Join(' ', calls);
        }

        static string Search(Func<Func<int, int, int, int, bool>, bool, bool> scan)
        {
            var calls = new List<string>();
            Assert.True(scan((_, x, y, _) =>
            {
                calls.Add($"{x},{y}");
                return (x, y) == (2, 1);
            }, true));
            return string.Join(' ', calls);
        }

        static string Border(int width, int height)
        {
            var calls = new List<string>();
            Assert.False(new Pixmap<int>(width, height).ScanPerimeter((_, x, y, _) =>
            {
                calls.Add($"{x},{y}");
                return false;
            }, true));
            return string.Join(' ', calls);
        }
    }

    [Fact]
    public void One_image_is_made_from_another()
    {
        var image = Pictures.Numbered(4, 4);
        Assert.Equal([5, 6, 9, 10, 13, 14], image.Convert((_, _, _, p) => p, IntRect.Between(new(1, 1), new(3, 4)), -1).Pixels);
        Assert.Equal([15, -1, -1, -1], image.Convert((_, _, _, p) => p, IntRect.Between(new(3, 3), new(5, 5)), -1).Pixels);

        var target = new Pixmap<string>(3, 3);
        target.Apply((i, x, y, p) => $"{i}{x}{y}:{p}", -1, image, new(1, 2));
        Assert.Equal(["000:-1", "110:-1", "220:-1", "301:-1", "411:-1", "521:-1", "602:-1", "712:0", "822:1"], target.Pixels);
        image.Apply((i, x, y, p) => -p, new(1, 1, 2, 1));
        Assert.Equal([0, 1, 2, 3, 4, -5, -6, 7], image.Pixels[..8]);
    }
}
