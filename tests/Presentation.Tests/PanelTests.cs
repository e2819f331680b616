namespace Pexil.Presentation.Tests;

public sealed class PanelTests : GameTest
{
    private static readonly Rect Whole = new(0, 0, 100, 50);

    // So that a unit is a pixel.
    public PanelTests() => Device.Dpi = 101.6f;

    /// <summary>A finger at a place of the panels, and a frame.</summary>
    private static void At(Vector2 place, Action draw, bool ends = false)
    {
        var pixel = new Vector2(place.X * GuiWindow.GuiScaleFactor, Screen.Height - place.Y * GuiWindow.GuiScaleFactor);
        Touches.Press(1, pixel);
        Touches.Move(1, pixel);
        if (ends) Touches.Release(1, pixel);
        Frames();
        Gui.Run(draw);
    }

    private static void Click(Vector2 place, Action draw)
    {
        At(place, draw);
        At(place, draw, ends: true);
    }

    [Fact]
    public void Rectangles_are_cut_and_padded()
    {
        SplitRect.W(Whole, out var a, out var b, 30);
        Assert.Equal((new(0, 0, 30, 50), new(30, 0, 70, 50)), (a, b));
        SplitRect.W(Whole, out a, out b, 30, wEnd: true);
        Assert.Equal((new(0, 0, 70, 50), new(70, 0, 30, 50)), (a, b));
        SplitRect.WH(Whole, out a, out b, out var c, out var d, 30, 10, hEnd: true);
        Assert.Equal((new(0, 0, 30, 40), new(30, 0, 70, 40), new(0, 40, 30, 10), new(30, 40, 70, 10)), (a, b, c, d));
        var rest = new Rect(10, 10, 100, 20);
        Assert.Equal(new(10, 10, 25, 20), SplitRect.W0(ref rest, 25));
        Assert.Equal(new(35, 10, 75, 20), rest);
        Assert.Equal(new(100, 10, 10, 20), SplitRect.W1(ref rest, 10));
        Assert.Equal(new(35, 10, 65, 5), SplitRect.H0(ref rest, 5));
        Assert.Equal(new(35, 28, 65, 2), SplitRect.H1(ref rest, 2));
        Assert.Equal(new(35, 15, 65, 13), rest);
        Assert.Equal(new(-1, -2, 104, 56), SplitRect.Grow(Whole, 1, 2, 3, 4));
        Assert.Equal(Whole, SplitRect.Shrink(SplitRect.Grow(Whole, 5), 5));
    }

    [Fact]
    public void A_grid_draws_what_is_seen()
    {
        List<int> rows = [];
        var cell = new Rect(0, 2, 30, 20);
        Gui.Run(() => GuiHelper.GridView(Whole, new(0, 45), cell, 1, 100, false, false, (area, _, row) =>
        {
            Assert.Equal(new(0, row * 22, 30, 20), area);
            rows.Add(row);
        }));
        Assert.Equal([2, 3, 4, 5], rows);
        Gui.Run(() => GuiHelper.GridView(Whole, default, cell, -1, 1, false, true, (area, _, _) => Assert.Equal(100 - GuiHelper.ScrollbarWidth(), area.Width)));
        Gui.Run(() => GuiHelper.GridView(Whole, default, cell, 0, 5, false, false, (_, _, _) => Assert.Fail("There is no cell")));

        Assert.Equal(new(0, 7 * 22 + 20 - 50), GuiHelper.GridViewGoTo(Whole, default, cell, 0, 7));
        Assert.Equal(new(0, 22), GuiHelper.GridViewGoTo(Whole, new(0, 45), cell, 0, 1));
        Assert.Equal(new(0, 300), GuiHelper.GridViewGoTo(Whole, default, new(0, 0, 30, 300), 0, 1));
        Assert.Equal(new(5, 5), GuiHelper.GridViewGoTo(Whole, new(5, 5), cell, -1, 1));
    }

    [Fact]
    public void A_window_is_moved_sized_and_closed()
    {
        var closing = 0;
        var window = new GuiWindow { windowRect = new(100, 100, 200, 150) };
        window.Show();
        Vector2 corner = new(295, 245), place = new(150, 200);
        Drag(place, new(20, 30));
        Assert.Equal(new(120, 130, 200, 150), window.windowRect);
        Drag(corner + new Vector2(20, 30), new(50, -10));
        Assert.Equal(new(120, 130, 250, 140), window.windowRect);

        window.manualClose = true;
        Drag(new(365, 265), new(-235, -125));
        Assert.Equal((1, true, new(120, 130, 96, 96)), (closing, window.is_visible, window.windowRect));
        window.manualClose = false;
        Drag(new(211, 221), new(-85, -85));
        Assert.Equal((false, false, new(120, 130, 96, 96)), (window.is_visible, window.attemptToClose, window.windowRect));

        // Hidden while the mouse holds it, it comes back where it was.
        window.Show();
        At(new(150, 200), Draw);
        window.Hide();
        At(new(400, 300), Draw, ends: true);
        window.Show();
        Gui.Run(Draw);
        Assert.Equal(new(120, 130, 96, 96), window.windowRect);
        window.Hide();

        GuiWindow.CenterOnShow = true;
        window.Show();
        Assert.Equal(Screen.Width / GuiWindow.GuiScaleFactor / 2, window.windowRect.Center.X, 0.01f);

        void Draw()
        {
            window.Draw();
            if (window.attemptToClose) closing++;
        }

        void Drag(Vector2 from, Vector2 by)
        {
            At(from, Draw);
            At(from + by / 2, Draw);
            At(from + by, Draw);
            At(from + by, Draw, ends: true);
            Frames();
            Gui.Run(Draw);
        }
    }

