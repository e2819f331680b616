namespace Pexil.OlderScenes.Tests;

/// <summary>The older start screen's scroller: steps of 600 units, things to touch at −900, 0 and 900, and one that must not scroll at the top.</summary>
public class OldScrollerTests : GamePlay
{
    private const float Step = 600;

    private readonly List<string> told = [];
    private readonly HScrollProxyWidget row;

    public OldScrollerTests()
    {
        Launcher.Prepare();
        AddCamera(z: -1000);
        row = new SceneObject("row").Add<HScrollProxyWidget>();
        row.Transform.LocalPosition = new(50, 0, 0);
        Thing("knob", new(0, 700)).Tag = "GestureIgnoreBound";
        row.settings = new()
        {
            tapObjects = new() { tapLeft = [Thing("left", new(-900, 0))], tapCenter = [Thing("other", new(0, -500)), Thing("page", default)], tapRight = [Thing("right", new(900, 0))] },
        };
        foreach (var name in new[] { "ov_uiSPTapActiveItem", "ov_uiSPTapNavItem", "ov_uiSPLongTapNavItem" })
            Messages.Subscribe(name, (int item, int n) => told.Add($"{name[5..]} {item} {n}"));
        Asset("machines/listener.json", """
            { "variables": { "heard": "" }, "states": [
              { "name": "Listen", "on": { "UI_SP_MoveItems_3": "Three", "UI_SP_TAP_ACTIVE_OBJECT_1": "Page" } }, { "name": "Three" }, { "name": "Page" } ] }
            """);
        Frames(30);
    }

    private float Item => row.Transform.LocalPosition.X / Step;

    private static SceneObject Thing(string name, Vector2 place)
    {
        var thing = new SceneObject(name).Add<BoxCollider>();
        thing.Size = new(200, 200, 0);
        thing.Transform.LocalPosition = new(place, 0);
        return thing.Owner;
    }

    /// <summary>Drags by units of the world, so many in each frame.</summary>
    private void Drag(float y, params float[] ways) => Drag(new Vector2(0, y), ways);

    private void Drag(Vector2 from, params float[] ways)
    {
        var (x, y) = (from.X, from.Y);
        Touches.Press(1, Pixel(new(x, y, 0)));
        Frames();
        foreach (var way in ways)
        {
            Touches.Move(1, Pixel(new(x += way, y, 0)));
            Frames();
        }

        Touches.Release(1);
        Frames();
    }

    [Theory]
    // Slowly, a little further than half a page, or not: the nearer page.
    [InlineData(0, 1, 340f, 2f, 2f, 2f)]
    [InlineData(0, 0, 200f, 2f, 2f, 2f)]
    // The last movement was quick: one page on, or back.
    [InlineData(0, 1, 100f, 2f, 2f, 40f)]
    [InlineData(0, -1, -100f, -2f, -2f, -40f)]
    // From the thing that must not scroll nothing moves.
    [InlineData(700, 0, 32f, 32f, 32f)]
    public void A_drag_ends_on_a_page(float y, int page, params float[] ways)
    {
        // Long enough before the end that it is no swipe.
        Drag(y, [ways[0], .. new float[20], .. ways[1..]]);
        Seconds(1);
        Assert.Equal(page, Item);
    }

    [Fact]
    public void Only_where_a_drag_moves_the_row_counts()
    {
        // It ends on the thing that must not scroll.
        Drag(new Vector2(-264, 700), 66, 66, 66, 66);
        Seconds(1);
        Assert.Equal(3, Item);

        // The window has grown: its new part is touched.
        Screen.Resize(2 * Screen.Width, 2 * Screen.Height);
        Drag(new Vector2(600, 100), [100, .. new float[20], 2, 2, 40]);
        Seconds(1);
        Assert.Equal(4, Item);
    }

    [Fact]
    public void A_swipe_goes_further_the_quicker_it_is()
    {
        // 66 units a frame are 3960 a second: half of it are three pages, from a place nearer to the first than to the start.
        Drag(0, [.. Enumerable.Repeat(66f, 6)]);
        Seconds(1);
        Assert.Equal(4, Item);
    }

