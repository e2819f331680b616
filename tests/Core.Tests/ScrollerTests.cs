namespace Pexil.Core.Tests;

public class ScrollerTests : GameTest
{
    private const float Gap = 300;
    private readonly Scroller scroller;
    private readonly ContentContainer content;
    private readonly RepeatingHorizontalMover mover;

    /// <summary>An endless row of thirty items around the middle of the screen.</summary>
    public ScrollerTests()
    {
        AddCamera(z: -1000);
        var root = new SceneObject("scroller") { IsOn = false };
        scroller = root.Add<Scroller>();
        content = root.Add<ContentContainer>();
        var parent = new SceneObject("items", root.Transform).Transform;
        content.Settings = new()
        {
            Anchor = new SceneObject("anchor").Transform,
            ItemParent = parent,
            GapSize = new(Gap, 0, 0),
            Items = [.. Enumerable.Range(0, 30).Select(i => new SceneObject($"{i}", parent).Transform)],
        };
        var input = root.Add<TouchInput>();
        input.SwipeZone = new SceneObject("zone").Add<BoxCollider>();
        input.SwipeZone.Size = new(10000, 1000, 10);
        mover = root.Add<RepeatingHorizontalMover>();
        (mover.Content, mover.Input) = (content, input);
        mover.MoverSettings = new() { SwipeScrollSpeed = 60, ClickScrollSpeed = Gap / 14, MinFastScrollDistance = 100 };
        mover.FastScrollSettings = new() { MaxTiming = 0.3f, ItemSkipDistance = 200, MinSkippedItemsCount = 1, MaxSkippedItemsCount = 5 };
        var tweaker = root.Add<RepeatingItemsTweaker>();
        (tweaker.Content, tweaker.Input, tweaker.Mover, tweaker.Settings) = (content, input, mover, new() { ScrollSpeed = 6 });
        var fitter = root.Add<HorizontalContentFitter>();
        fitter.Content = content;
        var repeater = root.Add<HorizontalContentRepeater>();
        repeater.Content = content;
        scroller.ScrollModules = [content, input, fitter, mover, tweaker, repeater];
        scroller.AutoSetup = true;
        root.IsOn = true;
        TrackTouches();
    }

    [Fact]
    public void Modules_know_their_scroller_wherever_they_stand()
    {
        var row = new SceneObject("row") { IsOn = false };
        var inside = new SceneObject("inside", row.Transform);
        var own = row.Add<Scroller>();
        (own.ScrollModules, own.AutoSetup) = ([inside.Add<ContentContainer>(), inside.Add<AutoScroll>()], true);
        row.IsOn = true;
        Assert.All(own.Modules, m => Assert.Same(own, m.Scroller));
    }

    [Fact]
    public void The_row_follows_the_finger_and_settles_on_an_item()
    {
        var item = content.Settings.Items[0];
        Drag(0, -400, 30);
        Assert.Equal(-400, item.Position.X, 0f + 1);
        Seconds(0.5);
        Touches.Release(1);
        Seconds(2);
        Assert.False(mover.IsScrolling);
        Assert.Equal(1, content.CurrentItemIndex);
        Assert.True(MathF.Abs(content.Settings.Items[1].Position.X) < 1);
        Assert.Equal(0, item.Position.Y);
    }

    [Theory]
    [InlineData(60)]
    [InlineData(15)]
    public void A_fling_passes_the_end_and_stops_on_its_item(int framesASecond)
    {
        var frame = 1.0 / framesASecond;
        Drag(-450, 450, 3, frame);
        Touches.Release(1);
        Frames(2, frame);
        Assert.True(mover.IsScrolling);
        Frames(framesASecond * 10, frame);
        Assert.False(mover.IsScrolling);
        // Four items back from the first, once around; the drag itself passed one or two.
        Assert.InRange(content.CurrentItemIndex, 22, 27);
        var gaps = content.Settings.Items.Select(i => i.Position.X).Order().ToArray();
        Assert.All(gaps.Zip(gaps.Skip(1)), pair => Assert.Equal(Gap, pair.Second - pair.First, 0.5f));
    }

