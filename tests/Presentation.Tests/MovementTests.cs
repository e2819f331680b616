namespace Pexil.Presentation.Tests;

public sealed class MovementTests : GameTest
{
    private readonly SceneObject pupil = new("PUPIL") { Transform = { LocalPosition = new(10, 20, 5) } };

    private Looker Eye(float lag = 5)
    {
        AddCamera().HalfHeight = 360;
        var looker = pupil.Add<Looker>();
        (looker.axisX, looker.axisY, looker.lookLag) = (new(20, 0), new(0, 10), lag);
        return looker;
    }

    private Vector3 Place => pupil.Transform.LocalPosition;

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void A_pupil_reaches_the_edge_of_its_ellipse_towards_a_finger_and_returns_later(bool useMouseEmulator)
    {
        Eye().UseMouseEmulator = useMouseEmulator;
        Frames(2);
        Touches.Press(1, new(1270, 380));
        Frames();
        Assert.Equal(10 + 20 / 6f, Place.X, 0.01f);
        Seconds(1);
        Assert.Equal((30, 20, 5), (MathF.Round(Place.X, 2), MathF.Round(Place.Y, 2), Place.Z));
        Touches.Move(1, new(650, 719));
        Seconds(1);
        Assert.Equal((10, 30), (MathF.Round(Place.X, 2), MathF.Round(Place.Y, 2)));
        Touches.Release(1);
        Seconds(1.9);
        Assert.Equal(30, Place.Y, 0.1f);
        Seconds(1.5);
        Assert.Equal(20, Place.Y, 0.1f);
    }

    [Fact]
    public void A_pupil_looks_at_an_object_at_once_without_a_lag_and_never_gets_lost()
    {
        var looker = Eye(0);
        var fly = new SceneObject("Fly") { Transform = { LocalPosition = new(60, 20, 0) } };
        (looker.lookMode, looker.lookObject) = (Looker.LookModes.MouseAndObject, fly.Transform);
        Frames();
        // Half the distance is half the way on the smooth curve.
        Assert.Equal(new(20, 20, 5), Place);
        fly.Transform.LocalPosition = new(10, 20, 0);
        Frames();
        Assert.Equal(new(10, 20, 5), Place);
        fly.Destroy();
        Seconds(3);
        Assert.Equal(new(10, 20, 5), Place);
    }

    [Theory]
    [InlineData(EaseType.linear, 0.5f, 0.5f)]
    [InlineData(EaseType.punch, 0.25f, 0.25f)]
    [InlineData(EaseType.easeInQuart, 0.5f, 0.0625f)]
    [InlineData(EaseType.easeOutQuint, 0.5f, 0.96875f)]
    [InlineData(EaseType.easeInOutCubic, 0.25f, 0.0625f)]
    [InlineData(EaseType.easeInExpo, 0, 0.000977f)]
    [InlineData(EaseType.easeInOutExpo, 0.75f, 0.984375f)]
    [InlineData(EaseType.easeOutCirc, 0.5f, 0.866025f)]
    [InlineData(EaseType.easeOutBounce, 1, 1)]
    [InlineData(EaseType.easeInBack, 0.5f, -0.0877f)]
    [InlineData(EaseType.easeInOutBack, 0.25f, -0.0996f)]
    [InlineData(EaseType.easeOutElastic, 0.1f, 1.25f)]
    [InlineData(EaseType.easeInOutElastic, 0.5f, 0.5f)]
    [InlineData(EaseType.spring, 1, 1)]
    public void Curves_have_their_known_values(EaseType type, float t, float value)
    {
        Assert.Equal(value, Easing.GetEasingFunction(type)(0, 1, t), 0.0002f);
        Assert.Equal(10 + 20 * value, Easing.GetEasingFunction(type)(10, 30, t), 0.004f);
    }

    [Fact]
    public void Angles_go_the_short_way()
    {
        Assert.Equal(360, Easing.clerp(350, 10, 0.5f));
        Assert.Equal(0, Easing.clerp(10, 350, 0.5f));
        Assert.Equal(0, Easing.punch(3, 1));
    }

    private sealed class Counter : EasingCalculator
    {
        public readonly List<float> Values = [];
        public int Completed;
        protected override void ApplyEase(float easingValue) => Values.Add(easingValue);
        protected override void CompleteEase() => Completed++;
    }

    [Theory]
    [InlineData(1, 61)]
    [InlineData(0, 1)]
    public void A_calculator_runs_its_curve_once(float time, int calls)
    {
        var counter = pupil.Add<Counter>();
        (counter.time, counter.endValue) = (time, 60);
        counter.RunEase();
        Seconds(2);
        Assert.Equal((calls, 1), (counter.Values.Count, counter.Completed), (a, b) => Math.Abs(a.Item1 - b.Item1) <= 1 && a.Item2 == b.Item2);
        Assert.True(counter.Values.SequenceEqual(counter.Values.Order()) && counter.Values[^1] < 60);
    }

    [Fact]
    public void An_object_follows_a_path_and_comes_back()
    {
        var path = new SceneObject("Path") { Transform = { LocalPosition = new(100, 0, 0) } }.Add<BezierPath>();
        path.Data = "M0 0 L0 100 L100 100";
        var follower = pupil.Add<AnimatePath>();
        (follower.pathComponents, follower.connectPosition, follower.connectRotation) = ([path], true, true);
        follower.targetDistance = 50;
        Frames();
        // Straight up is a quarter turn.
        Assert.Equal((new(100, 50, 5), 90), (Place, MathF.Round(pupil.Transform.Degrees.Z)));
        (follower.normalize, follower.targetDistance) = (true, 75);
        Frames();
        Assert.Equal((new(150, 100, 5), 0), (Place, MathF.Round(pupil.Transform.Degrees.Z)));
        follower.connectPosition = follower.connectRotation = false;
        Frames();
        Assert.Equal(new(10, 20, 5), Place);
        follower.connectPosition = true;
        Frames();
        Assert.Equal(new(10, 20, 5), Place);
        follower.targetDistance = 100;
        Frames();
        Assert.Equal(new(200, 100, 5), Place);
    }
}
