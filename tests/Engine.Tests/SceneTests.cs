namespace Pexil.Engine.Tests;

public class SceneTests : GameTest
{
    public class Door : Component
    {
        public string Colour = "";
        public Door? Next;
        public SceneObject? Frame1;
        public Door? Original;
        public Color Paint;
        public Dictionary<string, Vector2> Places = [];
        [Stored] public int Woken { get; set; }
        protected override void Wake() => Woken++;
    }

    [Fact]
    public void A_scene_file_becomes_objects_that_know_each_other()
    {
        Asset("templates/doors/red.json", """
            { "name": "Red", "Door": { "Colour": "red", "Frame1": "Panel" }, "children": [ { "name": "Panel", "position": [1, 2] } ] }
            """);
        Asset("scenes/House.json", """
            [ { "name": "First", "position": [5, 0, 1], "Door": { "Next": "/Second/In", "Paint": "#FF000080", "Places": { "a": [1, 2] }, "Original": "template:doors/red" } },
              { "name": "Second", "active": false, "children": [
                { "name": "In", "template": "doors/red", "Door": { "Colour": "blue" },
                  "children": [ { "name": "Panel", "scale": 2 }, { "name": "Knob" } ] } ] } ]
            """);
        var old = new SceneObject("old");
        var kept = new SceneObject("kept");
        kept.SurviveScenes();
        var scene = Load("House");

        Assert.False(old.IsLive());
        Assert.True(kept.IsLive());
        var first = scene.Roots[0].Need<Door>();
        Assert.Equal(1, first.Woken);
        Assert.Equal(new Vector2(1, 2), first.Places["a"]);
        Assert.Equal(128, ((Color32)first.Paint).A);
        Assert.Equal("red", first.Original!.Colour);
        var second = first.Next!;
        Assert.Equal("blue", second.Colour);
        Assert.Equal(0, second.Woken);
        Assert.Equal(["In", "Panel", "Knob"], second.Owner.Walk().Select(o => o.Name));
        Assert.Same(second.Owner.Find("Panel"), second.Frame1);
        Assert.Equal(new Vector3(1, 2, 0), second.Frame1!.Transform.LocalPosition);
        scene.Roots[1].IsOn = true;
        Assert.Equal(1, second.Woken);
    }

    [Fact]
    public void A_file_of_another_format_is_read_as_it_is()
    {
        Asset("data/shapes/leaf.bytes", "\uFEFFgrün");
        var leaf = Assets.Need<FileAsset>("shapes/leaf");
        Assert.Equal(("leaf", "grün", 8), (leaf.Name, leaf.Text, leaf.Bytes.Length));
        Assert.Null(Assets.Find<FileAsset>("shapes/none"));
    }

    public static class Shop
    {
        public class Bell : Component
        {
            public int Rung;
            public string? Last;
            private void Ring() => Rung++;
            private void Call(string name) => Last = name;
        }
    }

    public static class Tower
    {
        public class Bell : Component
        {
            public Component? Heard;
            public List<WiredCall> OnStrike = [];
        }
    }

    [Fact]
    public void Two_components_of_one_name_are_told_apart_and_calls_are_wired_to_them()
    {
        Asset("scenes/Town.json", """
            [ { "name": "Church", "Tower.Bell": { "Heard": "/Street:Shop.Bell",
                "OnStrike": [ { "Target": "/Street", "Call": "Ring" }, { "Target": "/Street", "Call": "Call", "Text": "noon" } ] } },
              { "name": "Street", "Door": {}, "Shop.Bell": {}, "Tower.Bell": {} } ]
            """);
        var bell = Load("Town").Roots[0].Need<Tower.Bell>();
        foreach (var call in bell.OnStrike) call.Run("midnight");
        var heard = Assert.IsType<Shop.Bell>(bell.Heard);
        Assert.Equal((1, "noon"), (heard.Rung, heard.Last));
        heard.Owner.Destroy();
        bell.OnStrike[0].Run();
        Assert.Equal(1, heard.Rung);
    }

