namespace Pexil.Presentation.Tests;

/// <summary>Menus on a television, walked through by the keys of its remote control.</summary>
public sealed class RemoteMenuTests : GameTest
{
    private static readonly List<string> Log = [];

    public RemoteMenuTests()
    {
        Log.Clear();
        Device.IsTelevision = true;
        AddCamera();
        TrackTouches();
    }

    public sealed class Listener : Component
    {
        private void Note(string what) => Log.Add($"{Owner.Name}.{what}");
        private void OnMouseEnterMT() => Note("enter");
        private void OnMouseExitMT() => Note("exit");
        private void OnMouseDownMT() => Note("down");
        private void OnMouseUpAsButtonMT() => Note("click");
        private void OnMouseNavigateUpMT() => Note("up");
    }

    private static InputMTMenu Menu(int priority = 0)
    {
        var menu = new SceneObject("Menu").Add<InputMTMenu>();
        (menu.Priority, menu.EmulateMouse) = (priority, true);
        return menu;
    }

    private static InputMTButton Button(InputMTMenu menu, string name, float x, float y = 0)
    {
        var o = new SceneObject(name, menu.Transform) { Transform = { LocalPosition = new(x, y, 0) } };
        o.Add<PictureRenderer>();
        o.Add<Listener>();
        return o.Add<InputMTButton>();
    }

    /// <summary>Presses keys one after the other and tells where the selection is after each.</summary>
    private static string Walk(InputMTMenu menu, params RemoteKey[] keys) => string.Join(' ', keys.Select(key =>
    {
        Frames();
        RemotePlayer.Press(key);
        return menu.Selected?.Name ?? "-";
    }));

    private static string Heard() => Log.TakeAll();

    [Fact]
    public void Arrows_select_and_Enter_clicks()
    {
        var menu = Menu();
        Button(menu, "A", -300);
        Button(menu, "B", 0);
        Button(menu, "C", 300);
        Button(menu, "D", 0, -300);
        // The first move goes from the middle of all.
        Assert.Equal("C B A A D", Walk(menu, RemoteKey.Right, RemoteKey.Left, RemoteKey.Left, RemoteKey.Left, RemoteKey.Down));
        Assert.Equal("C.enter C.exit B.enter B.exit A.enter A.exit D.enter", Heard());
        RemotePlayer.Press(RemoteKey.Submit);
        Assert.Equal("D.down D.click", Heard());
        Assert.Equal(Camera.Main!.ToScreen(new(0, -300, 0)) with { Z = 0 }, InputMT.mousePosition);

        menu.LoopX = true;
        menu.Selected = menu.Owner.Find("C");
        Assert.Equal("A A", Walk(menu, RemoteKey.Right, RemoteKey.Up));
        Assert.EndsWith("A.up", Heard());
        menu.EmulateMouse = false;
        RemotePlayer.Press(RemoteKey.Submit);
        Assert.Equal("", Heard());

        // A touch beside all of them lets go of the selection.
        Touches.Press(1, new(5, 5));
        Frames(2);
        Assert.Null(menu.Selected);
    }

    [Fact]
    public void A_menu_may_be_told_which_way_its_selection_goes()
    {
        var menu = Menu();
        menu.AngleLimit = 30;
        var (a, b, c, steep) = (Button(menu, "A", -300), Button(menu, "B", 0), Button(menu, "C", 300), Button(menu, "Steep", -200, 100));
        menu.FistItem = a.Owner;
        Assert.Equal("A B", Walk(menu, RemoteKey.Right, RemoteKey.Right));
        menu.Selected = null;
        menu.FirstImplicit = true;
        Assert.Equal("B", Walk(menu, RemoteKey.Right));

        a.TransitionRight = c.Owner;
        menu.Selected = a.Owner;
        Assert.Equal("C", Walk(menu, RemoteKey.Right));
        c.Owner.IsOn = false;
        menu.Selected = a.Owner;
        Assert.Equal("B", Walk(menu, RemoteKey.Right));
        b.VerticalConnections.Add(steep.Owner);
        b.HorizontalConnections.Add(steep.Owner);
        menu.Selected = a.Owner;
        Assert.Equal("A", Walk(menu, RemoteKey.Right));
        menu.AngleLimit = 45;
        Assert.Equal("Steep", Walk(menu, RemoteKey.Right));

        // To come to it is to click it.
        steep.ReactToSelection = true;
        menu.Selected = a.Owner;
        Frames(2);
        Heard();
        Walk(menu, RemoteKey.Right);
        Assert.Equal("A.exit Steep.enter Steep.down Steep.click", Heard());
    }

