namespace Pexil.Presentation.Tests;

/// <summary>Two boxes beside each other, and everything that they hear.</summary>
public sealed class TouchTests : GameTest
{
    private const string Graph = """
        { "states": [ { "name": "Idle", "on": { "MouseMT/Down": "Pressed" } },
                      { "name": "Pressed", "on": { "MouseMT/UpAsButton": "Clicked" } }, { "name": "Clicked" } ] }
        """;

    private static readonly Vector2 OnA = new(320, 360), OnB = new(960, 360), Beside = new(640, 40);
    private static readonly List<string> Log = [];
    private readonly SceneObject a, b;

    public TouchTests()
    {
        Log.Clear();
        AddCamera(0, CameraClear.Colour);
        (a, b) = (AddBox("A", -640), AddBox("B", 640));
        TrackTouches();
        Log.Clear();
    }

    private static Camera AddCamera(float depth, CameraClear clear)
    {
        var camera = AddCamera();
        (camera.HalfHeight, camera.Depth, camera.Clear) = (720, depth, clear);
        return camera;
    }

    private static SceneObject AddBox(string name, float x, float z = 10)
    {
        var box = new SceneObject(name) { Transform = { LocalPosition = new(x, 0, z) } };
        box.Add<BoxCollider>().Size = new(400, 400, 1);
        box.Add<Listener>();
        return box;
    }

    /// <summary>What is heard in one more frame, in order.</summary>
    private static string Heard(int frames = 1)
    {
        Frames(frames);
        return Log.TakeAll();
    }

    public sealed class Listener : Component
    {
        private void Note(string what) => Log.Add($"{Owner.Name}.{what}");
        private void OnMouseEnterMT() => Note("enter");
        private void OnMouseOverMT() => Note("over");
        private void OnMouseExitMT() => Note("exit");
        private void OnMouseDownMT() => Note("down");
        private void OnMouseDragMT() => Note("drag");
        private void OnMouseUpAsButtonMT() => Note("click");
        private void OnMouseUpMT() => Note("up");
    }

    public sealed class Slider : Component
    {
        private void OnMouseDragMT() => Log.Add($"{Owner.Name}.slide");
    }

    [Fact]
    public void A_tap_is_a_click_for_components_machines_and_listeners()
    {
        Asset("machines/button.json", Graph);
        var machine = a.Add<StateMachine>();
        machine.Graph = Assets.Need<MachineGraph>("button");
        Messages.Subscribe("OnHighlightChange", (SceneObject? from, SceneObject? to) => Log.Add($"[{from?.Name}>{to?.Name}]"));
        Frames();

        Touches.Press(1, OnA);
        Assert.Equal("A.enter [>A] A.over A.down A.drag", Heard());
        Assert.Equal("Pressed", machine.State);
        Assert.True(InputMT.GetMouseButtonDown() && InputMT.GetMouseButton(0) && !InputMT.GetMouseButton(5) && !InputMT.GetMouseButton(-1));
        Assert.Equal("A.over A.drag", Heard());
        Assert.False(InputMT.GetMouseButtonDown());
        Touches.Release(1);
        Assert.Equal("A.over A.click A.up", Heard());
        Assert.True(InputMT.GetMouseButtonUp() && !InputMT.GetMouseButton());
        Assert.Equal("Clicked", machine.State);
        // The pointer rests where the finger lifted.
        Assert.Equal("A.over", Heard());
        Assert.Equal(new(OnA, 0), InputMT.mousePosition);
    }

    [Fact]
    public void A_drag_ends_where_it_ends_without_a_click()
    {
        Touches.Press(1, OnA);
        Heard();
        Touches.Move(1, Beside);
        Assert.Equal("A.exit A.drag", Heard());
        Touches.Move(1, OnB);
        Assert.Equal("B.enter B.over A.drag", Heard());
        Touches.Release(1);
        Assert.Equal("B.over A.up", Heard());
        Assert.Null(InputMT.DragObject);
    }

    [Fact]
    public void A_newer_finger_takes_over_only_on_an_object()
    {
        Touches.Press(1, OnA);
        Heard();
        Touches.Press(2, Beside);
        Assert.Equal("A.over A.drag", Heard());
        Touches.Press(3, OnB);
        // The pointer rests for the frame of the change, and the first press is no click.
        Assert.Equal("A.over A.up", Heard());
        Assert.Equal("A.exit B.enter B.over B.down B.drag", Heard());
        Touches.Release(1);
        Touches.Release(2);
        Touches.Release(3);
        Assert.Equal("B.over B.click B.up", Heard());
    }