    [Fact]
    public void Of_two_windows_the_upper_one_answers_and_a_field_takes_what_is_typed()
    {
        var (lower, upper, text) = (0, 0, "a");
        void Draw()
        {
            Gui.Window(1, new(0, 0, 200, 200), "", () => lower += Gui.Button(new(0, 0, 50, 20), "") ? 1 : 0);
            Gui.Window(2, new(0, 0, 100, 100), "", () =>
            {
                upper += Gui.Button(new(0, 0, 50, 20), "") ? 1 : 0;
                text = Gui.TextField(new(0, 50, 50, 20), text, "Name");
            });
        }

        Gui.Run(Draw);
        Click(new(10, 10), Draw);
        Assert.Equal((0, 1), (lower, upper));
        Click(new(10, 60), Draw);
        Typing.Type("bc\bd");
        Frames();
        Gui.Run(Draw);
        Assert.Equal(("abd", "abd"), (text, GuiHelper.GetTextEditor("Name")?.Text));
        Click(new(10, 10), Draw);
        Assert.False(Typing.IsWanted);
        Assert.Null(GuiHelper.GetTextEditor());
        // A press that ends elsewhere is none.
        At(new(10, 10), Draw);
        At(new(90, 90), Draw, ends: true);
        Assert.Equal((0, 2), (lower, upper));
    }

    [Fact]
    public void What_comes_and_goes_in_one_window_moves_nothing_in_another()
    {
        var (buttons, first, second) = (1, "a", "b");
        void Draw()
        {
            Gui.Window(1, new(0, 0, 100, 100), "", () => { for (var i = 0; i < buttons; i++) Gui.Button(""); });
            Gui.Window(2, new(100, 0, 100, 100), "", () =>
            {
                first = Gui.TextField(new(0, 0, 50, 20), first);
                second = Gui.TextField(new(0, 50, 50, 20), second);
            });
        }

        Click(new(110, 60), Draw);
        buttons = 0;
        Typing.Type("c");
        Frames();
        Gui.Run(Draw);
        buttons = 2;
        Frames();
        Gui.Run(Draw);
        Assert.Equal(("a", "bc"), (first, second));
    }

    [Fact]
    public void Rows_within_a_row_leave_room_above_what_follows()
    {
        Rect before = default, after = default;
        Gui.Run(() =>
        {
            before = Gui.Next(new(10, 10));
            Gui.Row(() => Gui.Row(() => Gui.Next(new(10, 10))));
            after = Gui.Next(new(10, 10));
        });
        Assert.True(after.Y >= before.Y + 20, $"{after} after {before}");
    }

    [Fact]
    public void Texts_have_whole_sizes()
    {
        var style = new GuiStyle();
        Assert.Equal((0, GuiHelper.TextHeight(style, "|")), GuiHelper.TextSize(style, ""));
        Assert.True(GuiHelper.TextWidth(style, "a ", surround: true) > GuiHelper.TextWidth(style, "a", surround: true));
        Assert.All(style.States, state => Assert.Null(state.Background));
        var texture = GuiHelper.SetStyleBackground(style, new Color(1, 0, 0));
        Assert.All(style.States, state => Assert.Same(texture, state.Background));
    }

    [Fact]
    public void A_developer_starts_the_tools_on_an_object()
    {
        Assets.Root = RealAssets.Root;
        TypeTable.Register(typeof(DeveloperPanel).Assembly);
        AddCamera().Background = Color.Parse("#CDEBFF");
        var arm = new SceneObject("Arm") { Transform = { LocalPosition = new(300, -200, 10) } };
        new SceneObject("Hand", arm.Transform);
        arm.Add<MeshFilter>().Mesh = Mesh.Quad(new(-200, -150, 400, 300));
        arm.Add<MeshRenderer>().SharedMaterial = new("SVG/Color") { Color = Color.Parse("#FF8A1E") };
        DeveloperPanel.Toggle();
        Frames(2);
        Touch(28, 60);
        Touch(420, 86);
        Touch(330, 328);
        Typing.Type("L_");
        Frames();
        Touch(270, 348);
        Assert.Equal("L_Arm/L_Hand", arm.Transform.Children[0].Path);
        KeepPicture("panel");
        DeveloperPanel.Toggle();
        Frames(2);
        Assert.Null(Search.Named("DeveloperPanel"));

        void Touch(int x, int y) => TapPixel(new(x, Screen.Height - y));
    }
}