    [Theory]
    [InlineData("dialog", "dialog", true)]
    [InlineData("dialog", null, true)]
    [InlineData("dialog", "another", false)]
    [InlineData(null, null, false)]
    public void While_a_dialog_is_open_only_its_own_row_follows_the_finger(string? row, string? touched, bool moves)
    {
        var state = new SceneObject("state") { IsOn = false }.Add<AppState>();
        new Context(null, new Installer(bind => bind.Single(_ => state))).Fill(mover.Input);
        state.UIViewMode = OrunAppUIViewMode.HelpView;
        if (row is not null) scroller.Transform.SetParent(View(row));
        if (touched is not null) mover.Input.SwipeZone.Transform.SetParent(View(touched));
        Drag(0, -400, 30);
        Assert.Equal(moves ? -400 : 0, content.Settings.Items[0].Position.X, 1f);
    }

    [Fact]
    public void A_view_that_opens_under_the_finger_stops_the_row()
    {
        Drag(0, -100, 10);
        var view = new SceneObject("veil", View("menu")).Add<BoxCollider>();
        view.Size = new(10000, 1000, 10);
        view.Transform.Position = new(0, 0, -100);
        Frames(1);
        for (var x = -110; x > -500; x -= 10)
        {
            Touches.Move(1, Pixel(new(x, 0, 0)));
            Frames(1);
        }

        Touches.Release(1);
        Frames(1);
        Assert.False(mover.IsScrolling);
        Seconds(2);
        Assert.Equal(0, content.CurrentItemIndex);
    }

    private static Transform View(string name)
    {
        var views = Search.Named(AppConfig.UIContainerName) ?? new(AppConfig.UIContainerName);
        return (views.Find(name) ?? new(name, views.Transform)).Transform;
    }

    [Fact]
    public void Code_moves_the_row_to_an_item_and_a_second_wish_waits_for_nobody()
    {
        mover.ScrollTo(7, ScrollDirection.Right);
        mover.ScrollTo(20, ScrollDirection.Right);
        Seconds(8);
        Assert.Equal(7, content.CurrentItemIndex);
        mover.ScrollOneItem(ScrollDirection.Left);
        Seconds(3);
        Assert.Equal(6, content.CurrentItemIndex);
        Assert.Throws<ArgumentOutOfRangeException>(() => mover.ScrollTo(30, ScrollDirection.Left));
    }

    [Fact]
    public void A_row_tells_once_which_item_has_come_to_rest()
    {
        var callback = scroller.Owner.Add<TweakCallback>();
        (callback.ContentContainer, callback.TouchInput, callback.RepeatingHorizontalMover) = (content, mover.Input, mover);
        var (selected, frames) = ("", 0);
        callback.OnSelectCenterItem += (_, item) => selected += item.Owner.Name + " ";
        callback.OnEndedTweak += (_, _) => frames++;
        Watch(30);
        Assert.Equal(("0 ", 30), (selected, frames));
        mover.ScrollOneItem(ScrollDirection.Left);
        Watch(200);
        Assert.Equal("0 29 ", selected);

        void Watch(int count)
        {
            for (var i = 0; i < count; i++)
            {
                Frames();
                callback.Execute();
            }
        }
    }

    [Fact]
    public void Of_equals_the_nearest_is_the_first_and_the_edge_the_last()
    {
        var items = content.Settings.Items;
        foreach (var item in items) item.Position = new(items.IndexOf(item) < 2 ? 5 : 400, 0, 0);
        Assert.Same(items[0], content.ClosestToAnchorItem);
        Assert.Same(items[1], content.LeftmostItem);
        Assert.Same(items[29], content.RightmostItem);
        items.Clear();
        Assert.Equal(-1, content.CurrentItemIndex);
    }
}