    [Theory]
    [InlineData(InputMT.TrackingMode.Last)]
    [InlineData(InputMT.TrackingMode.First)]
    [InlineData(InputMT.TrackingMode.Any)]
    public void Of_a_whole_hand_that_comes_down_at_once_the_newest_finger_that_presses_something_counts(InputMT.TrackingMode mode)
    {
        InputMT.trackingMode = mode;
        var ground = new SceneObject("Ground") { Transform = { LocalPosition = new(0, 0, 20) } };
        ground.Add<BoxCollider>().Size = new(2600, 1000, 1);
        Vector2 onGround = new(640, 360), outside = new(640, 10);
        Assert.Equal("A.enter A.over A.down A.drag", Hand(OnA, onGround, outside));
        Assert.Equal("A.enter A.over A.down A.drag", Hand(outside, OnA, onGround));
        Assert.Equal("B.enter B.over B.down B.drag", Hand(OnA, onGround, OnB));
        // Who only scrolls does so with the newest one.
        Assert.Equal("", Hand(onGround, outside));
        Assert.Equal(new(outside, 0), InputMT.mousePosition);

        string Hand(params Vector2[] fingers)
        {
            for (var i = 0; i < fingers.Length; i++) Touches.Press(i, fingers[i]);
            var heard = Heard();
            Touches.CancelAll();
            Heard();
            return heard;
        }
    }

    [Fact]
    public void A_finger_beside_a_thing_means_it_on_mere_ground_but_not_on_its_neighbour()
    {
        var ground = new SceneObject("Ground") { Transform = { LocalPosition = new(0, 0, 20) } };
        ground.Add<BoxCollider2D>().Size = new(2600, 1000);
        var behind = AddBox("Behind", 0, z: 30);
        foreach (var thing in (SceneObject[])[a, behind]) thing.Need<Collider>().Room = 300;
        Vector2 besideA = new(560, 360);
        var utility = new RaycastUtility();
        Assert.Same(a, utility.Raycast(besideA));
        Assert.Same(ground, utility.Raycast(new(640, 360)));
        // What answers now and then is no ground, nor is what only answers a drag.
        foreach (var answer in (Func<Component>[])[ground.Add<StateMachine>, ground.Add<Slider>])
        {
            var added = answer();
            Assert.Same(ground, utility.Raycast(besideA));
            added.Destroy();
            Frames();
            Assert.Same(a, utility.Raycast(besideA));
        }

        ground.Need<Collider>().IsEnabled = false;
        Assert.Same(behind, utility.Raycast(besideA));
    }

    [Theory]
    [InlineData(1, 20, false, "A.over A.drag A.over A.click A.up")]
    [InlineData(0, 20, false, "A.exit B.enter B.over A.drag B.over A.up")]
    [InlineData(1, 40, false, "A.exit B.enter B.over A.drag B.over A.up")]
    [InlineData(1, 20, true, "A.exit Window.enter Window.over A.drag Window.over A.up")]
    public void A_finger_that_slips_onto_the_neighbour_still_presses_what_has_room_unless_a_window_covers_it(float room, float slip, bool opensWindow, string heard)
    {
        a.Need<BoxCollider>().Room = room;
        b.Transform.Position = new(-230, 0, 10);
        Vector2 edge = new(415, 360);
        Touches.Press(1, edge);
        Heard();
        if (opensWindow) AddBox("Window", -400, z: 5);
        Touches.Move(1, edge + new Vector2(slip, 0));
        Frames();
        Touches.Release(1);
        Assert.Equal(heard, Heard());
    }

    [Theory]
    [InlineData(true, "A.over A.drag A.over A.click A.up")]
    [InlineData(false, "A.exit A.drag A.up")]
    public void A_swipe_from_one_side_of_a_thing_to_the_other_is_no_press(bool endsOnIt, string heard)
    {
        a.Need<BoxCollider>().Room = 100;
        var area = SelectionFrame.AreaOf(a.Need<Collider>());
        Touches.Press(1, new(area.XMin - 10, 360));
        Assert.Equal("A.enter A.over A.down A.drag", Heard());
        Touches.Move(1, new(area.XMax + (endsOnIt ? -10 : 10), 360));
        Frames();
        Touches.Release(1);
        Assert.Equal(heard, Heard());
    }

