namespace Pexil.CrossPromo.Tests;

public class GalleryLayoutTests : GameTest
{
    private static readonly BannerGalleryOptions Options = new();

    [Theory]
    [InlineData("two apps", 1920, 1080, "0 950 130 130", "0 0 1920 240", "0 240 130 600", "1790 240 130 600", "130 240 1661 810")]
    [InlineData("one app", 1920, 1080, "0 950 130 130", "0 0 1920 0", "0 130 0 821", "1920 130 0 821", "0 135 1920 810")]
    [InlineData("two apps", 1080, 1920, "0 1434 130 130", "0 216 1080 270", "0 486 111 948", "969 486 111 948", "111 486 859 1434")]
    [InlineData("two apps", 1000, 1000, "0 880 120 120", "0 0 1000 250", "0 250 120 500", "880 250 120 500", "120 250 760 750")]
    public void Everything_has_its_place_in_every_shape_of_the_picture(string apps, int width, int height, string close, string icons, string left, string right, string banner)
    {
        var whole = new Rect(0, 0, width, height);
        var all = GalleryLayout.Of(Options, whole, whole, hasStrip: apps == "two apps", new(200, 100));
        Assert.Equal((close, icons, left, right, banner), (Text(all.CloseButton), Text(all.Icons), Text(all.LeftArrow), Text(all.RightArrow), Text(all.Banner)));
        Assert.Equal(all.AdAlert.Width / 2, all.AdAlert.Height);
    }

    [Fact]
    public void What_the_device_covers_stays_free_and_the_camera_may_stand_anywhere()
    {
        var all = GalleryLayout.Of(Options, new(100, 50, 1920, 1080), new(180, 80, 1900, 1000), hasStrip: true, default);
        Assert.Equal(("0 30 1920 240", "80 270 130 540", "1790 270 130 540"), (Text(all.Icons), Text(all.LeftArrow), Text(all.RightArrow)));
    }

    [Theory]
    [InlineData(150, 150)]
    [InlineData(100, 400)]
    [InlineData(-400, 200)]
    [InlineData(1400, 200)]
    public void An_endless_row_shows_each_thing_where_it_is_nearest_to_the_middle(float x, float shown) =>
        Assert.Equal(shown, GalleryLayout.PlaceClosestForInfiniteScroll(new(x - 10, 0, 20, 20), 300, 300).Center.X);

    private static string Text(Rect r) => FormattableString.Invariant($"{r.X:0} {r.Y:0} {r.Width:0} {r.Height:0}");
}
