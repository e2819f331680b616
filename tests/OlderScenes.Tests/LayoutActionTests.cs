namespace Pexil.OlderScenes.Tests;

/// <summary>What fits places and sizes to the shape of the screen.</summary>
public class LayoutActionTests : ActionTest
{
    private const string Values = """ "pad": 100, "p4": 200, "p5": 400 """;

    [Theory]
    [InlineData(1.2f, 100)]
    [InlineData(1.3f, 100)]
    [InlineData(1.4f, 150)]
    [InlineData(1.5f, 200)]
    [InlineData(1.635f, 300)]
    [InlineData(1.9f, 400)]
    public void A_value_lies_between_those_of_three_shapes(float aspect, float expected) =>
        Assert.Equal(expected, Run(FormattableString.Invariant($$""" "Aspect_setFloat": { "aspect": {{aspect}}, {{Values}}, "store": "x" } """)).Get<float>("x"), 0.01f);

    [Theory]
    [InlineData(4 / 3f, 1.05f, 0)]
    [InlineData(1.6f, 1.09f, 0)]
    [InlineData(16 / 9f, 1.2f, 0)]
    [InlineData(2.16f, 1.3f, 25)]
    [InlineData(2.5f, 1.3f, 25)]
    public void A_screen_fits_the_window(float aspect, float scale, float height)
    {
        Screen.Resize((int)(aspect * 1000), 1000);
        thing.Add<SetScaleDependsOnAspect>();
        Assert.Equal(scale, thing.Transform.LocalScale.X, 2e-3f);
        Assert.Equal(height, thing.Transform.LocalPosition.Y, 0.2f);

        var placed = thing.Add<SetPositionDependsApsect>();
        (placed.Aspect16x10, placed.Aspect16x9) = (new(1610, 0, 0), new(1690, 0, 0));
        Frames();
        Assert.Equal(aspect > 1.77f ? 1690 : aspect > 1.59f ? 1610 : 0, thing.Transform.LocalPosition.X);
    }

    [Fact]
    public void Places_and_sizes_are_the_worlds_or_the_objects_own()
    {
        (parent.Transform.LocalPosition, parent.Transform.LocalScale) = (new(10, 0, 0), new(2));
        const string own = """ "own": "self", "aspect": 1.3, "pad": "place", "space": "Self" """, world = """ "aspect": 1.3, "pad": "place" """, place = """, "here": [30, 4, 2]""";
        Run($$""" "Aspect_SetPos": { {{own.Replace("place", "here")}} } """, place);
        Assert.Equal(new(30, 4, 2), thing.Transform.LocalPosition);
        Run($$""" "Aspect_SetPos": { {{world.Replace("place", "here")}} } """, place);
        Assert.Equal(new(10, 2, 1), thing.Transform.LocalPosition);
        Run($$""" "Aspect_SetScale": { {{world.Replace("place", "here")}} } """, place);
        Assert.Equal(new(15, 2, 1), thing.Transform.LocalScale);
        Run($$""" "Aspect_SetScale": { {{own.Replace("place", "here")}} } """, place);
        Assert.Equal(new(30, 4, 2), thing.Transform.LocalScale);
        Assert.Equal(new(30, 4, 2), Run($$""" "Aspect_SetV3": { "aspect": 1, "pad": "here", "store": "place" } """, place).Get<Vector3>("place"));
    }

    [Theory]
    [InlineData(900, 400, true)]
    [InlineData(400, 900, true)]
    [InlineData(900, 600, false)]
    [InlineData(1000, 400, false)]
    public void Small_things_become_easier_to_touch(float width, float height, bool isSmall)
    {
        thing.Add<BoxCollider>().Size = new(10);
        var inner = new SceneObject("inner", new SceneObject("child", thing.Transform).Transform).Add<BoxCollider>();
        inner.Size = new(width, height, 10);
        Run(""" "AutoScalingBoxCollider": { "scaleCoof": 2 } """);
        Assert.Equal((new(isSmall ? 2 * width : width, isSmall ? 2 * height : height, isSmall ? 20 : 10), new(10)), (inner.Size, thing.Get<BoxCollider>()!.Size));
    }

