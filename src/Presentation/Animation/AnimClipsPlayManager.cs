using System.Collections;

namespace Pexil.Presentation;

/// <summary>Plays clips on the objects that have them, each from a frame of its own, at its own speed and so many times.</summary>
public sealed class AnimClipsPlayManager : Component
{
    private const float FramesPerSecond = 60;

    public bool playIncludeInactive = true;
    public bool playAutomatic = true;

    /// <summary>Lets <see cref="scaleSpeed"/> change all starts and speeds.</summary>
    public bool useScaleSpeed;

    public float scaleSpeed = 1;
    public AnimationClipItem?[] animClipItems = [];

    private readonly List<AnimationClipItem> repeatClipItems = [];
    private bool isPlayMode;

    private IEnumerable<AnimationClipItem> ValidItems =>
        animClipItems.OfType<AnimationClipItem>().Where(item => item.clip.IsLive() && item.animation.IsLive());

    private float Pace => useScaleSpeed ? Math.Abs(scaleSpeed) : 1;

    protected override void Wake()
    {
        foreach (var player in Search.Objects(playIncludeInactive).SelectMany(o => o.GetAll<ClipPlayer>()))
            foreach (var item in animClipItems)
                if (item?.clip.Live() is { } clip && player[clip.Name] is not null) item.animation = player;
    }

    protected override void FirstFrame()
    {
        if (playAutomatic) StartPlayAnim();
    }

    protected override void Late()
    {
        if (isPlayMode && repeatClipItems.Count > 0) repeatClipItems.RemoveAll(static item => item.playStart && item.PlayedAll());
    }

    /// <summary>Starts the timetable; again only after <see cref="ResetPlayMode"/>.</summary>
    public void StartPlayAnim()
    {
        if (isPlayMode) return;
        isPlayMode = true;
        repeatClipItems.Clear();
        foreach (var item in ValidItems) StartRoutine(Play(item));
    }

    /// <summary>Stops what plays; clips that still wait for their frame start all the same.</summary>
    public void StopAllAnimations()
    {
        foreach (var item in ValidItems)
        {
            (item.playStart, item.playCounter) = (false, 1);
            item.animation!.Stop();
        }
    }

    public void ForbidPlayMode() => isPlayMode = true;

    public void ResetPlayMode() => isPlayMode = false;

    /// <summary>Seconds until the last clip has been played once at its usual speed.</summary>
    public float GetTotalAnimationLength() => ValidItems.Select(item => item.frameStart / FramesPerSecond + item.clip!.Length).DefaultIfEmpty().Max() / Pace;

    private IEnumerator Play(AnimationClipItem item)
    {
        yield return Wait.Seconds(item.frameStart / FramesPerSecond / Pace);
        if (!item.animation.IsLive()) yield break;
        item.animation[item.clip!.Name]!.Speed = useScaleSpeed ? scaleSpeed * item.speed : item.speed;
        (item.playStart, item.playCounter) = (true, 1);
        item.Start();
        if (item.repeat > 1) repeatClipItems.Add(item);
    }
}

/// <summary>One clip, and when and how it plays.</summary>
public sealed class AnimationClipItem
{
    public AnimationClip? clip;

    /// <summary>At 60 frames a second.</summary>
    public float frameStart;

    public float speed = 1;

    /// <summary>How often it plays in all.</summary>
    public int repeat = 1;

    internal ClipPlayer? animation;
    internal bool playStart;
    internal int playCounter = 1;

    /// <summary>Plays again once the last time is over; tells whether that was the last one.</summary>
    internal bool PlayedAll()
    {
        if (!animation.IsLive()) return true;
        if (animation.IsPlayingClip(clip!.Name)) return false;
        Start();
        return ++playCounter >= repeat;
    }

    internal void Start()
    {
        // A clip that runs backwards starts at its end: before its beginning there is nothing.
        if (animation![clip!.Name] is { Speed: < 0, Time: 0 } state) state.Time = state.Length;
        animation.Play(clip.Name);
    }
}
