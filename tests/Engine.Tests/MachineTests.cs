namespace Pexil.Engine.Tests;

public class MachineTests : GameTest
{
    private static readonly List<string> Log = [];

    public MachineTests() => Log.Clear();

    public class Note : MachineAction
    {
        public In<string> Text = new();
        public bool Stays;
        public MachineEvent First, Then;

        public override void OnEnter()
        {
            Log.Add(Text.Value!);
            if (!Stays) Finish();
            Raise(First);
            Raise(Then);
        }

        public override void OnUpdate() => Log.Add($"{Text.Value}.update");
        public override void OnExit() => Log.Add($"{Text.Value}.exit");
    }

    private StateMachine Run(string json, Action<StateMachine>? prepare = null)
    {
        Asset("machines/globals.json", """{ "Boxes": 2 }""");
        Asset("machines/test.json", json);
        var machine = new SceneObject("o").Add<StateMachine>();
        machine.Graph = Assets.Need<MachineGraph>("test");
        prepare?.Invoke(machine);
        return machine;
    }

    [Fact]
    public void Instant_states_follow_each_other_in_one_step_and_variables_carry_over()
    {
        var machine = Run("""
            { "variables": { "n": 0, "text": "a", "place": [1, 2, 3], "half": 0.5 },
              "states": [
                { "name": "Start", "actions": [ { "Set": { "n": "n + 1", "@Boxes": "@Boxes - 1" } }, { "Test": { "if": "n < 3", "send": "AGAIN" } } ],
                  "on": { "AGAIN": "Back", "done": "Sum" } },
                { "name": "Back", "actions": [ { "Note": "$text" } ], "on": { "done": "Start" } },
                { "name": "Sum", "actions": [ { "Set": { "text": "text + '_' + n", "place": "place * 2 + [0, 1, 0]", "half": "half / 2" } } ] } ] }
            """, m => m.Set("text", "b"));
        Assert.Equal("", machine.State);
        Frames();
        Assert.Equal("Sum", machine.State);
        Assert.Equal(["b", "b.exit", "b", "b.exit"], Log);
        Assert.Equal("b_3", machine.Get<string>("text"));
        Assert.Equal(new Vector3(2, 5, 6), machine.Get<Vector3>("place"));
        Assert.Equal(0.25f, machine.Get<float>("half"));
        Assert.Equal(-1, Globals.Get<int>("Boxes"));
    }

    [Fact]
    public void Events_are_answered_in_order_after_the_call_that_sends_them()
    {
        var machine = Run("""
            { "states": [
                { "name": "A", "actions": [ { "Note": { "Text": "one", "First": "HIT", "Then": "MISS", "Stays": true } }, { "Note": "never" } ],
                  "on": { "HIT": "B", "MISS": "A" } },
                { "name": "B", "actions": [ { "Note": { "Text": "two", "Stays": true } } ], "on": { "END": "C" } },
                { "name": "C", "actions": [ { "Note": { "Text": "three", "Stays": true } } ] } ] }
            """);
        machine.Send("HIT");
        Frames();
        Assert.Equal("B", machine.State);
        Assert.Equal(["one", "one.exit", "two"], Log);
        Frames();
        machine.Send("UNKNOWN");
        machine.IsEnabled = false;
        machine.Send("END");
        Assert.Equal("B", machine.State);
        machine.IsEnabled = true;
        Machines.SendAll("END");
        Assert.Equal("C", machine.State);
        machine.Graph = Assets.Need<MachineGraph>("test");
        Frames();
        machine.Owner.Destroy();
        Frames();
        Assert.Equal(["two.update", "two.exit", "three", "three.exit", "one", "one.exit", "two", "two.exit"], Log[3..]);
    }

