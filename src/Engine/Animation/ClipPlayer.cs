namespace Pexil.Engine;

/// <summary>A clip on one player: where it stands and how it runs.</summary>
public sealed class ClipState
{
    private readonly ClipBinding binding;

    internal ClipState(SceneObject owner, string name, AnimationClip clip) => (Name, Clip, Wrap, binding) = (name, clip, clip.Wrap, new(owner, clip));

    public string Name { get; }
    public AnimationClip Clip { get; }
    public float Time { get; set; }
    public float Speed { get; set; } = 1;
    public bool IsEnabled { get; set; }

    /// <summary>The default is the clip's own.</summary>
    public WrapMode Wrap { get; set; }

    internal WrapMode EffectiveWrap => Wrap == WrapMode.Default ? Clip.Wrap : Wrap;

    public float Length => Clip.Length;
    public float NormalizedTime
    {
        get => Length == 0 ? 0 : Time / Length;
        set => Time = value * Length;
    }

    internal void Apply() => binding.Apply(AnimationClip.Fold(Time, Length, EffectiveWrap));
}

/// <summary>Plays named clips on its object. A clip that ends by itself leaves its last pose, and its time returns to 0.</summary>
public sealed class ClipPlayer : Component, IAnimated
{
    private readonly List<ClipState> states = [];

    [Stored] private List<AnimationClip> clips = [];

    /// <summary>Plays when the object first wakes, if <see cref="PlaysAtOnce"/>.</summary>
    public AnimationClip? DefaultClip;

    public bool PlaysAtOnce = true;

    /// <summary>The tracks of all its clips together, which <see cref="PackRules"/> limits.</summary>
    internal int TrackCount => clips.Sum(static c => c.Tracks.Length) + (DefaultClip?.Tracks.Length ?? 0);

    /// <summary>A clip came to its end or was stopped.</summary>
    public event Action<ClipState>? Stopped;

    public IReadOnlyList<ClipState> States
    {
        get
        {
            Prepare();
            return states;
        }
    }

    public ClipState? this[string name] => States.FirstOrDefault(s => s.Name == name);

    public bool IsPlaying => states.Exists(static s => s.IsEnabled);

    public bool IsPlayingClip(string name) => states.Exists(s => s.IsEnabled && s.Name == name);

    public ClipState Add(AnimationClip clip, string? name = null)
    {
        name ??= clip.Name;
        if (this[name] is { } old) states.Remove(old);
        var state = new ClipState(Owner, name, clip);
        states.Add(state);
        // Copies of this object have it too.
        if (name == clip.Name && !clips.Contains(clip)) clips.Add(clip);
        return state;
    }

    /// <summary>Plays one clip from where it stands and stops all others; without a name the default one.</summary>
    public bool Play(string? name = null)
    {
        var next = name ?? DefaultClip?.Name;
        if (next is null) return false;
        if (this[next] is not { } state)
        {
            Report.Warning("{0}: it has no clip '{1}'", Report.PlaceOf(this), next);
            return false;
        }

        foreach (var other in states)
            if (other != state) End(other);
        state.IsEnabled = true;
        return true;
    }

    public void Stop(string? name = null)
    {
        foreach (var state in states.ToArray())
            if (name is null || state.Name == name) End(state);
    }

    /// <summary>Takes the pose of all enabled clips now.</summary>
    public void Sample()
    {
        foreach (var state in states)
            if (state.IsEnabled) state.Apply();
    }

    protected internal override void Wake()
    {
        Animations.Add(this);
        if (PlaysAtOnce && DefaultClip is not null) Play();
    }

    void IAnimated.Advance(float seconds)
    {
        for (var i = 0; i < states.Count; i++)
        {
            var state = states[i];
            // Loops stand still behind a veil, but one that has just begun takes its first pose.
            if (!state.IsEnabled || state.Time != 0 && state.EffectiveWrap is WrapMode.Loop or WrapMode.PingPong && Veil.Covers(Transform)) continue;
            var timeBefore = state.Time;
            state.Time += seconds * state.Speed;
            state.Apply();
            Animations.Call(Owner, state.Clip, timeBefore, state.Time, state.EffectiveWrap);
            var isOver = state.EffectiveWrap is WrapMode.Default or WrapMode.Once && (state.Speed >= 0 ? state.Time >= state.Length : state.Time <= 0);
            if (isOver && state.IsEnabled) End(state);
        }
    }

    private void End(ClipState state)
    {
        if (!state.IsEnabled) return;
        state.IsEnabled = false;
        state.Time = 0;
        Stopped?.Invoke(state);
    }

    private void Prepare()
    {
        if (states.Count == 0)
            foreach (var clip in clips) states.Add(new(Owner, clip.Name, clip));
        if (DefaultClip is not null && !states.Exists(s => s.Name == DefaultClip.Name)) states.Add(new(Owner, DefaultClip.Name, DefaultClip));
    }
}
