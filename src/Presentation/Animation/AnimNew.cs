namespace Pexil.Presentation;

/// <summary>Drives one state of an animator's first layer.</summary>
public sealed class AnimNew : AnimBasic
{
    private const string Layer = "Base Layer.";

    private readonly int hash;
    private WrapMode wrap;

    // As last read: the length stays known after the animator has gone on.
    private AnimatorState state;

    public AnimNew(Animator animator, string? animName)
    {
        Animator = animator;
        AnimWasSpecified = !string.IsNullOrEmpty(animName);
        AnimName = AnimWasSpecified ? animName! : animator.Current() is { Clip: not null } playing ? playing.Name : "";
        hash = Animator.HashOf(Layer + AnimName);
        ReadState();
        if (IsCurrent) wrap = animator.Wrap;
    }

    public Animator Animator { get; }

    public override float Length => state.Length;
    public override AnimationClip? CurrentClip => IsCurrent ? state.Clip : null;
    public override Transform Transform => Animator.Transform;
    public override SceneObject SceneObject => Animator.Owner;

    /// <summary>A loop counts as playing in its first pass only.</summary>
    public override bool IsPlaying
    {
        get
        {
            ReadState();
            return IsCurrent && (Speed >= 0 ? state.NormalizedTime < 1 : state.NormalizedTime > 0);
        }
    }

    /// <summary>The speed of the whole animator.</summary>
    public override float Speed { get => Animator.Speed; set => Animator.Speed = value; }

    public override float NormalizedSpeed { get => Length == 0 ? 0 : Speed / Length; set => Speed = value * Length; }
    public override float Time { get => NormalizedTime * Length; set => NormalizedTime = Length == 0 ? 0 : value / Length; }

    public override float NormalizedTime
    {
        get
        {
            ReadState();
            return state.NormalizedTime;
        }
        set
        {
            if (state.Name is null) return;
            var mode = Animator.Wrap;
            Animator.Play(state.Name, 0, value);
            Animator.Wrap = mode;
        }
    }

    /// <summary>Written before the state plays, it holds from then on; the clip itself, which others share, stays as it is.</summary>
    public override WrapMode WrapMode
    {
        get => IsCurrent ? Animator.Wrap : wrap;
        set
        {
            wrap = value;
            ReadState();
            if (!IsCurrent) return;
            var time = WrapAnimTime();
            Animator.Wrap = value;
            Time = time;
        }
    }

    public override bool Enabled { get => Animator.IsEnabled; set => Animator.IsEnabled = value; }

    public override void Play(float animSpeed, bool speedIsTime)
    {
        try
        {
            Animator.Play(AnimName);
            Animator.Advance(0);
        }
        catch (ArgumentException)
        {
            if (Device.IsDevelopment) Report.Error("Animation state '{0}' not found (object: '{1}')", AnimName, SceneObject.Name);
            return;
        }

        ReadState();
        WrapMode = wrap;
        Speed = speedIsTime ? animSpeed * Length : animSpeed;
        if (Speed < 0) Time = Length;
    }

    public override void Stop() => Speed = 0;

    public override void ApplyPose() => Animator.Advance(0);

    private bool IsCurrent => state.Hash == hash;

    private void ReadState() => state = Animator.Current();
}
