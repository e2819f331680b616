namespace Pexil.Engine;

/// <summary>What an animator's layer is doing.</summary>
public readonly record struct AnimatorState(string Name, string Tag, int Hash, AnimationClip? Clip, float NormalizedTime)
{
    public float Length => Clip?.Length ?? 0;
}

/// <summary>Runs a controller over its object. A state that is entered blends from the pose that it finds.</summary>
public sealed class Animator : Component, IAnimated
{
    private AnimatorController? controller;
    private ParameterSet? parameters;
    private Layer[] layers = [];
    private Channel[] channels = [];
    private float[] pose = [];

    public float Speed { get; set; } = 1;

    [Stored]
    public AnimatorController? Controller
    {
        get => controller;
        set
        {
            if (controller == value) return;
            controller = value;
            parameters = null;
            if (HasWoken) Prepare();
        }
    }

    /// <summary>The hash by which a state is known: of its layer's name, a dot and its own.</summary>
    public static int HashOf(string path)
    {
        unchecked
        {
            return (int)path.Aggregate(2166136261u, static (hash, c) => (hash ^ c) * 16777619);
        }
    }

    // Parameters ----------------------------------------------------------------------------------------------------

    public IEnumerable<(Variable Default, bool IsTrigger)> Parameters => controller?.Parameters ?? [];

    public void Set<T>(string parameter, T value) => Need(parameter).Value = Value.From(value);
    public T Get<T>(string parameter) => Need(parameter).Value.To<T>()!;

    /// <summary>Sets a trigger, which stays set until a transition uses it, also while the animator is disabled.</summary>
    public void Trigger(string parameter) => Set(parameter, true);

    /// <summary>Gives every parameter its first value again.</summary>
    public void ResetParameters()
    {
        foreach (var (first, _) in Parameters) Need(first.Name).Value = first.Value;
    }

    private Variable Need(string parameter) =>
        PreparedParameters.Find(parameter) ?? throw new ArgumentException($"{this} has no parameter '{parameter}'");

    // States --------------------------------------------------------------------------------------------------------

    public AnimatorState Current(int layer = 0)
    {
        _ = PreparedParameters;
        return layer < layers.Length && layers[layer] is { State: { } state } l ? new(state.Name, state.Tag, state.Hash, state.Clip, l.Passes) : default;
    }

    /// <summary>Enters a state at a part of its length; an unknown one is an error.</summary>
    public void Play(string state, int layer = 0, float normalizedTime = 0)
    {
        _ = PreparedParameters;
        if (controller is null || layer >= layers.Length || !controller.Layers[layer].States.TryGetValue(state, out var found))
            throw new ArgumentException($"{this} has no state '{state}'");
        layers[layer].Enter(found, pose, blends: false);
        layers[layer].Passes = normalizedTime;
    }

    public void Play(int hash, int layer, float normalizedTime)
    {
        var state = controller?.Layers[layer].States.Values.FirstOrDefault(s => s.Hash == hash) ?? throw new ArgumentException($"{this} has no such state");
        Play(state.Name, layer, normalizedTime);
    }

    /// <summary>How the present state's clip goes on after its end: as the clip says, until this is written. The next state begins afresh.</summary>
    public WrapMode Wrap
    {
        get => PreparedParameters is not null && layers.Length > 0 ? layers[0].Wrap : WrapMode.Default;
        set
        {
            if (PreparedParameters is not null && layers.Length > 0) layers[0].Wrap = value;
        }
    }

    /// <summary>Moves on by so many seconds now; 0 takes the present pose.</summary>
    public void Advance(float seconds)
    {
        if (PreparedParameters is not { } parameterSet || layers.Length == 0) return;
        var waits = Array.TrueForAll(layers, static l => l.IsIdle) && Veil.Covers(Transform);
        foreach (var layer in layers) layer.Step(parameterSet, seconds * Speed, pose, Owner);
        if (waits) return;

        Span<float> values = stackalloc float[channels.Length];
        for (var i = 0; i < channels.Length; i++) values[i] = channels[i].Rest;
        foreach (var layer in layers) layer.Pose(values);
        for (var i = 0; i < channels.Length; i++)
        {
            // An unmoved value is left alone, so that others may move it.
            if (values[i] == pose[i]) continue;
            pose[i] = values[i];
            channels[i].Set(values[i]);
        }
    }

    protected internal override void Wake()
    {
        Animations.Add(this);
        // Not Prepare(): parameters that were set before the object woke would be lost.
        _ = PreparedParameters;
    }

    private ParameterSet PreparedParameters
    {
        get
        {
            if (parameters is null) Prepare();
            return parameters!;
        }
    }

    private void Prepare()
    {
        parameters = new(controller);
        for (var i = 0; i < channels.Length; i++) channels[i].Set(channels[i].Rest);
        var channelNumbers = new Dictionary<(string, string), int>();
        var foundChannels = new List<Channel>();
        foreach (var track in controller?.Layers.SelectMany(l => l.States.Values).SelectMany(s => s.Clip?.Tracks ?? []) ?? [])
        {
            if (channelNumbers.ContainsKey((track.Path, track.Property))) continue;
            if (Channel.Find(Owner, track) is not { } channel)
            {
                channelNumbers[(track.Path, track.Property)] = -1;
                continue;
            }

            channelNumbers[(track.Path, track.Property)] = foundChannels.Count;
            foundChannels.Add(channel);
        }

        channels = [.. foundChannels];
        pose = [.. foundChannels.Select(c => c.Rest)];
        layers = [.. controller?.Layers.Select(l => new Layer(l, parameters, channelNumbers)) ?? []];
    }