    [Fact]
    public void An_object_is_moved_counted_and_handed_on()
    {
        var parent = new SceneObject("parent");
        parent.Transform.LocalPosition = new(100, 0, 0);
        var machine = Run("""
            { "variables": { "parent": null, "child": null, "count": 0, "at": [0, 0, 0] },
              "states": [
                { "name": "Move", "actions": [
                    { "Parent": { "of": "self", "to": "parent" } }, { "Place": { "of": "self", "position": [5, 0, 0], "axes": "x" } },
                    { "Count": { "of": "parent", "to": "count" } }, { "Child": { "of": "parent", "to": "child" } },
                    { "Tween": { "of": "self", "position": [0, 60, 0], "by": true, "seconds": 0.1 } }, { "Wait": 0.05 } ],
                  "on": { "done": "Look" } },
                { "name": "Look", "actions": [ { "Read": { "of": "child", "position": "at" } } ] } ] }
            """, m => m.Set("parent", parent));
        Frames(3);
        Assert.Equal("Move", machine.State);
        Frames(5);
        Assert.Equal("Look", machine.State);
        Assert.Equal((1, machine.Owner), (machine.Get<int>("count"), machine.Get<SceneObject>("child")));
        Assert.Equal(new Vector3(5, 60, 0), machine.Get<Vector3>("at"));
        Assert.Equal(-95, machine.Transform.LocalPosition.X);
    }

    /// <summary>Sends an event when a finger begins on the object.</summary>
    public class Grabbed : MachineAction
    {
        public MachineEvent Then;

        public override void OnUpdate()
        {
            foreach (var touch in Touches.All)
                if (touch.Phase == TouchPhase.Began && Hits.First3D(Camera.Main!.RayAt(touch.Position))?.Owner == Owner) Raise(Then);
        }
    }

    /// <summary>Moves the object with the finger until that lifts.</summary>
    public class Carried : MachineAction
    {
        public override void OnUpdate()
        {
            if (Touches.Count > 0) Owner.Transform.Position = Camera.Main!.ToWorld(Touches.All[0].Position, 100);
            if (Touches.Count == 0 || !Touches.All[0].IsDown) Finish();
        }
    }

    private const string Ball = """
        { "variables": { "home": [0, 0, 0], "at": [0, 0, 0] },
          "states": [
            { "name": "Begin", "actions": [ { "Read": { "of": "self", "position": "home" } } ], "on": { "done": "Lie" } },
            { "name": "Lie", "actions": [ { "Grabbed": "GRAB" } ], "on": { "GRAB": "Drag" } },
            { "name": "Drag", "actions": [ { "Carried": {} } ], "on": { "done": "Drop" } },
            { "name": "Drop", "actions": [ { "Read": { "of": "self", "position": "at" } }, { "Test": { "if": "at.x > 80 and at.x < 120", "send": "HIT" } } ],
              "on": { "HIT": "In", "done": "Return" } },
            { "name": "Return", "actions": [ { "Tween": { "of": "self", "position": "home", "seconds": 0.2 } } ], "on": { "done": "Lie" } },
            { "name": "In", "actions": [ { "Place": { "of": "self", "position": [100, 0, 0] } }, { "Send": "IN" } ] } ] }
        """;

    private const string Basket = """
        { "states": [
            { "name": "Open", "on": { "IN": "Count" } },
            { "name": "Count", "actions": [ { "Set": { "@Boxes": "@Boxes - 1" } }, { "Test": { "if": "@Boxes > 0", "send": "MORE" } } ], "on": { "MORE": "Open", "done": "Full" } },
            { "name": "Full" } ] }
        """;

