namespace Pexil.Presentation;

/// <summary>One handle for an object's animation, whether a clip player or an animator moves it. Made per use, and owns nothing.</summary>
public abstract class AnimBasic
{
    /// <summary>False when the handle took what was playing.</summary>
    public bool AnimWasSpecified { get; protected init; }

    /// <summary>The clip or state; empty when the handle cannot be used.</summary>
    public string AnimName { get; protected init; } = "";

    /// <summary>Seconds of one pass.</summary>
    public abstract float Length { get; }

    public abstract AnimationClip? CurrentClip { get; }
    public abstract Transform Transform { get; }
    public abstract SceneObject SceneObject { get; }
    public abstract bool IsPlaying { get; }

    /// <summary>1 is normal, a negative one runs backwards.</summary>
    public abstract float Speed { get; set; }

    /// <summary>Passes a second.</summary>
    public abstract float NormalizedSpeed { get; set; }

    /// <summary>Seconds since the start.</summary>
    public abstract float Time { get; set; }

    /// <summary>0 is the start, 1 the end.</summary>
    public abstract float NormalizedTime { get; set; }

    /// <summary>Writing it keeps the pose that is seen.</summary>
    public abstract WrapMode WrapMode { get; set; }

    public abstract bool Enabled { get; set; }

    /// <summary>From the start, or backwards from the end. With <paramref name="speedIsTime"/> the speed counts passes a second.</summary>
    public abstract void Play(float animSpeed, bool speedIsTime);

    public abstract void Stop();

    /// <summary>Poses the object at once, at the animation's present time.</summary>
    public abstract void ApplyPose();

    /// <summary>Null when the object has no such animation. Without a name it takes the one that plays.</summary>
    public static AnimBasic? Create(SceneObject? sceneObject, string? animName)
    {
        if (!sceneObject.IsLive())
        {
            Report.Error("Attempt to get \"{0}\" animation state of null object", animName);
            return null;
        }

        AnimBasic? anim = sceneObject.Get<ClipPlayer>() is { } player ? new AnimOld(player, animName)
            : sceneObject.Get<Animator>() is { } animator ? new AnimNew(animator, animName) : null;
        if (anim is null && Device.IsDevelopment) Report.Error("anim {0}: object {1} has no Animation or Animator component!", animName, sceneObject.Name);
        return anim is { AnimName: not "" } ? anim : null;
    }

    public bool IsActive => SceneObject is { IsDestroyed: false, IsActive: true } && Enabled;

    /// <summary>The time folded into one pass.</summary>
    public float WrapAnimTime()
    {
        var mode = WrapMode == WrapMode.Default ? CurrentClip?.Wrap ?? WrapMode.Default : WrapMode;
        return AnimationClip.Fold(Time, Length, mode);
    }
}
