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
                { "name": "C" } ] }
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
        Assert.Equal(["two.update", "two.exit"], Log[3..]);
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

    [Fact]
    public void A_circle_without_time_stops_with_an_error()
    {
        var machine = Run("""
            { "states": [ { "name": "A", "actions": [ { "Note": "a" } ], "on": { "done": "B" } }, { "name": "B", "actions": [ { "Note": "b" } ], "on": { "done": "A" } } ] }
            """);
        Frames();
        Assert.False(machine.IsEnabled);
    }

    [Theory]
    [InlineData("""{ "name": "A", "actions": [ { "Fly": {} } ] }""", "A", "Fly")]
    [InlineData("""{ "name": "A", "on": { "GO": "Nowhere" } }""", "A", "Nowhere")]
    [InlineData("""{ "name": "A" }, { "name": "Dead" }""", "Dead", "no event leads")]
    [InlineData("""{ "name": "A", "actions": [ { "Set": { "n": 1 } } ] }""", "A: Set", "n")]
    [InlineData("""{ "name": "A", "actions": [ { "Set": { "@None": 1 } } ] }""", "A: Set", "@None")]
    [InlineData("""{ "name": "A", "actions": [ { "Wait": { "secs": 1 } } ] }""", "A: Wait", "secs")]
    [InlineData("""{ "name": "A", "actions": [ { "Test": { "if": "1 >", "send": "A" } } ], "on": { "A": "A" } }""", "A: Test", "missing")]
    [InlineData("""{ "name": "A", "actions": [ { "Test": { "if": true, "send": "HIT" } } ] }""", "A", "HIT")]
    public void A_mistake_in_a_graph_is_named(string states, string place, string what)
    {
        var error = Assert.Throws<ContentException>(() => Run($$"""{ "states": [ {{states}} ] }""")).Message;
        Assert.StartsWith($"test.json: {place}", error);
        Assert.Contains(what, error);
    }
}
