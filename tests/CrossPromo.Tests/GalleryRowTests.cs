namespace Pexil.CrossPromo.Tests;

public class GalleryRowTests : GameTest
{
    // An item on the strip is 100 pixels wide, one on the banner as wide as the picture.
    private static readonly Rect Whole = new(0, 0, 1280, 720), Strip = new(0, 0, 1280, 100);

    private readonly BannerGalleryOptions options = new() { ArrowsTriggerPeriod = -1, AutoMovePeriod = -1 };
    private readonly List<App> apps = [];
    private readonly GalleryRow row;
    private Vector2 finger;

    public GalleryRowTests()
    {
        row = new(apps, options);
        TrackTouches();
    }

    private sealed class App(string tag, bool ready) : GalleryRowItem
    {
        public bool IsReady { get; set; } = ready;
        public override string Tag => tag;
        public override bool IsLoaded => IsReady;
        public override bool Initialize() => IsInitialized = IsReady;
    }

    /// <summary>An app for each letter; those in capitals are not there yet.</summary>
    private void Open(string tags, string start = "a")
    {
        apps.AddRange(tags.Select(t => new App(t.ToString(), char.IsLower(t))));
        row.Reset();
        this.start = start;
        Pass(1);
    }

    private string start = "";

    private void Pass(double seconds)
    {
        for (var left = Math.Round(seconds * 60); left > 0; left--)
        {
            Frames();
            row.Distribute();
            row.SetStartingItem(start);
            row.Step();
            if (InputMT.GetMouseButtonDown(0)) row.OnTouchScreen(InputMT.mousePosition.To2D(), Whole, Strip);
        }
    }

    private void Press(float x, float y)
    {
        Touches.Press(1, finger = new(x, y));
        Pass(2 / 60.0);
    }

    private void Drag(float pixels, double seconds)
    {
        var frames = Math.Round(seconds * 60);
        for (var i = 0; i < frames; i++)
        {
            Touches.Move(1, finger += new Vector2(pixels / (float)frames, 0));
            Pass(1 / 60.0);
        }
    }

    private void Release()
    {
        Touches.Release(1);
        Pass(1 / 60.0);
    }

    private string Current => $"{apps[row.Index].Tag}{(MathF.Abs(row.Offset) < 0.001f ? "" : row.Offset > 0 ? "+" : "-")}";

    [Fact]
    public void Apps_grow_into_the_row_where_they_belong_and_the_middle_one_stays()
    {
        Open("aBc", "c");
        Assert.Equal(("c", 2f, 1.5f), (Current, row.TotalSize, row.ViewCenter));
        apps[1].IsReady = true;
        Pass(0.25);
        Assert.InRange(apps[1].Scale, 0.3f, 0.7f);
        Assert.Equal(apps[2].Center, row.ViewCenter);
        Pass(0.5);
        Assert.Equal(("c", 3f, 2.5f), (Current, row.TotalSize, row.ViewCenter));
    }

    [Theory]
    [InlineData("abc", "b", true, "b")]
    [InlineData("aBc", "B", true, "a")]
    [InlineData("abcde", "nobody", true, "a")]
    [InlineData("Abcde", "nobody", false, "d")]
    public void Whoever_was_touched_stands_in_the_middle_if_it_is_there(string tags, string wanted, bool endless, string first)
    {
        options.UseInfiniteScroll = endless;
        Open(tags, wanted);
        Assert.Equal(first, Current);
    }

    /// <summary>Where the row rests in the end, after a finger dragged in the strip (y 50) or on the banner (y 400).</summary>
    [Theory]
    [InlineData(50, -4, 0.1, "a")]
    [InlineData(50, -45, 2, "a")]
    [InlineData(50, -70, 2, "b")]
    [InlineData(50, 170, 2, "d")]
    [InlineData(400, -130, 3, "a")]
    [InlineData(400, -250, 3, "b")]
    [InlineData(400, -100, 0.1, "b")]
    [InlineData(400, 100, 0.1, "e")]
    public void The_row_goes_with_the_finger_and_comes_to_rest_at_an_app(float y, float pixels, double seconds, string end)
    {
        Open("abcde");
        Press(640, y);
        Drag(pixels, seconds);
        // A finger that slows down has no speed left.
        if (seconds >= 2) Pass(0.5);
        Release();
        Pass(2);
        Assert.Equal((end, apps.FindIndex(a => a.Tag == end), 1f), (Current, row.BannerTarget, row.Glow));
    }