    [Theory]
    [InlineData(3, 0.7f)]
    [InlineData(5, 0.8f)]
    [InlineData(-3, 0.4f)]
    public void Swipes_take_their_time(int pages, float seconds)
    {
        var speed = pages * Step / 0.5f / 60;
        Drag(0, speed, speed, speed, speed);
        var from = (int)MathF.Round(4 * speed / Step);
        Seconds(seconds - 0.05);
        Assert.NotEqual(from + pages, Item);
        Seconds(0.15);
        Assert.Equal(from + pages, Item);
    }

    [Fact]
    public void A_tap_names_the_page_or_goes_to_the_next()
    {
        var machine = new SceneObject("listener").Add<StateMachine>();
        machine.Graph = Assets.Need<MachineGraph>("listener");
        Tap();
        Assert.Equal("Page", machine.State);
        Tap(new Vector3(900, 0, 0));
        Tap(new Vector3(900, 0, 0));
        Assert.True(row.lockScroll);
        Seconds(0.5);
        Assert.Equal((1, false), (Item, row.lockScroll));
        Tap(new Vector3(-900, 0, 0));
        Seconds(0.5);
        Assert.Equal(0, Item);
        Assert.Equal(["SPTapActiveItem 0 1", "SPTapNavItem 0 1", "SPTapNavItem 1 -1"], told);

        // While a view is open nothing scrolls, and a row that is switched off in its midst moves again later.
        Config.AppState.instance!.UIViewMode = Config.OrunAppUIViewMode.SettingsView;
        Tap(new Vector3(900, 0, 0));
        Seconds(0.5);
        Assert.Equal(0, Item);
        Config.AppState.instance.UIViewMode = 0;
        Tap(new Vector3(900, 0, 0));
        row.Owner.IsOn = false;
        Frames();
        row.Owner.IsOn = true;
        row.MoveItems(2, 0.2f);
        Seconds(0.3);
        Assert.Equal(2, Item);
    }

    [Fact]
    public void A_long_press_scrolls_on_and_ends_one_page_further()
    {
        Touches.Press(1, Pixel(new(900, 0, 0)));
        Seconds(0.5);
        Assert.Equal(0, Item);
        Seconds(0.9);
        // In each 0.4 s twice as many pixels as a page has units.
        Assert.Equal(2 * 0.9f / 0.4f / Camera.Main!.PixelsPerUnit, Item, 0.3f);
        Assert.Equal(["SPLongTapNavItem 0 1", "SPLongTapNavItem 4 1", "SPLongTapNavItem 9 1"], told);
        var next = (int)MathF.Round(Item) + 1;
        Touches.Release(1);
        Seconds(0.6);
        Assert.Equal(next, Item);
    }

    [Theory]
    [InlineData(TypeMoving.Power, 0.5f, 0.866f)]
    [InlineData(TypeMoving.PowerInOut, 0.3535f, 0.6464f)]
    [InlineData(TypeMoving.Sin, 0.7071f, 0.7071f)]
    [InlineData(TypeMoving.CircIn, 0.0318f, 0.3386f)]
    [InlineData(TypeMoving.CircOut, 0.6614f, 0.9682f)]
    [InlineData(TypeMoving.CircInOut, 0.0670f, 0.9330f)]
    [InlineData(TypeMoving.SineIn, 0.0761f, 0.6173f)]
    [InlineData(TypeMoving.SineOut, 0.3827f, 0.9239f)]
    [InlineData(TypeMoving.SineInOut, 0.1464f, 0.8536f)]
    [InlineData(TypeMoving.BackIn, -0.0547f, 0.2109f)]
    [InlineData(TypeMoving.BackOut, 0.7891f, 1.0547f)]
    [InlineData(TypeMoving.BackInOut, -0.0313f, 1.0313f)]
    public void Movements_have_a_shape_and_reach_their_end(TypeMoving type, float early, float late)
    {
        var moving = new MovingData { type = type };
        Assert.Equal(early, moving.Function(0, 1, 0.25f), 1e-3f);
        Assert.Equal(late, moving.Function(0, 1, 0.75f), 1e-3f);
        row.Destroy();
        var other = row.Owner.Add<HScrollProxyWidget>();
        other.settings.moving = moving;
        Frames();
        other.MoveItems(-2, 0.33f);
        for (var i = 0; i < 30; i++)
        {
            Frames();
            Assert.True(float.IsFinite(Item));
        }

        Assert.Equal(-2, Item);
    }
}
