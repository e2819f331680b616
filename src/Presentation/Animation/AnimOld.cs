namespace Pexil.Presentation;

/// <summary>Drives one clip of a clip player.</summary>
public sealed class AnimOld : AnimBasic
{
    private readonly ClipState? state;

    public AnimOld(ClipPlayer animation, string? animName)
    {
        Animation = animation;
        AnimWasSpecified = !string.IsNullOrEmpty(animName);
        var name = AnimWasSpecified ? animName! : animation.States.FirstOrDefault(s => s.IsEnabled)?.Name ?? "";
        if (name == "") return;
        state = animation[name];
        // A clip that the object lacks may be among the assets, for all objects.
        if (state is null && Assets.Find<AnimationClip>(name) is { } shared) state = animation.Add(shared, name);
        if (state is not null) AnimName = name;
    }

    public ClipPlayer Animation { get; }
    public ClipState State => state ?? throw new InvalidOperationException($"{Animation} has no such clip");

    public override float Length => State.Length;
    public override AnimationClip? CurrentClip => State.Clip;
    public override Transform Transform => Animation.Transform;
    public override SceneObject SceneObject => Animation.Owner;
    public override bool IsPlaying => Animation is { IsDestroyed: false, IsPlaying: true };
    public override float Speed { get => State.Speed; set => State.Speed = value; }
    public override float NormalizedSpeed { get => Length == 0 ? 0 : Speed / Length; set => Speed = value * Length; }
    public override float Time { get => State.Time; set => State.Time = value; }
    public override float NormalizedTime { get => State.NormalizedTime; set => State.NormalizedTime = value; }
    public override bool Enabled { get => Animation.IsEnabled; set => Animation.IsEnabled = value; }

    public override WrapMode WrapMode
    {
        get => State.Wrap;
        set
        {
            var time = WrapAnimTime();
            State.Wrap = value;
            Time = time;
        }
    }

    public override void Play(float animSpeed, bool speedIsTime)
    {
        Speed = speedIsTime ? Length * animSpeed : animSpeed;
        // Also forwards: a clip that is held at its end plays again.
        Time = Speed < 0 ? Length : 0;
        Animation.Play(AnimName);
    }

    public override void Stop() => Animation.Stop(AnimName);

    public override void ApplyPose()
    {
        // Only enabled clips make up the pose.
        var wasEnabled = State.IsEnabled;
        State.IsEnabled = true;
        Animation.Sample();
        State.IsEnabled = wasEnabled;
    }
}
