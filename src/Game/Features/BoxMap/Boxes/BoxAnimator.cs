namespace Pexil.Game;

/// <summary>The numbers are those of the animator's parameter.</summary>
public enum BoxAnimation { Stand = 0, Jump = 1, JumpSecond = 2, Open = 3 }

public sealed class BoxSoundsData : DataAsset
{
    public Dictionary<BoxAnimation, SerializedTune> AnimationSounds = [];

    public bool HasTuneFor(BoxAnimation animation) => AnimationSounds.TryGetValue(animation, out var tune) && tune.Clip is not null;
    public Tune GetTuneFor(BoxAnimation animation) => AnimationSounds[animation].Tune;
}

/// <summary>Plays a box's animations with their sounds, and returns to rest after each.</summary>
public sealed class BoxAnimator : NarvoSceneComponent
{
    private const BoxAnimation DefaultAnimation = BoxAnimation.Stand;
    private const string AnimationParameter = "Animation";

    private AudioService audioService = null!;
    private BoxSoundsData soundsData = null!;

    public Animator Animator = null!;

    /// <summary>Every animation is over within this time.</summary>
    public float OpenAnimationLenght = 1;

    [Inject]
    public void Construct(AudioService audioService, BoxSoundsData soundsData) => (this.audioService, this.soundsData) = (audioService, soundsData);

    public void PlayAnimation(BoxAnimation animation, Action? callback = null) => Play(animation, callback).Forget();

    public void SetAnimation(BoxAnimation animation) => Animator.Set(AnimationParameter, (int)animation);

    public void PlaySoundFor(BoxAnimation animation)
    {
        if (soundsData.HasTuneFor(animation)) audioService.Play(soundsData.GetTuneFor(animation));
    }

    private async Task Play(BoxAnimation animation, Action? callback)
    {
        SetAnimation(animation);
        PlaySoundFor(animation);
        await Wait.Seconds(OpenAnimationLenght, WhileAlive);
        callback?.Invoke();
        SetAnimation(DefaultAnimation);
    }
}