    [Fact]
    public void A_small_game_is_played_with_a_finger_from_start_to_end()
    {
        Asset("machines/ball.json", Ball);
        Asset("machines/basket.json", Basket);
        Asset("machines/globals.json", """{ "Boxes": 2 }""");
        Asset("scenes/Yard.json", """
            [ { "name": "camera", "tag": "MainCamera", "position": [0, 0, -100], "Camera": { "HalfHeight": 360 } },
              { "name": "basket", "StateMachine": { "Graph": "basket" } },
              { "name": "red", "position": [-200, 0], "BoxCollider": { "Size": [60, 60, 0] }, "StateMachine": { "Graph": "ball" } },
              { "name": "blue", "position": [-300, 0], "BoxCollider": { "Size": [60, 60, 0] }, "StateMachine": { "Graph": "ball" } } ]
            """);
        var yard = Load("Yard");
        StateMachine Machine(string name) => yard.Roots.First(r => r.Name == name).Need<StateMachine>();
        void Drag(Vector2 from, Vector2 to)
        {
            var middle = Screen.Size / 2;
            Touches.Press(1, middle + from);
            Frames(2);
            for (var i = 1; i <= 10; i++)
            {
                Touches.Move(1, middle + Vector2.Lerp(from, to, i / 10f));
                Frames();
            }

            Touches.Release(1);
            Frames(2);
        }

        Frames(2);
        Drag(new(0, 200), new(100, 0));
        Assert.Equal(("Lie", "Lie", "Open"), (Machine("red").State, Machine("blue").State, Machine("basket").State));
        Drag(new(-210, 10), new(0, 90));
        Assert.Equal("Return", Machine("red").State);
        Seconds(0.3);
        Assert.Equal(("Lie", new Vector3(-200, 0, 0)), (Machine("red").State, Machine("red").Transform.Position));
        Drag(new(-200, 0), new(90, 20));
        Assert.Equal(("In", new Vector3(100, 0, 0), "Open"), (Machine("red").State, Machine("red").Transform.Position, Machine("basket").State));
        Drag(new(-300, 0), new(110, 0));
        Assert.Equal(("In", "Full"), (Machine("blue").State, Machine("basket").State));
    }

    [Fact]
    public void A_circle_without_time_stops_with_an_error()
    {
        var machine = Run("""
            { "states": [ { "name": "A", "actions": [ { "Note": "a" } ], "on": { "done": "B" } }, { "name": "B", "actions": [ { "Note": "b" } ], "on": { "done": "A" } } ] }
            """);
        Frames();
        Assert.False(machine.IsEnabled);
    }

    public static class Cat { public class Jump : MachineAction; }
    public static class Frog { public class Jump : MachineAction; }

    [Theory]
    [InlineData("""{ "name": "A", "actions": [ { "Fly": {} } ] }""", "A", "Fly")]
    [InlineData("""{ "name": "A", "actions": [ { "Frog.Jump": {} }, { "Jump": {} } ] }""", "A", "write Cat.Jump or Frog.Jump")]
    [InlineData("""{ "name": "A", "actions": [ "Wait" ] }""", "A", "one name")]
    [InlineData("""{ "name": "A", "on": { "GO": "Nowhere" } }""", "A", "Nowhere")]
    [InlineData("""{ "name": "A", "actions": { "Wait": 1 } }""", "A: actions", "a list")]
    [InlineData("""{ "name": "A", "on": [ "GO" ] }""", "A: on", "in braces")]
    [InlineData("""{ "name": "A", "actions": [ { "Set": "n" } ] }""", "A: Set", "in braces")]
    [InlineData("", "test", "needs states")]
    [InlineData("""{ "name": "A" }, { "name": "Dead" }""", "Dead", "no event leads")]
    [InlineData("""{ "name": "A", "actions": [ { "Set": { "n": 1 } } ] }""", "A: Set", "n")]
    [InlineData("""{ "name": "A", "actions": [ { "Set": { "@None": 1 } } ] }""", "A: Set", "@None")]
    [InlineData("""{ "name": "A", "actions": [ { "Wait": { "secs": 1 } } ] }""", "A: Wait", "secs")]
    [InlineData("""{ "name": "A", "actions": [ { "Wait": { "seconds": 1, "Seconds": 2 } } ] }""", "A: Wait", "a second time")]
    [InlineData("""{ "name": "A", "actions": [ { "Test": { "if": "1 >", "send": "A" } } ], "on": { "A": "A" } }""", "A: Test", "missing")]
    [InlineData("""{ "name": "A", "actions": [ { "Test": { "if": true, "send": "HIT" } } ] }""", "A", "HIT")]
    [InlineData("""{ "name": "A", "actions": [ { "Send": { "event": "self" } } ] }""", "A: Send", "$self")]
    public void A_mistake_in_a_graph_is_named(string states, string place, string what)
    {
        var error = Assert.Throws<ContentException>(() => Run($$"""{ "states": [ {{states}} ] }""")).Message;
        Assert.StartsWith($"machines/test.json: {place}", error);
        Assert.Contains(what, error);
    }
}