    public class Looker : Component
    {
        public Camera? Seen;
        protected override void Wake() => Seen = Camera.Main;
    }

    [Fact]
    public void The_first_to_wake_in_a_scene_finds_its_camera()
    {
        Asset("scenes/Hall.json", """
            [ { "name": "first", "Looker": {} }, { "name": "off", "tag": "MainCamera", "active": false, "Camera": {} }, { "name": "camera", "tag": "MainCamera", "Camera": {} } ]
            """);
        var hall = Load("Hall");
        Assert.Same(hall.Roots[2].Get<Camera>(), hall.Roots[0].Need<Looker>().Seen);
        hall.Roots[2].IsOn = false;
        Assert.Null(Camera.Main);
    }

    [Theory]
    [InlineData("""{ "name": "A", "Dor": {} }""", "A", "Dor")]
    [InlineData("""{ "name": "A", "Door": { "Color": 1 } }""", "A: Door", "Color")]
    [InlineData("""{ "name": "A", "Door": { "Colour": 1 } }""", "A: Door.Colour", "text")]
    [InlineData("""{ "name": "A", "children": [ { "name": "B", "Door": { "Next": "../C" } } ] }""", "A/B: Door.Next", "../C")]
    [InlineData("""{ "name": "A", "template": "none" }""", "A", "none")]
    [InlineData("""{ "name": "A", "Bell": {} }""", "A", "write Shop.Bell or Tower.Bell")]
    [InlineData("""{ "name": "A", "Tower.Bell": { "OnStrike": [ { "Target": ".", "Call": "Rign" } ] } }""", "A: Bell.OnStrike[0]", "Rign")]
    [InlineData("""{ "name": "A", "Door": { "Next": ".:Looker" } }""", "A: Door.Next", "Looker")]
    [InlineData("""{ "name": "A", "layer": "Cellar" }""", "A", "Cellar")]
    [InlineData("""{ "name": "A", "position": [1, "up"] }""", "A", "up")]
    [InlineData("""{ "name": "A", "active": "yes" }""", "A", "active")]
    [InlineData("""{ "name": "A", "tag": ["Box"] }""", "A", "tag")]
    [InlineData("""{ "name": "A", "BoxCollider2D": { "Size": 5 } }""", "A: BoxCollider2D.Size", "a further number")]
    [InlineData("""{ "name": "A", "BoxCollider2D": {}, "BoxCollider2D": {} }""", "line 1", "BoxCollider2D")]
    [InlineData("""{ "name": "A", "children": { "name": "B" } }""", "A", "children")]
    public void A_mistake_is_named_with_file_and_place(string json, string place, string name)
    {
        ExpectReport($"scenes/Bad.json: {place}");
        Asset("scenes/Bad.json", $"[ {json} ]");
        var before = Scenes.Active;
        var load = Scenes.Load("Bad");
        Frames();
        var error = Assert.IsType<ContentException>(load.Task.Exception!.InnerException).Message;
        Assert.StartsWith($"scenes/Bad.json: {place}", error);
        Assert.Contains(name, error);
        // The child goes on where it was.
        Assert.Same(before, Assert.Single(Scenes.All));
    }

    [Fact]
    public void Of_several_loads_in_a_frame_only_the_last_is_built()
    {
        Asset("scenes/A.json", """[ { "name": "a" } ]""");
        Asset("scenes/B.json", """[ { "name": "b" } ]""");
        Assert.Throws<FileNotFoundException>(() => Scenes.Load("C"));
        Clock.Scale = 0.5f;
        var first = Scenes.Load("A");
        Scenes.Load("B");
        Frames();
        Assert.Null(first.Task.Result);
        Assert.Equal("B", Assert.Single(Scenes.All).Name);
        Assert.Equal(1, Clock.Scale);
        Scenes.Load("A", SceneMode.Additive);
        Frames();
        Assert.Equal(["B", "A"], Scenes.All.Select(s => s.Name));
    }
}