    [Fact]
    public void The_topmost_menu_is_active_and_others_keep_their_selection()
    {
        var (below, above) = (Menu(), Menu(5));
        Button(below, "Left", -300);
        Button(below, "Right", 0);
        var first = Button(above, "First", 0);
        Button(above, "Second", 300);
        (above.FistItem, above.ResetSelection) = (first.Owner, ResetSelectionMode.Always);
        Frames();
        Assert.Equal("Second", Walk(above, RemoteKey.Right));
        Assert.Null(below.Selected);
        above.Owner.IsOn = false;
        Assert.Equal("Right Left", Walk(below, RemoteKey.Right, RemoteKey.Left));
        above.Owner.IsOn = true;
        Frames();
        Assert.Equal("First", above.Selected!.Name);

        // A menu within another keeps its buttons to itself; what stands elsewhere may be taken in.
        above.Owner.Destroy();
        Frames();
        var inner = new SceneObject("Inner", below.Transform).Add<InputMTMenu>();
        inner.Priority = -1;
        Button(inner, "Hidden", 300);
        var elsewhere = Menu(-2);
        var guest = Button(elsewhere, "Guest", 600);
        below.ExtraHierarchies.Add(guest.Transform);
        Assert.Equal("Right Guest Guest", Walk(below, RemoteKey.Right, RemoteKey.Right, RemoteKey.Right));
    }

    [Fact]
    public void A_held_arrow_repeats()
    {
        var menu = Menu();
        for (var i = 0; i < 9; i++) Button(menu, $"{i}", i * 120 - 600);
        menu.FistItem = menu.Transform.Children[0];
        menu.Selected = menu.FistItem;
        Frames();
        Keys.Press(RemoteKey.Right);
        var moves = new List<int>();
        for (var frame = 0; frame < 45; frame++)
        {
            var before = menu.Selected;
            Frames();
            if (menu.Selected != before) moves.Add(frame);
        }

        // At once, after 0.35 s, and then each 0.15 s.
        Assert.Equal([0, 21, 31, 41], moves);
    }

    [Fact]
    public void A_button_that_cannot_be_selected_has_a_key_of_its_own()
    {
        var menu = Menu();
        Button(menu, "A", 0);
        var key = Button(menu, "Key", 300);
        (key.Selectable, key.ButtonName) = (false, MenuNavigator.VerticalUpButtonName);
        menu.Selected = menu.Transform.Children[0];
        Frames(2);
        Heard();
        // It clicks what is selected.
        RemotePlayer.Press(RemoteKey.Up);
        Assert.Equal("A.up A.down A.click", Heard());
        RemotePlayer.Press(RemoteKey.Back);
        Assert.Equal("", Heard());
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void Only_a_television_keeps_what_serves_its_remote_control(bool isTelevision)
    {
        Device.IsTelevision = isTelevision;
        var menu = Menu();
        var button = Button(menu, "A", 0).Owner;
        button.Add<ButtonSelectReaction>();
        button.Add<ButtonSelectReaction2>();
        button.Add<ButtonToggleReaction>();
        _ = new SceneObject("OnIt", button.Transform);
        menu.Owner.Add<CleanTVComponents>();
        Frames(2);
        var left = menu.Owner.Walk().SelectMany(o => o.Components.Select(c => c.GetType().Name).Append(o.Name)).Except(["Menu", "A", "CleanTVComponents", "PictureRenderer", "Listener"]);
        string[] all = ["InputMTMenu", "InputMTButton", "ButtonSelectReaction", "ButtonSelectReaction2", "ButtonToggleReaction", "OnIt"];
        Assert.Equal(isTelevision ? all : ["ButtonSelectReaction2"], left);
    }

    [Fact]
    public void A_selected_button_grows_and_appears_and_a_pressed_one_switches()
    {
        var menu = Menu();
        var o = Button(menu, "A", 0).Owner;
        var picture = o.Need<PictureRenderer>();
        o.IsOn = false;
        var reaction = o.Add<ButtonSelectReaction2>();
        (reaction.scaleAmount, reaction.alphaAmount, reaction.duration) = (0.5f, 1, 0.1f);
        var toggle = o.Add<ButtonToggleReaction>();
        (toggle.objOn, toggle.objOff) = (new("On"), new("Off"));
        o.IsOn = true;
        Assert.Equal((1f, 0f, false, true), (o.Transform.LocalScale.X, picture.Material.Color.A, toggle.objOn.IsOn, toggle.objOff.IsOn));
        menu.Selected = o;
        Frames(4);
        Assert.InRange(o.Transform.LocalScale.X, 1.1f, 1.4f);
        Frames(6);
        Assert.Equal((1.5f, 1f), (o.Transform.LocalScale.X, picture.Material.Color.A));
        RemotePlayer.Press(RemoteKey.Submit);
        Assert.True(toggle.objOn.IsOn && !toggle.objOff.IsOn);

        // Off and on again it is no larger than before.
        o.IsOn = false;
        Assert.Equal(1, o.Transform.LocalScale.X);
        o.IsOn = true;
        Assert.Equal(1.5f, o.Transform.LocalScale.X);
        reaction.duration = 0;
        menu.Selected = null;
        Frames(2);
        Assert.Equal((1f, 0f), (o.Transform.LocalScale.X, picture.Material.Color.A));

        // Without a change of its own the size belongs to others.
        reaction.scaleAmount = 0;
        o.Transform.LocalScale = new(2);
        o.IsOn = false;
        Assert.Equal(2, o.Transform.LocalScale.X);
    }
}