    [Fact]
    public void A_flick_against_the_drag_brings_the_banner_back()
    {
        Open("abc");
        Press(900, 400);
        Drag(-400, 1);
        Drag(100, 0.1);
        Release();
        Pass(1);
        Assert.Equal("a", Current);
    }

    [Fact]
    public void A_fling_has_a_limit_and_ends_at_the_end_of_a_row_that_has_one()
    {
        options.UseInfiniteScroll = false;
        Open("abcdef");
        Press(1000, 50);
        Drag(-900, 0.05);
        Release();
        Pass(2);
        Assert.Equal("f", Current);
        Press(100, 50);
        Drag(300, 2);
        Assert.Equal("f-", Current);
        Assert.InRange(row.ViewCenter, 2.5f, 2.7f);
        Drag(900, 1);
        Assert.Equal(0.5f, row.ViewCenter);
    }

    [Fact]
    public void A_tap_lets_a_scroll_go_on_but_stops_a_fling()
    {
        Open("abcdefgh");
        row.OnTouchArrow(1);
        Pass(0.2);
        Press(640, 50);
        var paused = row.Offset;
        Pass(0.5);
        Assert.Equal(("b-", paused), (Current, row.Offset));
        Release();
        Pass(0.5);
        Assert.Equal("b", Current);

        Press(1000, 50);
        Drag(-300, 0.1);
        Release();
        Pass(0.1);
        Press(640, 50);
        Release();
        var stopped = row.Index;
        Pass(2);
        Assert.Equal((apps[stopped].Tag, stopped), (Current, row.BannerTarget));
    }

    [Theory]
    [InlineData("abcde", 4, "e", -1)]
    [InlineData("abcd", 2, "c", 1)]
    [InlineData("abcde", 1, "b", 1)]
    public void A_touched_icon_comes_by_the_shorter_way(string tags, int touched, string end, int direction)
    {
        Open(tags);
        row.OnTouchIcon(touched);
        Pass(0.1);
        Assert.Equal(direction, -Math.Sign(row.Offset));
        Pass(1.5);
        Assert.Equal(end, Current);
    }

    [Fact]
    public void Arrows_pass_over_apps_that_are_not_there_and_are_deaf_while_the_row_moves()
    {
        Open("aBCd");
        for (var i = 0; i < 3; i++)
        {
            row.OnTouchArrow(1);
            Pass(0.1);
        }

        Pass(1);
        Assert.Equal("d", Current);
        row.OnTouchArrow(1);
        Pass(1);
        Assert.Equal("a", Current);
        // A swipe on the banner does the same.
        Press(900, 400);
        Drag(-100, 0.1);
        Release();
        Pass(1);
        Assert.Equal("d", Current);
    }

    [Fact]
    public void Banners_follow_one_at_a_time()
    {
        Open("abcdef");
        row.OnTouchIcon(2);
        Pass(0.1);
        Assert.Equal((0, 2), (row.BannerSource, row.BannerTarget));
        Pass(0.45);
        row.OnTouchArrow(1);
        Pass(0.3);
        Assert.Equal((2, 3), (row.BannerSource, row.BannerTarget));
        Pass(1);
        Assert.Equal((3, 3, 1f), (row.BannerSource, row.BannerTarget, row.BannerTime));
    }

    [Fact]
    public void Left_alone_the_gallery_nudges_its_arrows_and_moves_on()
    {
        (options.ArrowsTriggerPeriod, options.AutoMovePeriod) = (5, 7);
        var told = "";
        row.ArrowsTriggered += () => told += "!";
        row.AutoMoveTriggered += () =>
        {
            told += ">";
            row.OnTouchArrow(1);
        };
        Open("abc");
        Pass(7.2);
        Assert.Equal(("!>", 1), (told, row.Index));
        Pass(4);
        Press(640, 50);
        Release();
        Pass(4.8);
        Assert.Equal("!>", told);
        Pass(0.5);
        Assert.Equal("!>!", told);
    }

    [Fact]
    public void Nothing_moves_with_one_app_or_none()
    {
        Open("A");
        row.OnTouchArrow(1);
        row.OnTouchIcon(0);
        Press(640, 50);
        Drag(-300, 0.2);
        Release();
        Assert.Equal((-1, 0f), (row.Index, row.Glow));
        apps[0].IsReady = true;
        Pass(1);
        row.OnTouchArrow(1);
        Press(640, 400);
        Drag(-300, 0.2);
        Release();
        Assert.Equal("A", Current);
    }
}
