using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>
/// States, their actions, and the events that lead from one to another. Parsed once, shared by all machines that run it.
/// </summary>
public sealed class MachineGraph : EngineObject
{
    internal sealed record State(string Name, ActionPlan[] Actions, Dictionary<string, string> On);

    internal const string Done = "done";

    internal IReadOnlyList<State> States { get; private init; } = [];
    internal Dictionary<string, string> OnAny { get; private init; } = [];
    internal IReadOnlyList<Variable> Variables { get; private init; } = [];
    internal string File { get; private init; } = "";

    /// <summary>All that some state answers.</summary>
    public IEnumerable<string> Events => States.SelectMany(s => s.On.Keys).Concat(OnAny.Keys);

    internal State? Find(string state) => States.FirstOrDefault(s => s.Name == state);

    /*
        { "variables": { "count": 0, "speed": 1.0, "name": "", "place": [0, 0, 0], "box": null },
          "states": [
            { "name": "Open", "on": { "Kaboom": "Count" } },
            { "name": "Count",
              "actions": [ { "Set": { "count": "count - 1" } }, { "Test": { "if": "count > 0", "send": "MORE" } } ],
              "on": { "MORE": "Open", "done": "Full" } } ],
          "on": { "RESET": "Open" } }

        The first state is the start. "done" comes when all actions of a state have finished. A variable's value gives its kind;
        null is an object. In parameters a text is a formula; where a text is wanted, it is that text itself, or a variable after "$".
    */
    internal static MachineGraph? Load(string address) =>
        Assets.File("machines", address) is { } file ? Read((JObject)SceneFiles.Parse(file), file, Path.GetFileName(address)) : null;

    internal static MachineGraph Read(JObject json, string file, string name)
    {
        ContentException.CheckKeys(file, name, json, "a graph", "variables", "states", "on");
        var graph = new MachineGraph
        {
            Name = name,
            File = file,
            Variables = [.. ContentException.Expect<JObject>(file, "variables", json["variables"]).Properties().Select(p => new Variable(p.Name, ReadValue(file, p.Name, p.Value)))],
            OnAny = ReadTransitions(file, name, json["on"]),
            States = [.. (json["states"] is JArray { Count: > 0 } states ? states : throw new ContentException(file, name, "a graph needs states"))
                .Select(s => ReadState(file, s as JObject ?? throw ContentException.At(file, "states", s, "a state stands in braces")))],
        };
        graph.Check();
        return graph;
    }

    private static State ReadState(string file, JObject json)
    {
        var name = (string?)json["name"] ?? throw ContentException.At(file, "states", json, "a state needs a name");
        ContentException.CheckKeys(file, name, json, "a state", "name", "actions", "on");
        return new(name, [.. ContentException.Expect<JArray>(file, $"{name}: actions", json["actions"]).Select(a => ActionPlan.Read(file, name, a))], ReadTransitions(file, name, json["on"]));
    }

    private static Dictionary<string, string> ReadTransitions(string file, string state, JToken? json) =>
        ContentException.Expect<JObject>(file, $"{state}: on", json).Properties().ToDictionary(p => p.Name, p => (string)p.Value!);

    internal static Value ReadValue(string file, string place, JToken json) => json switch
    {
        JValue { Type: JTokenType.Null } => Value.OfObject(null),
        JValue { Value: string { Length: 7 or 9 } text } when text[0] == '#' => Value.Of(Color.Parse(text)),
        JValue plain => Value.From(plain.Value),
        JArray { Count: 2 } a when a[0].Type != JTokenType.String => Value.Of(new Vector2((float)a[0], (float)a[1])),
        JArray { Count: 3 } a when a[0].Type != JTokenType.String => Value.Of(new Vector3((float)a[0], (float)a[1], (float)a[2])),
        JArray a => Value.OfObject(a.Select(t => (string)t!).ToList()),
        _ => throw ContentException.At(file, place, json, "a variable is a number, a text, true or false, a vector, a list of texts or null"),
    };

    private void Check()
    {
        foreach (var sameNamed in States.GroupBy(s => s.Name).Where(g => g.Count() > 1)) throw Fault(sameNamed.Key, "there are two states of this name");
        foreach (var (from, on) in States.Select(s => (s.Name, s.On)).Append(("on", OnAny)))
            foreach (var (e, to) in on)
                if (Find(to) is null) throw Fault(from, $"'{e}' leads to '{to}', which is no state");

        foreach (var state in States)
        {
            if (state.On.ContainsKey(Done) && state.Actions.Length == 0) throw Fault(state.Name, "a state without actions is never done");
            foreach (var action in state.Actions)
                foreach (var sent in action.Events)
                    if (!state.On.ContainsKey(sent) && !OnAny.ContainsKey(sent)) throw Fault(state.Name, $"{action.Name} sends '{sent}', which this state does not answer");
        }

        if (Unreached().FirstOrDefault() is { } dead) throw Fault(dead, "no event leads to this state");
        // Binding every action to a first machine finds unknown variables now, and not in front of a child.
        var scope = new MachineScope(this, null);
        foreach (var state in States)
            foreach (var action in state.Actions) action.Make(this, state.Name, scope);
    }

    private IEnumerable<string> Unreached()
    {
        var reached = new HashSet<string>(OnAny.Values) { States[0].Name };
        var todo = new Queue<string>(reached);
        while (todo.TryDequeue(out var name))
            foreach (var to in Find(name)!.On.Values)
                if (reached.Add(to)) todo.Enqueue(to);
        return States.Select(s => s.Name).Where(s => !reached.Contains(s));
    }

    internal ContentException Fault(string state, string message) => new(File, state, message);

    /// <summary>The graph as a text that a person reads at a glance.</summary>
    public string Describe()
    {
        var text = new System.Text.StringBuilder();
        text.Append(Name).Append('\n');
        foreach (var state in States)
        {
            text.Append("  ").Append(state.Name);
            if (state.Actions.Length > 0) text.Append(": ").AppendJoin(", ", state.Actions.Select(a => a.Name));
            text.Append('\n');
            foreach (var (e, to) in state.On) text.Append("      ").Append(e).Append(" → ").Append(to).Append('\n');
        }

        foreach (var (e, to) in OnAny) text.Append("  from anywhere: ").Append(e).Append(" → ").Append(to).Append('\n');
        return text.ToString();
    }
}