    [Theory]
    [InlineData(InputMT.TrackingMode.First, InputMT.SwitchingCondition.Always, "A.over A.drag")]
    [InlineData(InputMT.TrackingMode.Last, InputMT.SwitchingCondition.NotWhileDrag, "A.over A.drag")]
    [InlineData(InputMT.TrackingMode.Last, InputMT.SwitchingCondition.Always, "A.over A.up")]
    public void Modes_say_whether_a_second_finger_counts(InputMT.TrackingMode mode, InputMT.SwitchingCondition condition, string heard)
    {
        (InputMT.trackingMode, InputMT.switchingCondition) = (mode, condition);
        Touches.Press(1, OnA);
        Heard();
        Touches.Press(2, condition == InputMT.SwitchingCondition.Always ? Beside : OnB);
        Assert.Equal(heard, Heard());
    }

    [Fact]
    public void A_resting_finger_is_picked_up_only_in_the_mode_for_any()
    {
        Touches.Press(1, OnA);
        Touches.Press(2, OnB);
        Assert.Equal("B.enter B.over B.down B.drag", Heard());
        Touches.Release(2);
        Assert.Equal("B.over B.click B.up", Heard());
        Assert.Equal("B.over B.over", Heard(2));
        InputMT.trackingMode = InputMT.TrackingMode.Any;
        Assert.Equal("B.exit A.enter A.over A.down A.drag", Heard());
    }

    [Fact]
    public void A_finger_that_the_system_takes_back_lets_go_without_a_click_and_the_next_one_counts()
    {
        Touches.Press(1, OnA);
        Heard();
        Touches.CancelAll();
        Assert.Equal("A.exit A.up", Heard());
        Assert.True(InputMT.GetMouseButtonUp() && !InputMT.GetMouseButton());
        Touches.Release(1);
        Assert.Equal("", Heard());
        Touches.Press(1, OnA);
        Touches.Release(1);
        Assert.Equal("A.enter A.over A.down A.drag A.over A.click A.up", Heard(2));

        // Of two fingers, the one that presses nothing takes nothing along.
        Touches.Press(1, OnA);
        Heard();
        Touches.Press(2, Beside);
        Heard();
        Touches.Cancel(2);
        Assert.Equal("A.over A.drag", Heard());
        Touches.Release(1);
        Assert.Equal("A.over A.click A.up", Heard());
    }

    [Fact]
    public void A_touch_survives_a_change_of_scene_but_its_object_does_not()
    {
        Asset("scenes/Next.json", """[ { "name": "Camera", "tag": "MainCamera", "Camera": { } } ]""");
        Touches.Press(1, OnA);
        Heard();
        Scenes.Load("Next");
        Assert.Equal("A.over A.drag", Heard());
        AddBox("C", -640);
        Touches.Release(1);
        // C was never pressed: it is not clicked.
        Assert.Equal("C.enter C.over", Heard());
        Assert.Null(InputMT.DragObject);
        Touches.Press(1, OnA);
        Assert.Equal("C.over C.down C.drag", Heard());
    }

    [Fact]
    public void Any_mouse_button_presses_and_so_does_a_finger_that_the_mouse_follows()
    {
        Mouse.Move(OnA);
        Mouse.Press(1);
        Assert.Equal("A.enter A.over A.down A.drag", Heard());
        Mouse.Press(0);
        Assert.Equal("A.over A.drag", Heard());
        Assert.False(InputMT.GetMouseButtonDown());
        Mouse.Release(0);
        Mouse.Release(1);
        Assert.Equal("A.over A.click A.up", Heard());

        InputMT.trackingMode = InputMT.TrackingMode.Engine;
        Heard();
        Touches.Press(1, OnB);
        Assert.Equal("A.exit B.enter B.over B.down B.drag", Heard());
    }

    [Fact]
    public void Cameras_are_asked_from_the_top_and_a_nearer_flat_box_wins()
    {
        var overlay = AddCamera(1, CameraClear.Depth);
        overlay.Mask = 1 << 5;
        var utility = new RaycastUtility();
        Assert.Same(a, utility.Raycast(OnA));
        overlay.Clear = CameraClear.Colour;
        Assert.Null(utility.Raycast(OnA));
        b.Layer = 5;
        Assert.Same(b, utility.Raycast(OnB));
        overlay.Viewport = new(0.5f, 0, 0.5f, 1);
        Assert.Same(a, utility.Raycast(OnA));

        var flat = new SceneObject("Flat") { Transform = { LocalPosition = new(-640, 0, 9) } };
        flat.Add<BoxCollider2D>().Size = new(50, 50);
        Assert.Same(flat, utility.Raycast(OnA));
        utility.Preference = InputMT.RaycastPreference.Collider3D;
        Assert.Same(a, utility.Raycast(OnA));
        flat.Transform.LocalPosition = new(-640, 0, 20);
        utility.Preference = InputMT.RaycastPreference.Closest;
        Assert.Same(a, utility.Raycast(OnA));
    }