    [Fact]
    public void What_answers_touches_gets_a_least_size()
    {
        var box = thing.Add<BoxCollider>();
        (box.Size, thing.Transform.LocalScale) = (new(10, 100, 7), new(2));
        Run(""" "PEXIL_CorrectBoxCollSize": 60 """);
        Assert.Equal(new(30, 100, 0), box.Size);
        Run(""" "SCREEN_addBoxCollSize": { "addSize": [5, -10] } """);
        Assert.Equal(new(35, 90, 0), box.Size);
    }

    [Fact]
    public void What_stands_beside_the_middle_moves_further_out()
    {
        thing.Transform.LocalPosition = new(3, 1, 0);
        Run(""" "ChangeXPosForIPhone": { "multipleKoef": 2 } """);
        Assert.Equal(3, thing.Transform.Position.X);
        thing.Transform.LocalPosition = new(-4, 1, 0);
        Run(""" "ChangeXPosForIPhone": { "multipleKoef": 2 } """);
        Assert.Equal(new(-8, 1, 0), thing.Transform.Position);
    }

    [Fact]
    public void A_size_grows_for_each_kind_of_phone()
    {
        var phones = Run(""" "PEXIL_ChangeScaleBoxForIPH": { "iph4": true, "iph5": true, "mult4": 2, "mult5": 3, "scale": "size", "floatScale": "x" } """, """, "size": [1, 2, 3]""");
        Assert.Equal(new(6, 12, 18), phones.Get<Vector3>("size"));
    }

    [Fact]
    public void Every_screen_counts_as_narrow() => Assert.Equal("One", Run(""" "IsNotWideScreenDevice": "ONE" """).State);

    [Fact]
    public void A_graph_can_ask_what_the_camera_shows()
    {
        Screen.Resize(1600, 1000);
        camera.Transform.LocalPosition = new(5, 6, 7);
        var seen = Run(""" "GetMainCameraParam": { "xSize": "x", "ySize": "y", "aspect": "a", "pos": "place" } """, """, "y": 0.0, "a": 0.0""");
        Assert.Equal((1228.8f, 768, 1.6f, new(5, 6, 7)), (seen.Get<float>("x"), seen.Get<float>("y"), seen.Get<float>("a"), seen.Get<Vector3>("place")));
    }

    [Theory]
    [InlineData(1400, 200, 20, 0, 3)]
    [InlineData(1600, 200, -80, 100, 6)]
    [InlineData(1600, 320, 20, 0, 3)]
    public void A_small_thing_is_dragged_beside_the_finger(int width, float size, float x, float y, float scale)
    {
        Screen.Resize(width, 1000);
        thing.Add<PictureRenderer>().Size = new(size, size);
        thing.Transform.LocalPosition = new(20, 0, 5);
        var machine = Run(""" "ChangingOffset": { "posWithOffset": "place", "bigScaleValue": "size", "increaseCoof": 2 } """, """, "size": [3, 3, 3]""");
        Assert.Equal((new(x, y, -8500), new(scale)), (machine.Get<Vector3>("place"), machine.Get<Vector3>("size")));
    }

    [Fact]
    public void A_size_goes_into_meshes_and_places()
    {
        var filter = new SceneObject("child", thing.Transform).Add<MeshFilter>();
        filter.Mesh = Mesh.Quad(new(0, 0, 10, 10));
        filter.Transform.LocalPosition = new(1, 1, 1);
        thing.Transform.LocalScale = new(2, 3, 4);
        thing.Add<ScalerObj>().GoForAll();
        Assert.Equal((Vector3.One, new(2, 3, 1), new(20, 30, 0)), (thing.Transform.LocalScale, filter.Transform.LocalPosition, filter.Mesh.Bounds.Size));
    }

