namespace Pexil.CrossPromo.Tests;

public sealed class PromoBoundsTests : GameTest
{
    [Fact]
    public void A_box_moves_and_grows_with_its_object()
    {
        var thing = new SceneObject("Thing") { Transform = { LocalPosition = new(10, 20, 0) } };
        var box = new PromoObjectBounds(new Bounds(new(40, 20, 5), new(100, 50, 10)), thing);
        var still = new PromoObjectBounds(new Bounds(new(40, 20, 5), new(100, 50, 10)));
        Assert.Equal((new Rect(-10, -5, 100, 50), 0f, 10f), (box.rect, box.zMin, box.zMax));
        Assert.False(box.Refresh(false));

        thing.Transform.LocalScale = new(2, 1, 1);
        thing.Transform.LocalPosition = new(0, 0, 0);
        Assert.True(box.Refresh(false));
        Assert.Equal((new Rect(-40, -25, 200, 50), 0f, 10f), (box.rect, box.zMin, box.zMax));
        Assert.Equal((false, new Rect(-10, -5, 100, 50)), (still.Refresh(true), still.rect));

        var other = new PromoObjectBounds(box, new SceneObject("Copy") { Transform = { LocalPosition = new(100, 0, 0) } });
        Assert.True(other.Refresh(false));
        Assert.Equal(new Rect(80, -25, 100, 50), other.rect);
        thing.IsOn = false;
        thing.Transform.LocalPosition = new(1000);
        Assert.Equal((false, -40), (box.Refresh(true), box.rect.X));
    }

    [Theory]
    [InlineData(0, 0, 0, true)]
    [InlineData(150, 0, 0, false)] // It only touches the side.
    [InlineData(149, 0, 0, true)]
    [InlineData(0, 0, 988, false)] // Its back touches the end of the view.
    [InlineData(0, 0, -8, false)]
    public void An_icon_is_in_sight_when_all_its_depth_is(float x, float y, float z, bool isSeen)
    {
        var camera = new SceneObject("Camera") { Transform = { LocalPosition = new(0, 0, -10.5f) } }.Add<Camera>();
        (camera.HalfHeight, camera.Aspect, camera.Near, camera.Far) = (100, 2, 1, 1005.5f);
        var view = new PromoCameraBounds(camera);
        view.SetMargins(100, 50, 0, 0, 0, 2);
        Assert.Equal((new Rect(-100, -100, 250, 200), -8f, 993f), (view.rect, view.zMin, view.zMax));
        Assert.False(view.Refresh(false));

        var thing = new SceneObject("Icon") { Transform = { LocalPosition = new(x, y, z) } };
        var icon = new PromoIconBounds(new(new(x + 50, y, z + 2.5f), new(100, 100, 5)), thing, 0.5f, 0.5f);
        if (x == 150) Assert.Equal(view.rect.XMax, icon.rect.XMin);
        Assert.Equal((isSeen, isSeen ? Math.Min(100, 150 - x) * 100 : 0), (view.Contains(icon, out var area), area));
    }
}
