namespace Pexil.Desktop.Tests;

public class PictureFrameTests
{
    [Theory]
    [InlineData(1280, 720, 0, 0, 1280, 720)]
    [InlineData(1024, 768, 0, 0, 1024, 768)]
    [InlineData(1280, 800, 0, 0, 1280, 800)]
    [InlineData(600, 700, 0, 125, 600, 450)]
    [InlineData(2000, 900, 200, 0, 1600, 900)]
    public void The_picture_keeps_its_shape_between_bars(int width, int height, int x, int y, int w, int h)
    {
        var frame = Frame.Fit(width, height);
        Assert.Equal(new Frame(x, y, w, h), frame);
        Assert.Equal(new Vector2(0, 0), frame.ToPicture(x, y + h));
        Assert.Equal(new Vector2(w, h), frame.ToPicture(x + w, y));
    }
}
