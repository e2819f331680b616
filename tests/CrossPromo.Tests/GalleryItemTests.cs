using Pexil.Game;

namespace Pexil.CrossPromo.Tests;

public class GalleryItemTests : GamePlay
{
    private static readonly Rect Whole = new(0, 0, 1000, 500);

    private readonly Transform gallery;

    public GalleryItemTests()
    {
        Launcher.Prepare();
        gallery = new SceneObject("gallery").Transform;
    }

    /// <summary>Points at places "x,y", the last one with a picture of a size and a collider; below them what an original should have.</summary>
    private static T Original<T>(string points, Vector2 picture, string button = "button_open_app_link") where T : PromoTemplateOriginal, new()
    {
        var holder = new SceneObject("original") { Transform = { Position = new(-10000, -10000, 10000) } };
        var root = new SceneObject("root", holder.Transform);
        foreach (var point in points.Split(' ', StringSplitOptions.RemoveEmptyEntries))
        {
            var at = Array.ConvertAll(point.Split(','), float.Parse);
            var thing = new SceneObject(button, root.Transform) { Transform = { LocalPosition = new(at[0], at[1], 40) } };
            if (picture == default) continue;
            thing.Add<PictureRenderer>().Size = picture;
            thing.Add<BoxCollider2D>();
        }

        return holder.Add<T>();
    }

    private BannerGalleryItem Item(PromoIconOriginal icon, PromoBannerOriginal banner, BannerGalleryElement? backdrop = null)
    {
        var item = new BannerGalleryItem(new(), "bannerScroll", backdrop, gallery) { LoadedIcon = icon };
        Assert.False(item.Initialize() || item.IsLoaded);
        item.LoadedBanner = banner;
        Assert.False(item.Initialize());
        Assert.True(item.IsLoaded);
        Seconds(0.2);
        return item;
    }

    [Fact]
    public void An_icon_gets_a_square_and_a_banner_its_button_in_the_middle()
    {
        var icon = Original<PromoIconOriginal>("-100,0 100,100", new(50, 50));
        var banner = Original<PromoBannerOriginal>("0,0", new(400, 200), "picture");
        var link = new SceneObject("button_open_app_link", banner.Transform.Children[0].Transform) { Transform = { LocalPosition = new(100, -75, 0) } };
        link.Add<PictureRenderer>().Size = new(100, 50);
        var item = Item(icon, banner);
        Assert.True(item.Initialize());
        Assert.Equal((new Vector2(200, 200), new Vector2(0, 50)), (item.Icon.Bounds.Size.To2D(), item.Icon.Bounds.Center.To2D()));
        Assert.Equal((new Vector2(600, 200), new Vector2(100, 0)), (item.Banner.Bounds.Size.To2D(), item.Banner.Bounds.Center.To2D()));

        // What was loaded is as it was; the copy has its own button, and lies flat.
        Assert.True(icon.IsLive() && banner.IsLive() && !banner.TemplateRealRoot.IsOn);
        Assert.Null(item.Banner.Transform.Owner.GetBelow<PromoBannerOriginal>());
        var open = item.Banner.Transform.Owner.GetBelow<OpenAppLinkButton>()!;
        Assert.Equal(("bannerScroll", OrunAppReferalsSource.Cross, true), (open.uaEvent, open.referalsSource, open.IsRunning));
        item.Icon.Display(Whole, Whole);
        foreach (var renderer in item.Icon.Transform.Owner.GetAllBelow<Renderer>()) Assert.InRange(renderer.Transform.Position.Z, -1, 0);
    }

    [Theory]
    [InlineData("", "0,0")]
    [InlineData("-100,0 100,100", "")]
    public void Without_a_size_an_app_is_never_shown(string icon, string banner)
    {
        var item = Item(Original<PromoIconOriginal>(icon, default), Original<PromoBannerOriginal>(banner, banner == "" ? default : new(100, 100)));
        Assert.False(item.Initialize());
        Assert.False(item.Initialize());
    }

    [Fact]
    public void A_picture_is_as_large_as_fits_and_tells_when_it_comes_and_goes()
    {
        var item = Item(Original<PromoIconOriginal>("-100,0 100,100", new(50, 50)), Original<PromoBannerOriginal>("0,0", new(400, 200)));
        Assert.True(item.Initialize());
        var told = "";
        item.Banner.VisibilityChanged += visible => told += visible ? "+" : "-";
        var picture = item.Banner.Transform.Owner.GetBelow<Renderer>()!;
        item.Banner.Display(Whole, new(0, 0, 100, 100), rise: 80);
        Assert.Equal((new Vector2(100, 50), new Vector2(50, 75)), (picture.Bounds.Size.To2D(), picture.Bounds.Center.To2D()));
        item.Banner.Display(Whole, new(-100, 0, 100, 100));
        item.Banner.Display(Whole, new(-99, 0, 100, 100));
        Assert.Equal("+-+", told);
        item.Banner.Display(Whole, new(float.NaN, 0, 100, 100));
        Assert.Equal(("+-+-", default), (told, item.Banner.Transform.LocalScale.To2D()));
        item.Dispose();
        item.Banner.Display(Whole, Whole);
        Frames();
        Assert.Equal(0, gallery.ChildCount);
    }

    [Fact]
    public void Before_a_backdrop_the_icon_leaves_the_touches_to_it()
    {
        var template = new SceneObject("backdrop");
        template.Add<PictureRenderer>().Size = new(10, 10);
        template.Add<BoxCollider2D>();
        template.Add<ButtonWidget>().widgetSettings.isTouchEffect = false;
        var item = Item(Original<PromoIconOriginal>("-100,0 100,100", new(50, 50)), Original<PromoBannerOriginal>("0,0", new(400, 200)), new(template.Transform, gallery));
        Assert.True(item.Initialize());
        item.Icon.Display(Whole, new(0, 0, 100, 100));
        Frames();
        var collider = item.Icon.Transform.Owner.GetAllBelow<Collider>().Single();
        Assert.Equal(new Vector2(100, 100), collider.Bounds.Size.To2D());
        Assert.All(item.Icon.Transform.Owner.GetAllBelow<Renderer>().Where(r => r.Owner != collider.Owner), r => Assert.True(r.Transform.Position.Z < collider.Transform.Position.Z));
        var touched = 0;
        item.OnTouchIcon += () => touched++;
        item.Icon.Trigger(touch: true);
        Assert.Equal(1, touched);
    }

    [Theory]
    [InlineData(OrunAppUILang.zh, false, 669)]
    [InlineData(OrunAppUILang.de, true, 300)]
    public void Where_signs_are_drawn_larger_a_text_has_a_size_of_its_own(OrunAppUILang language, bool fits, float size)
    {
        Config.AppState.instance!.CurrentLang = language;
        var text = new SceneObject("title").Add<TextRenderer>();
        (text.Fits, text.FontSize) = (true, 300);
        text.Owner.Add<BannerTextLangAdaptator>();
        Frames(2);
        Assert.Equal((fits, size), (text.Fits, text.FontSize));
    }
}
