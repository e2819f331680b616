namespace Pexil.Core.Tests;

/// <summary>Thirty items with a first and a last one, as a row or as a column that grows downwards.</summary>
public class RowWithEndsTests : GameTest
{
    private const float Gap = 300, Slack = 50;

    private readonly SceneObject root;
    private ContentContainer content = null!;
    private double frame;

    public RowWithEndsTests()
    {
        root = new("scroller") { IsOn = false };
        AddCamera(z: -1000);
    }

    private T Module<T>() where T : ScrollerModule, new()
    {
        var module = root.Add<T>();
        root.GetOrAdd<Scroller>().ScrollModules.Add(module);
        return module;
    }

    private BoundedMover Build(bool isRow)
    {
        var parent = new SceneObject("items", root.Transform).Transform;
        content = Module<ContentContainer>();
        content.Settings = new()
        {
            Anchor = new SceneObject("anchor").Transform,
            ItemParent = parent,
            GapSize = isRow ? new(Gap, 0, 0) : new(0, Gap, 0),
            Items = [.. Enumerable.Range(0, 30).Select(i => new SceneObject($"{i}", parent).Transform)],
        };
        var input = Module<TouchInput>();
        input.SwipeZone = new SceneObject("zone").Add<BoxCollider>();
        input.SwipeZone.Size = new(10000, 10000, 10);
        ContentFitter fitter = isRow ? Module<HorizontalContentFitter>() : Module<VerticalContentFitter>();
        BoundedMover mover = isRow ? Module<HorizontalMover>() : Module<VerticalMover>();
        BoundedTweaker tweaker = isRow ? Module<HorizontalTweaker>() : Module<VerticalTweaker>();
        if (tweaker is HorizontalTweaker row) row.Mover = (HorizontalMover)mover;
        if (tweaker is VerticalTweaker column) column.Mover = (VerticalMover)mover;
        (fitter.Content, mover.Content, tweaker.Content, mover.Input, tweaker.Input) = (content, content, content, input, input);
        tweaker.Settings = new() { ScrollSpeed = 6 };
        mover.MoverSettings = new()
        {
            SwipeScrollSpeed = 60,
            ClickScrollSpeed = Gap / 3,
            MinFastScrollDistance = 100,
            LeftmostItemsAnchor = new SceneObject("first bound").Transform,
            RightmostItemsAnchor = new SceneObject("last bound").Transform,
        };
        mover.MoverSettings.LeftmostItemsAnchor.Position = isRow ? new(Slack, 0, 0) : new(0, -Slack, 0);
        mover.MoverSettings.RightmostItemsAnchor.Position = -mover.MoverSettings.LeftmostItemsAnchor.Position;
        mover.FastScrollSettings = new() { MaxTiming = 0.3f, ItemSkipDistance = 200, MinSkippedItemsCount = 1, MaxSkippedItemsCount = 5 };
        root.Need<Scroller>().AutoSetup = true;
        root.IsOn = true;
        TrackTouches();
        return mover;
    }

    private void Drag(Vector2 way, int frames)
    {
        for (var i = 0; i <= frames; i++)
        {
            var place = Pixel(new(way * ((float)i / frames - 0.5f), 0));
            if (i == 0) Touches.Press(1, place);
            else Touches.Move(1, place);
            Frames(1, frame);
        }
    }

    /// <summary>Which item lies on the anchor in the end.</summary>
    private int Rest(BoundedMover mover)
    {
        Frames((int)(8 / frame), frame);
        Assert.False(mover.IsScrolling);
        Assert.True(content.ClosestToAnchorItem!.Position.Length() < 1);
        return content.CurrentItemIndex;
    }

    [Theory]
    [InlineData(true, 60)]
    [InlineData(true, 15)]
    [InlineData(false, 60)]
    [InlineData(false, 15)]
    public void Arrows_code_and_fingers_leave_a_row_on_an_item(bool isRow, int framesASecond)
    {
        frame = 1.0 / framesASecond;
        var mover = Build(isRow);
        var (next, onward) = isRow ? (ScrollDirection.Right, new Vector2(-900, 0)) : (ScrollDirection.Up, new Vector2(0, 900));
        Assert.Equal(0, Rest(mover));

        mover.ScrollOneItem(next);
        Assert.Equal(1, Rest(mover));
        var arrivals = 0;
        mover.ScrollTo(29, next, callback: () => arrivals++);
        mover.ScrollTo(5, next, callback: () => arrivals += 100);
        Assert.Equal((29, 1), (Rest(mover), arrivals));

        // Behind the last item there is nothing: neither an arrow nor a finger gets far.
        mover.ScrollOneItem(next);
        Assert.Equal(29, Rest(mover));
        Drag(onward, 30);
        Assert.InRange(content.Settings.Items[29].Position.Length(), 0, Slack + 31);
        Touches.Release(1);
        Assert.Equal(29, Rest(mover));

        Drag(-onward, 3);
        Touches.Release(1);
        Assert.InRange(Rest(mover), 22, 27);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Steps_longer_than_a_gap_end_near_their_item_also_where_no_end_stops_them(bool isRow)
    {
        frame = 1 / 60.0;
        var mover = Build(isRow);
        mover.MoverSettings.ClickScrollSpeed = 2.2f * Gap;
        var arrivals = 0;
        mover.ScrollTo(5, isRow ? ScrollDirection.Right : ScrollDirection.Up, ignoreBounds: true, callback: () => arrivals++);
        Assert.InRange(Rest(mover), 4, 7);
        Assert.Equal(1, arrivals);
    }

    [Fact]
    public void Left_alone_a_row_goes_on_by_itself_if_it_may()
    {
        frame = 1 / 60.0;
        var auto = Module<AutoScroll>();
        var mover = Build(isRow: true);
        (auto.Mover, auto.Input, auto.Settings) = ((HorizontalMover)mover, mover.Input, new() { Enabled = true, Timeout = 2, Direction = ScrollDirection.Right });
        Seconds(1.9);
        Drag(new(0, 0), 1);
        Touches.Release(1);
        Seconds(1.9);
        Assert.Equal(0, content.CurrentItemIndex);
        Seconds(1);
        Assert.Equal(1, content.CurrentItemIndex);
    }

    [Fact]
    public void An_arrow_button_moves_a_row_by_one()
    {
        frame = 1 / 60.0;
        var mover = Build(isRow: true);
        var arrow = new SceneObject("arrow").Add<ScrollItemsButton>();
        (arrow.Mover, arrow.Direction, arrow.BounceTouch) = ((HorizontalMover)mover, ScrollDirection.Right, arrow.Owner.Add<BounceTouch>());
        arrow.OnMouseUpAsButtonMT().Forget();
        Assert.Equal(1, Rest(mover));
    }

    [Fact]
    public void A_row_at_rest_before_its_end_allocates_nothing()
    {
        Build(isRow: true);
        root.Need<HorizontalTweaker>().Settings.MaxItemsRightToAnchor = 30;
        Seconds(1);
        Assert.Equal(0, content.Settings.Items[0].Position.X, 0.1f);
        Assert.Equal(0, MemoryOfFrame());
    }
}