    /// <summary>The parameters of one animator.</summary>
    internal sealed class ParameterSet(AnimatorController? controller)
    {
        private readonly Dictionary<string, Variable> variables = controller?.Parameters.ToDictionary(p => p.Default.Name, p => p.Default.Copy()) ?? [];
        private readonly Variable end = new("end", Value.Of(false)), time = new("time", Value.Of(0.0));

        public Variable? Find(string name) => variables.GetValueOrDefault(name);

        /// <summary>The formula and the triggers that it uses up.</summary>
        public (Expression If, Variable[] Triggers) Parse(string condition)
        {
            var triggers = new List<Variable>();
            var formula = Expression.Parse(condition, name =>
            {
                if (name == "end") return end;
                if (name == "time") return time;
                var variable = Find(name);
                if (variable is not null && controller!.Parameters.Any(p => p.IsTrigger && p.Default.Name == name)) triggers.Add(variable);
                return variable;
            });
            return (formula, [.. triggers]);
        }

        public void SetPasses(float passes)
        {
            end.Value = Value.Of(passes >= 1 - 1e-4f);
            time.Value = Value.Of((double)passes);
        }
    }

    private sealed class Layer
    {
        private sealed record Transition(AnimatorController.State To, Expression If, Variable[] Triggers);

        private readonly Dictionary<AnimatorController.State, Transition[]> transitions = [];
        private readonly Dictionary<AnimatorController.State, (int Channel, Curve Curve)[]> tracks = [];
        private readonly Transition[] fromAnyState;
        private readonly int[] movedChannels;
        private readonly float[] blendStart;
        private float blendLeft, blend;
        private bool isShown;

        public Layer(AnimatorController.Layer plan, ParameterSet parameters, Dictionary<(string, string), int> channels)
        {
            foreach (var state in plan.States.Values)
            {
                transitions[state] = ReadTransitions(state.Transitions);
                tracks[state] = [.. (state.Clip?.Tracks ?? []).Select(t => (channels[(t.Path, t.Property)], t.Curve)).Where(t => t.Item1 >= 0)];
            }

            fromAnyState = ReadTransitions(plan.FromAnyState);
            movedChannels = [.. tracks.Values.SelectMany(t => t).Select(t => t.Channel).Distinct()];
            blendStart = new float[channels.Count];
            State = plan.Start;

            Transition[] ReadTransitions(AnimatorController.Transition[] plans) => [.. plans.Select(t =>
            {
                var (formula, triggers) = parameters.Parse(t.Condition);
                return new Transition(plan.States[t.To], formula, triggers);
            })];
        }

        public AnimatorController.State State { get; private set; }

        /// <summary>How often the clip has run through; the fraction is the present pass.</summary>
        public float Passes { get; set; }

        public WrapMode Wrap
        {
            get => field == WrapMode.Default ? State.Clip?.Wrap ?? WrapMode.Default : field;
            set;
        }

        /// <summary>The layer has shown its pose, and its clip loops or has ended: behind a <see cref="Veil"/> it needs no new one.</summary>
        public bool IsIdle => isShown && blendLeft <= 0 && (State.Clip is null || Passes >= 1 || Wrap is WrapMode.Loop or WrapMode.PingPong);

        public void Enter(AnimatorController.State next, float[] pose, bool blends)
        {
            State = next;
            Wrap = WrapMode.Default;
            Passes = 0;
            isShown = false;
            blend = blendLeft = blends ? next.Blend : 0;
            if (blend > 0) pose.CopyTo(blendStart, 0);
        }

        public void Step(ParameterSet parameters, float seconds, float[] pose, SceneObject owner)
        {
            var clip = State.Clip;
            var length = clip?.Length ?? 0;
            var passesBefore = Passes;
            Passes += length > 0 ? seconds * State.Speed / length : seconds;
            blendLeft = Math.Max(0, blendLeft - Math.Abs(seconds));
            if (clip is not null) Animations.Call(owner, clip, passesBefore * length, Passes * length, Wrap);

            parameters.SetPasses(Passes);
            if ((Choose(fromAnyState) ?? Choose(transitions[State])) is not { } transition) return;
            // A state that is left before any time has passed makes its first calls, too.
            if (clip is not null && Passes == 0) Animations.Call(owner, clip, 0, float.Epsilon, Wrap);
            foreach (var trigger in transition.Triggers) trigger.Value = Value.Of(false);
            Enter(transition.To, pose, blends: true);
        }

        private Transition? Choose(Transition[] choices)
        {
            foreach (var transition in choices)
                if (transition.To != State && transition.If.Get().IsTrue) return transition;
            return null;
        }

        /// <summary>Writes this layer's pose over that of the layers before it.</summary>
        public void Pose(Span<float> values)
        {
            isShown = true;
            if (State.Clip is { } clip)
            {
                var time = AnimationClip.Fold(Passes * clip.Length, clip.Length, Wrap);
                foreach (var (channel, curve) in tracks[State]) values[channel] = curve.At(time);
            }

            if (blendLeft <= 0) return;
            var progress = 1 - Ease.InOutSine.At(blendLeft / blend);
            foreach (var channel in movedChannels) values[channel] = blendStart[channel] + (values[channel] - blendStart[channel]) * progress;
        }
    }
}
