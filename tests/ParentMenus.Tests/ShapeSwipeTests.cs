namespace Pexil.ParentMenus.Tests;

public class ShapeSwipeTests : GameTest
{
    private readonly ParentalGateShapeSwipe way;
    private readonly List<float> ends = [];

    public ShapeSwipeTests()
    {
        AddCamera(z: -1000);
        TrackTouches();
        var o = new SceneObject("way") { IsOn = false };
        var knob = new SceneObject("knob", o.Transform);
        knob.Add<BoxCollider2D>().Size = new(100, 100);
        way = o.Add<ParentalGateShapeSwipe>();
        (way.Shape, way.Knob) = (o.Add<LineRenderer>(), knob.Add<ButtonWidget>());
        way.Shape.Width = 40;
        way.SwipeFinished += w => ends.Add(w.Progress);
        // A square with a corner at the top.
        (way.OverwriteShape, way.GenerateVertexCount, way.GenerateRadius) = (true, 4, 300);
        o.IsOn = true;
        Frames();
    }

    private void Move(float x, float y, int frames = 40)
    {
        Touches.Move(1, Pixel(new(x, y, 0)));
        Frames(frames);
    }

    private void Press()
    {
        Touches.Press(1, Pixel(way.Knob.Transform.Position));
        Frames(2);
    }

    [Fact]
    public void A_closed_line_is_traced_once_around_and_then_stays()
    {
        Press();
        Move(300, 0);
        Assert.Equal(0.25f, way.Progress, 0.001f);
        Move(0, -300);
        Move(-300, 0);
        Move(0, 300);
        Move(50, 350);
        Touches.Release(1);
        Seconds(1);
        Assert.Equal([1], ends);
        Assert.Equal(new(0, 300, 0), way.Knob.Transform.Position);
    }

    [Fact]
    public void The_knob_follows_no_faster_than_it_may_and_stands_still_while_it_is_off()
    {
        Press();
        // A step is as long as half the line's width.
        Move(300, 0, frames: 5);
        var length = 4 * 300 * MathF.Sqrt(2);
        Assert.Equal(5 * 20 / length, way.Progress, 0.01f);
        way.UpdateIterations = 3;
        Frames(2);
        Assert.Equal(11 * 20 / length, way.Progress, 0.01f);
        way.Enable(false);
        var progress = way.Progress;
        Touches.Release(1);
        Seconds(0.5);
        Assert.Equal((progress, 1), (way.Progress, ends.Count));
        way.Enable(true);
        // A part of the way is lost in each second.
        Frames(3);
        Assert.Equal(progress - 3 / 60f, way.Progress, 0.001f);
    }

    [Fact]
    public void Switched_on_again_the_knob_begins_anew_on_the_line_as_it_is_then()
    {
        Press();
        Move(300, 0);
        way.Owner.IsOn = false;
        way.Shape.Points = Array.ConvertAll(way.Shape.Points, p => -p);
        way.Owner.IsOn = true;
        var start = new Vector3(0, -300, 0);
        Assert.Equal((0, start, start, 0), (way.Progress, way.Knob.Transform.Position, Line("Background").GetPoint(0), Line("Foreground").PointCount));

        LineRenderer Line(string name) => way.Owner.Find(name)!.Need<LineRenderer>();
    }
}