    [Fact]
    public void An_object_comes_before_the_camera_and_stays_there()
    {
        var saver = thing.Add<PEX_Position_Scale_Saver>();
        thing.Transform.Position = new(100, 0, 100);
        saver.go();
        Seconds(0.35);
        Assert.InRange(thing.Transform.Position.X, 45, 55);
        Seconds(0.4);
        Assert.Equal((new(0, 0, 100), new(1, 1, 0.1f), true), (thing.Transform.Position, thing.Transform.LocalScale, saver.IsDestroyed));
    }

    [Fact]
    public void An_apostrophe_goes_to_the_finished_letters()
    {
        SceneObject stuck = new("stuck"), finished = new("finished"), apostrophe = new("slot", stuck.Transform), letter = new("slot", stuck.Transform);
        new SceneObject("|", new SceneObject("glyph", apostrophe.Transform).Transform);
        new SceneObject("A", new SceneObject("glyph", letter.Transform).Transform);
        var mover = new SceneObject("mover").Add<MoveApostrofToStickedNums>();
        (mover._stickedNums, mover._finishedNums) = (stuck.Transform, finished.Transform);
        Seconds(1.1);
        Assert.Equal([letter], stuck.Transform.Children);
        Assert.Equal([apostrophe], finished.Transform.Children);
    }

    [Fact]
    public void A_label_takes_the_room_below_the_character()
    {
        var character = new SceneObject("character");
        new SceneObject("feet", character.Transform).Transform.Position = new(0, 100, 0);
        var label = new SceneObject("label");
        var text = label.Add<TextRenderer>();
        text.Size = new(400, 80);
        var fit = label.Add<Text_FixPos>();
        // The room reaches from −40 to 40, the letters from −20 to 20.
        (fit.pers, fit.textB, fit.realBounds) = (character, new(default, new(400, 80, 0)), new(default, new(300, 40, 0)));
        Frames(2);
        // Above: 40 / 20 × (100 − 20) − 8 = 152. Below: 20 × 40 / 20 − 8 = 32.
        Assert.Equal((new(0, 60, -25), new(400, 80 + 184), true), (label.Transform.Position, text.Size, fit.IsDestroyed));
    }

    [Fact]
    public void The_room_of_an_object_is_that_of_two_frames()
    {
        thing.Add<PictureRenderer>().Size = new(10, 10);
        var room = thing.Add<Puzzle_BoundsSaver>();
        Frames();
        thing.Transform.LocalPosition = new(20, 0, 0);
        Frames();
        Assert.Equal((new Bounds(new(10, 0, 0), new(30, 10, 0)), 15), (room.currB, room.b.Min.X));
        Frames();
        Assert.Equal(room.b, room.currB);
    }

    [Fact]
    public void Whoever_makes_a_scene_can_see_a_texts_room()
    {
        var debug = thing.Add<DebugTextBounds>();
        (debug.b, debug.red, debug.blue) = (new(default, new(400, 400, 0)), false, true);
        Frames(2);
        var color = ColourAt(new(-200, 0, 0));
        Assert.True(color.Blue > 200 && color.Red < 100, $"{color}");
    }

    [Fact]
    public void A_belt_rolls_behind_the_pages()
    {
        var pages = new SceneObject("pages");
        var scroller = pages.Add<HScrollProxyWidget>();
        scroller.IsEnabled = false;
        thing.Add<MeshRenderer>().SharedMaterial = new("Unlit/Transparent");
        var belt = thing.Add<ConveyerParallax>();
        belt.swiperController = scroller;
        pages.Transform.LocalPosition = new(-9000, 0, 0);
        Frames();
        Assert.Equal(new(0.5f, 0), thing.Get<MeshRenderer>()!.Material.TextureOffset);
        pages.Transform.LocalPosition = new(1500, 0, 0);
        Frames();
        Assert.Equal(new(-0.25f, 0), thing.Get<MeshRenderer>()!.Material.TextureOffset);
    }
}
