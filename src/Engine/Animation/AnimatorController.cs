using Newtonsoft.Json.Linq;

namespace Pexil.Engine;

/// <summary>
/// The states of an animated figure, by layer, and what leads from one to the next. One file serves many animators.
/// </summary>
public sealed class AnimatorController : EngineObject
{
    internal sealed record Transition(string To, string Condition);

    internal sealed class State(string layer, string name, string tag, AnimationClip? clip, float speed, float blend, Transition[] transitions)
    {
        public string Name => name;
        public string Tag => tag;
        public AnimationClip? Clip => clip;
        public float Speed => speed;
        public float Blend => blend;
        public Transition[] Transitions => transitions;
        public int Hash { get; } = Animator.HashOf($"{layer}.{name}");
    }

    internal sealed record Layer(string Name, State Start, Dictionary<string, State> States, Transition[] FromAnyState);

    internal Layer[] Layers { get; private init; } = [];

    /// <summary>The parameters with their defaults; a trigger is one that a transition uses up.</summary>
    internal (Variable Default, bool IsTrigger)[] Parameters { get; private init; } = [];

    /*
        { "parameters": { "Wave": "trigger", "Idle": false, "Talk": 0 },
          "layers": { "Base Layer": {
              "any": { "Waving": "Wave" },
              "states": {
                "Idle":   { "clip": "friend/idle", "tag": "Idle_Cat" },
                "Waving": { "clip": "friend/wave", "blend": 0.2, "to": { "Idle": "end" } } } } } }

        The first state is where a layer starts. A condition is a formula over the parameters; "end" holds when the clip has
        run through once, "time" counts its passes. "blend" is how many seconds the way into a state takes.
    */
    internal static AnimatorController? Load(string address)
    {
        if (Assets.File("animations", address) is not { } file) return null;
        if (SceneFiles.Parse(file) is not JObject json || json["layers"] is not JObject layers) return null;

        ContentException.CheckKeys(file, address, json, "an animator", "parameters", "layers");
        var parameters = new List<(Variable, bool)>();
        foreach (var (name, value) in json["parameters"] as JObject ?? [])
        {
            var isTrigger = value!.Type == JTokenType.String;
            if (isTrigger && (string?)value != "trigger") throw ContentException.At(file, name, value, "a parameter is a number, true, false or \"trigger\"");
            parameters.Add((new(name, isTrigger ? Value.Of(false) : Value.From(((JValue)value).Value)), isTrigger));
        }

        var controller = new AnimatorController
        {
            Name = Path.GetFileName(address),
            Parameters = [.. parameters],
            Layers = [.. layers.Properties().Select(l => ReadLayer(file, l.Name, (JObject)l.Value))],
        };
        controller.Check(file);
        return controller;
    }

    private static Layer ReadLayer(string file, string layer, JObject json)
    {
        ContentException.CheckKeys(file, layer, json, "a layer", "any", "states");
        var states = new Dictionary<string, State>();
        foreach (var (name, value) in json["states"] is JObject { Count: > 0 } all ? all : throw ContentException.At(file, layer, json, "a layer needs states"))
        {
            var place = $"{layer}.{name}";
            var s = ContentException.Expect<JObject>(file, place, value);
            ContentException.CheckKeys(file, place, s, "a state", "clip", "tag", "speed", "blend", "to");
            AnimationClip? clip = null;
            if ((string?)s["clip"] is { } address)
                clip = Assets.Find<AnimationClip>(address) ?? throw ContentException.At(file, place, s, $"there is no clip '{address}'");
            states[name] = new(layer, name, (string?)s["tag"] ?? "", clip, (float?)s["speed"] ?? 1, (float?)s["blend"] ?? 0, ReadTransitions(file, place, s["to"]));
        }

        return new(layer, states.Values.First(), states, ReadTransitions(file, layer, json["any"]));
    }

    private static Transition[] ReadTransitions(string file, string place, JToken? json) =>
        [.. ContentException.Expect<JObject>(file, place, json).Properties().Select(p => new Transition(p.Name, (string)p.Value!))];

    private void Check(string file)
    {
        foreach (var layer in Layers)
        {
            foreach (var (from, transition) in layer.States.Values.SelectMany(s => s.Transitions.Select(t => (s.Name, t))).Concat(layer.FromAnyState.Select(t => ("any", t))))
            {
                var place = $"{layer.Name}.{from}";
                if (!layer.States.ContainsKey(transition.To)) throw new ContentException(file, place, $"there is no state '{transition.To}'");
                try
                {
                    new Animator.ParameterSet(this).Parse(transition.Condition);
                }
                catch (FormatException e)
                {
                    throw new ContentException(file, place, e.Message);
                }
            }

            var reached = new HashSet<string> { layer.Start.Name };
            foreach (var transition in layer.FromAnyState) reached.Add(transition.To);
            for (var countBefore = 0; countBefore != reached.Count;)
            {
                countBefore = reached.Count;
                foreach (var name in reached.ToArray())
                    foreach (var transition in layer.States[name].Transitions) reached.Add(transition.To);
            }

            if (layer.States.Keys.FirstOrDefault(s => !reached.Contains(s)) is { } lost)
                throw new ContentException(file, $"{layer.Name}.{lost}", "no way leads to this state");
        }
    }
}
