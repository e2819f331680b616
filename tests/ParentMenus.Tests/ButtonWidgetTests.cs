namespace Pexil.ParentMenus.Tests;

public class ButtonWidgetTests : GameTest
{
    private readonly List<string> told = [];

    public ButtonWidgetTests()
    {
        AddCamera(z: -1000);
        TrackTouches();
    }

    private T Button<T>(string name, float x, Action<ButtonWidgetSettings>? set = null) where T : TouchedWidget, new()
    {
        var o = new SceneObject(name) { IsOn = false, Transform = { Position = new(x, 0, 0) } };
        o.Add<BoxCollider2D>().Size = new(200, 200);
        var button = o.Add<T>();
        set?.Invoke(button.widgetSettings);
        if (button is ButtonWidget widget) widget.Touched += _ => told.Add(name);
        o.IsOn = true;
        Frames();
        return button;
    }

    private string Told() => told.TakeAll();

    [Fact]
    public void A_tap_swells_the_button_and_does_its_work_once_the_wobble_is_over()
    {
        var button = Button<ButtonWidget>("a", 0);
        button.GotFocus += _ => told.Add("+");
        button.LostFocus += _ => told.Add("-");
        Touches.Press(1, Pixel(default));
        Frames(2);
        Assert.Equal(1.01f, button.Transform.LocalScale.X);
        Touches.Release(1);
        Frames(6);
        Assert.NotEqual(1, button.Transform.LocalScale.X);
        Assert.Equal(("+", 1), (Told(), ButtonWidget.countTouchInProcess));
        Seconds(0.3);
        Assert.Equal(("a", 0, 1f), (Told(), ButtonWidget.countTouchInProcess, button.Transform.LocalScale.X));
        Tap(slipsTo: new(400, 0, 0));
        Seconds(0.5);
        Assert.Equal(("+ -", 1f), (Told(), button.Transform.LocalScale.X));
        // Another window takes the focus while the finger rests on the button.
        Touches.Press(1, Pixel(default));
        Frames(2);
        Touches.CancelAll();
        Seconds(0.5);
        Assert.Equal(("+ -", 1f), (Told(), button.Transform.LocalScale.X));
        button.TriggerReaction();
        Seconds(0.5);
        Assert.Equal("", Told());
        button.TriggerTouch();
        Seconds(0.5);
        Assert.Equal("a", Told());
    }

    /// <summary>The frames that pass from the press to the button's work.</summary>
    [Theory]
    [InlineData("useMouseDown without a wobble", 1)]
    [InlineData("without a wobble", 4)]
    [InlineData("asyncTouch", 6)]
    [InlineData("off", 0)]
    public void A_button_can_answer_sooner_or_not_at_all(string kind, int frames)
    {
        Button<ButtonWidget>("a", 0, s =>
        {
            s.useMouseDown = kind.Contains("useMouseDown");
            s.isTouchEffect = !kind.Contains("without");
            s.asyncTouch = kind == "asyncTouch";
            s.canExecute = kind != "off";
        });
        var passed = 0;
        Touches.Press(1, Pixel(default));
        for (var frame = 1; frame < 60; frame++)
        {
            if (frame == 4) Touches.Release(1);
            Frames();
            if (passed == 0 && told.Contains("a")) passed = frame;
        }

        Assert.Equal(frames, passed);
    }

    [Fact]
    public void One_button_at_a_time_unless_it_says_otherwise_and_none_stays_blocked()
    {
        ButtonWidget first = Button<ButtonWidget>("a", -400), second = Button<ButtonWidget>("b", 0, s => s.ignoreMultiTouch = false);
        Button<ButtonWidget>("c", 400);
        Tap(new(-400, 0, 0));
        Tap(new(400, 0, 0));
        Tap();
        Seconds(0.5);
        Assert.Equal("a b", Told());

        // Gone in the midst of a touch: switched off, and destroyed.
        Tap(new(-400, 0, 0));
        first.Owner.IsOn = false;
        Assert.Equal(0, ButtonWidget.countTouchInProcess);
        Tap();
        second.Owner.Destroy();
        Tap(new(400, 0, 0));
        Seconds(0.5);
        Assert.Equal("c", Told());
        first.Owner.IsOn = true;
        Seconds(0.5);
        Assert.Equal("", Told());

        first.Touched += _ => throw new InvalidOperationException("as the test asks");
        Tap(new(-400, 0, 0));
        Seconds(0.5);
        Tap(new(400, 0, 0));
        Seconds(0.5);
        Assert.Equal("a c", Told());
    }

    public sealed class Counter : ButtonWidgetStd
    {
        public int Count;

        protected override void DoTouch() => Count++;
    }

    public sealed class Answer : BaseSelectedButtonWidget
    {
        public int Count;

        protected override void DoAction() => Count++;
    }

    [Fact]
    public void The_standard_button_does_not_wait_for_others()
    {
        var std = Button<Counter>("std", 400);
        Button<ButtonWidget>("a", -400);
        Tap(new(-400, 0, 0));
        Tap(new(400, 0, 0));
        Assert.Equal((1, 1), (ButtonWidget.countTouchInProcess, ButtonWidgetStd.countTouchInProcess));
        Seconds(0.5);
        Assert.Equal((1, "a"), (std.Count, Told()));
    }

    [Fact]
    public void An_answer_in_a_list_is_coloured_while_the_finger_is_on_it()
    {
        var o = new SceneObject("answer");
        o.Add<PictureRenderer>();
        o.Add<BoxCollider2D>();
        var answer = o.Add<Answer>();
        Touches.Press(1, Pixel(default));
        Frames(2);
        Assert.Equal(0.5f, o.Need<Renderer>().Material.Color.R);
        Touches.Release(1);
        Frames(2);
        Tap(slipsTo: new(200, 0, 0));
        Assert.Equal((1, 1f), (answer.Count, o.Need<Renderer>().Material.Color.R));
    }
}
