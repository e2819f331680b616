namespace Pexil.Core.Tests;

public class ButtonTests : GameTest
{
    private readonly Press button;

    public sealed class Press : ScrollableButton
    {
        public int Runs;
        public bool Fails;

        protected override async Task ButtonAction()
        {
            Runs++;
            await Wait.Seconds(0.1);
            if (Fails) throw new InvalidOperationException("as the test asks");
        }
    }

    public ButtonTests()
    {
        AddCamera(z: -1000);
        var o = new SceneObject("button") { IsOn = false };
        button = o.Add<Press>();
        button.ValidSwipeDistance = 40;
        o.Add<BoxCollider2D>().Size = new(200, 200);
        var bounce = o.Add<BounceTouch>();
        bounce.InterractiveObject = new SceneObject("graphic", o.Transform).Transform;
        button.BounceTouch = bounce;
        o.IsOn = true;
        TrackTouches();
    }

    [Fact]
    public void Two_quick_taps_run_the_action_once_and_a_failure_leaves_the_button_alive()
    {
        var clicked = 0;
        button.OnClicked += (_, _) => clicked++;
        Tap();
        Tap();
        Seconds(1);
        Assert.Equal((1, 2), (button.Runs, clicked));
        Assert.Equal(1, button.BounceTouch.InterractiveObject!.LocalScale.X, 0.01f);
        button.Fails = true;
        Tap();
        Seconds(1);
        button.Fails = false;
        Tap();
        Seconds(1);
        Assert.Equal((3, 3), (button.Runs, clicked));
    }

    [Fact]
    public void A_drag_over_the_button_is_no_click()
    {
        Tap(slipsTo: new(60, 0, 0));
        Tap(slipsTo: new(500, 0, 0));
        Seconds(1);
        Assert.Equal(0, button.Runs);
        Tap(new(-30, 0, 0), slipsTo: new(5, 0, 0));
        Seconds(1);
        Assert.Equal(1, button.Runs);
    }

    [Fact]
    public void What_bounces_now_and_then_keeps_its_shape_also_if_it_is_hidden_meanwhile()
    {
        var o = new SceneObject("present") { Transform = { LocalScale = new(2) } };
        o.Add<PeriodicalBounce>().Period = 1;
        foreach (var isHidden in (bool[])[false, true, false])
        {
            StepUntil(() => o.Transform.LocalScale is { X: > 2.1f, Y: < 2 }, 1.5);
            o.IsOn = !isHidden;
            Seconds(0.3);
            o.IsOn = true;
            Assert.Equal(new(2), o.Transform.LocalScale);
        }
    }

    [Fact]
    public void While_the_view_fades_no_touch_gets_through()
    {
        Asset("scenes/Next.json", """[ { "name": "camera", "tag": "MainCamera", "Camera": {} } ]""");
        FadeService.FadeInAndLoadLevel(1, Color.White, "Next");
        Assert.NotNull(Search.Named("FadeObject"));
        Tap();
        Seconds(0.25);
        Assert.Equal(0, button.Runs);
        Assert.Equal(0.3f, Search.Named("FadeObject")!.Need<MeshRenderer>().SharedMaterial!.Color.A, 0.05f);
        Seconds(0.85);
        Assert.Equal("Next", Scenes.Active.Name);
        var done = false;
        FadeService.FadeOut(0.5f, Color.White, () => done = true);
        Seconds(0.7);
        Assert.True(done);
        Assert.Null(Search.Named("FadeObject"));
        // Nor does one that was never seen stay and swallow every touch.
        FadeService.FadeOut(0.1f, Color.Clear);
        Seconds(0.2);
        Assert.Null(Search.Named("FadeObject"));
    }

    [Fact]
    public void A_view_that_is_being_covered_does_not_show_again_when_another_fade_begins_and_comes_back_slowly()
    {
        FadeService.FadeIn(1, Color.White);
        Seconds(0.5);
        FadeService.FadeIn(1, Color.White);
        Assert.Equal(0.5f, Covered(), 0.05f);
        Seconds(0.5);
        Assert.Equal(0.75f, Covered(), 0.05f);
        Seconds(0.6);
        Assert.Equal(1, Covered());
        FadeService.FadeOut(1, Color.White);
        Seconds(0.5);
        Assert.Equal(0.5f, Covered(), 0.05f);

        static float Covered() => Search.Named("FadeObject")!.Need<MeshRenderer>().SharedMaterial!.Color.A;
    }
}
