namespace Pexil.Game.Tests;

public class ToolTests : GameTest
{
    [Theory]
    [InlineData(0, 100, 0)]
    [InlineData(-200, 50, 25)]
    [InlineData(200, 50, -25)]
    [InlineData(-260, 0, 0)]
    public void An_item_can_be_touched_where_it_shows_in_the_window(float x, float width, float offset)
    {
        var window = new SceneObject("window");
        var mask = window.Add<Collider2DMask>();
        mask.Collider = window.Add<BoxCollider2D>();
        ((BoxCollider2D)mask.Collider).Size = new(400, 400);
        var o = new SceneObject("item") { IsOn = false };
        var item = o.Add<Collider2DMaskedItem>();
        (item.Mask, item.Collider) = (mask, o.Add<BoxCollider2D>());
        item.Collider.Size = new(100, 100);
        o.IsOn = true;
        o.Transform.Position = new(x, 0, 0);
        Frames(2);
        Assert.Equal((width, offset), (item.Collider.Size.X, item.Collider.Offset.X));
    }

    [Fact]
    public void An_object_keeps_to_its_corner_whatever_the_shape()
    {
        AddCamera();
        var held = new SceneObject("held") { Transform = { Position = new(0, 0, 7) } }.Add<SetObjectPositionWithOffsetByCamera>();
        (held.Corner, held.Offset) = (Corner.UpRight, new(-100, -50, 0));
        foreach (var (width, height) in ((int, int)[])[(1024, 768), (1600, 900)])
        {
            Screen.Resize(width, height);
            Frames();
            Assert.Equal(new Vector3(768f * width / height - 100, 718, 7), held.Transform.Position);
        }
    }
}
