using Pexil.Game;

namespace Pexil.CrossPromo.Tests;

public sealed class PromoOriginalTests : PromoTest
{
    private PromoBannerOriginal Banner(SceneObject template)
    {
        var holder = Child(Store, "farm-banner-en");
        template.Transform.SetParent(holder.Transform, keepWorld: false);
        var banner = holder.Add<PromoBannerOriginal>();
        banner.appTag = "farm";
        return banner;
    }

    [Theory]
    [InlineData(200, 400, 0, 2, 1)]
    [InlineData(1600, 100, 5, 0.5f, 1)]
    [InlineData(800, 800, 40, 1, 0.25f)]
    [InlineData(0, 800, 40, 0, 0)]
    public void An_icon_gets_the_standard_size_around_its_middle(float width, float height, float depth, float scale, float flatness)
    {
        Vector3 corner = new(30, 500, 0);
        var icon = Icon(Anchored(corner, corner + new Vector3(width, -height, 0), depth));
        StepUntil(() => icon.IsReady);
        var container = icon.TemplateRealRoot.Find("TOUCH_CTRL/CTRL")!;
        if (scale == 0)
        {
            Assert.Equal((Vector3.One, null), (container.Transform.LocalScale, icon.boundsForAnalytics));
            return;
        }

        Assert.Equal(new(scale, scale, flatness), container.Transform.LocalScale);
        Assert.Equal((new(0.5f), 0.2f), (icon.boundsForAnalytics!.GetAreaForNewState(true).Proportion * Vector3.One, icon.boundsForAnimation!.GetAreaForNewState(true).Proportion));
        Vector3 a = container.Find("Bounds/left_top")!.Transform.Position, b = container.Find("Bounds/right_bottom")!.Transform.Position;
        Assert.Equal(Store.Transform.Position, new((a.X + b.X) / 2, (a.Y + b.Y) / 2, Store.Transform.Position.Z));
        var visible = CrossUtils.GetBoundsOfFilteredObjectGroup(icon.TemplateRealRoot);
        Assert.Equal((Store.Transform.Position.Z, depth * flatness), (visible.Center.Z, visible.Size.Z));
        Assert.Equal(new(800, 800, 1), icon.TemplateRealRoot.Find("TOUCH_CTRL")!.Need<BoxCollider>().Size);
    }

    [Fact]
    public void Copies_wait_where_they_are_made_until_somebody_places_them()
    {
        Launcher.Prepare();
        var icon = Icon();
        StepUntil(() => icon.IsReady);
        Assert.False(icon.TemplateRealRoot.IsOn || icon.IsActive);
        var copy = icon.RequestCopy()!;
        Assert.Equal(("farm", null, Store.Transform.Position, true), (copy.appTag, copy.Transform.Parent, copy.Transform.Position, copy.Owner.IsActive));
        Assert.False(copy.Owner.Need<PromoIconCopy>().Owner.GetBelow<OpenUIViewPromo>()!.widgetSettings.parentalGate);
        copy.Owner.IsOn = false;
        Assert.Same(copy, icon.RequestCopy());
        Assert.False(copy.Owner.IsOn);

        copy.DestroyThisCopy();
        Assert.True(copy.IsDestroyed && !icon.IsActive);
        PromoIconOriginal.enableMultipleCopies = true;
        PromoIconCopy[] both = [icon.RequestCopy()!, icon.RequestCopy()!];
        Assert.NotSame(both[0], both[1]);
        icon.Unload();
        Assert.True(both.All(c => c.IsDestroyed) && icon.Owner.IsDestroyed);
        Assert.Null(icon.RequestCopy());
    }

    [Fact]
    public void A_banner_is_measured_down_to_its_button()
    {
        var tree = Tree(isIcon: false);
        var button = Square(tree.Find("CTRL")!, "button_open_app_link", new(200, -300, 0));
        Square(tree.Find("CTRL")!, "Below_excl", new(0, -900, 0));
        var (icon, banner) = (Icon(), Banner(tree));
        Assert.Null(icon.banner);
        StepUntil(() => icon.IsReady && banner.IsReady);
        Assert.Same(banner, icon.banner);

        // The picture stands 100 to the right after its intro, and the button is the rightmost.
        var side = button.Need<PictureRenderer>().Bounds.Size.X;
        Assert.Equal(new(100 + side, 300 + side, 3), banner.Size);
        Assert.Equal(new(150, -150, -1.5f), banner.CenterShift);
        Assert.Equal(new(50, 0, 0), banner.ExtraShift);
        Assert.Equal(("farm", OrunAppReferalsSource.Cross), (button.Need<OpenAppLinkButton>().appKey, button.Need<OpenAppLinkButton>().referalsSource));
        Assert.Equal(Vector3.Zero, banner.TemplateRealRoot.FindChild("BANNER_CTRL")!.Transform.LocalPosition);

        icon.Unload();
        Assert.True(banner.Owner.IsDestroyed);
    }

    [Fact]
    public void The_button_may_be_painted_into_the_picture()
    {
        var tree = Tree(isIcon: false);
        Child(tree.Find("CTRL")!, "button_open_app_link", new(200, -300, 0));
        var banner = Banner(tree);
        StepUntil(() => banner.IsReady);
        Assert.Equal((new(100, 100, 3), new(100, 0, -1.5f), Vector3.Zero), (banner.Size, banner.CenterShift, banner.ExtraShift));
    }

    [Fact]
    public void An_icon_that_nobody_uses_goes_after_a_while()
    {
        Launcher.Prepare();
        var icon = Icon();
        StepUntil(() => icon.IsReady);
        icon.MarkAsUnused();
        Seconds(119);
        var copy = icon.RequestCopy()!;
        icon.MarkAsUnused();
        Seconds(5);
        Assert.False(icon.IsDestroyed);
        copy.DestroyThisCopy();
        icon.MarkAsUnused();
        Seconds(119);
        Assert.False(icon.IsDestroyed);
        Seconds(2);
        Assert.True(icon.Owner.IsDestroyed);
    }
}