    [Fact]
    public void A_stylus_brings_its_force_and_the_emulated_mouse_follows()
    {
        Touches.Press(1, OnA, TouchKind.Stylus, new(0.25f, 1, 2));
        Frames();
        Assert.Equal((0.25f, 1, 2), (InputMT.touchPressure, InputMT.touchAltitude, InputMT.touchAzimuth));
        var emulator = MouseEmulator.Instance!;
        Assert.True(emulator.GetButtonDown(0));
        Assert.Equal(new(-640, 0, 0), emulator.GetPos());
        Touches.Release(1);
        Frames(1);
        Assert.True(emulator.GetButtonUp(0) && !emulator.GetButton(0));
        Frames();
        Assert.Equal(1, InputMT.touchPressure);
    }

    [Fact]
    public void The_emulated_mouse_can_be_led()
    {
        var emulator = MouseEmulator.Instance!;
        emulator.UserInput = false;
        emulator.ButtonOn(2);
        emulator.SetButtonDelta(2, 7);
        Frames();
        Assert.True(emulator.GetButton(2) && emulator.GetButtonDown(2) && !emulator.GetButton(3));
    }

    [Fact]
    public void Nothing_behind_the_interface_is_hit_if_that_is_asked_for()
    {
        var button = new SceneObject("Button") { Transform = { LocalPosition = new(-640, 0, 5) } };
        button.Add<RoundRectGraphic>().raycastTarget = false;
        Frames();
        Assert.Same(a, new RaycastUtility().Raycast(OnA));
        InputMT.IsCheckTouchOverUI = true;
        Touches.Press(1, OnA);
        Assert.Equal("A.enter A.over A.down A.drag", Heard());
        button.Need<RoundRectGraphic>().raycastTarget = true;
        Assert.Equal("A.exit A.drag", Heard());
    }

    public sealed class Reader : Component
    {
        private void Read(string text) => Log.Add(text);
    }

    [Fact]
    public void A_touched_field_takes_what_is_typed_until_the_next_touch()
    {
        b.Add<Reader>();
        Asset("scenes/Form.json", """
            [ { "name": "Camera", "tag": "MainCamera", "position": [0, 0, -100], "Camera": { "HalfHeight": 720 } }, { "name": "Reader", "Reader": {} },
              { "name": "Field", "BoxCollider": { "Size": [400, 400, 1] }, "TextRenderer": {},
                "TextField": { "Text": "1", "MaxLength": 4, "onEdited": [ { "Target": "/Reader", "Call": "Read" } ] } } ]
            """);
        TypeTable.Register(typeof(TextField).Assembly);
        var field = Load("Form").Roots[2].Need<TextField>();
        Typing.Type("9");
        TapPixel(new(640, 360));
        Assert.True(field.IsTyping);
        Log.Clear();
        Typing.Type("2e\u0301");
        Frames();
        Typing.Type("\b");
        Frames();
        Typing.Type("3456");
        Assert.Equal("12e\u0301 12", Heard());
        Assert.Equal("12|", field.Owner.Need<TextRenderer>().Text);
        TapPixel(new(100, 100));
        Assert.Equal((false, false, "12"), (field.IsTyping, Typing.IsWanted, field.Owner.Need<TextRenderer>().Text));
    }

    [Fact]
    public void Gestures_come_back_when_the_last_view_lets_go()
    {
        var (gate, rating) = (Gestures.HoldOff(), Gestures.HoldOff());
        gate.Dispose();
        gate.Dispose();
        Assert.False(Gestures.AreOn);
        rating.Dispose();
        Assert.True(Gestures.AreOn);
    }

    [Fact]
    public void A_frame_with_a_resting_finger_allocates_nothing()
    {
        new SceneObject("Panel") { Transform = { LocalPosition = new(0, 300, 10) } }.Add<RoundRectMesh>();
        Audio.PlaySound(AudioClip.FromSamples("Long", new float[100_000], 1000));
        new SceneObject("Ear").Add<AudioListener>();
        Touches.Press(1, new(640, 510));
        using var bitmap = new SkiaSharp.SKBitmap(Screen.Width, Screen.Height);
        using var canvas = new SkiaSharp.SKCanvas(bitmap);
        Screen.Canvas = canvas;
        Frames(20);
        Assert.Equal("Panel", InputMT.DragObject?.Name);
        Assert.Equal(0, MemoryOfFrame());
    }
}
