using System.Collections;

namespace Pexil.CrossPromo;

/// <summary>One clip of a component that may have several. Once it is gone it does nothing.</summary>
public sealed class PromoAnimationClip(ClipPlayer? animation, string clipName) : IPromoAnimationItem
{
    private bool _disabled;

    public bool isPlaying { get; private set; }

    private ClipState? Clip
    {
        get
        {
            var clip = _disabled || !animation.IsLive() ? null : animation[clipName];
            _disabled = clip is null;
            return clip;
        }
    }

    public float GetClipLength() => Clip?.Length ?? 0;

    public void SetFirstFrame()
    {
        if (Clip is not null) animation!.SetFirstFrameOfAnimation(clipName);
    }

    public void Stop()
    {
        if (isPlaying && Clip is not null) animation!.Stop();
        isPlaying = false;
    }

    public void Release() => isPlaying = false;

    public IEnumerator SetFirstFrameAsync()
    {
        if (Clip is null) yield break;
        animation!.SetFirstFrameOfAnimation(clipName);
        yield return Wait.EndOfFrame();
    }

    public IEnumerator SetLastFrameAsync()
    {
        if (Clip is null) yield break;
        animation!.SetLastFrameOfAnimation(clipName);
        yield return Wait.EndOfFrame();
    }

    public IEnumerator PlayAsync()
    {
        if (Clip is not { } clip) yield break;
        isPlaying = true;
        // A pose may have left it at its end.
        clip.Time = 0;
        animation!.Play(clipName);
        yield return () => !animation.IsLive() || !animation.IsPlaying;
        isPlaying = false;
    }
}
