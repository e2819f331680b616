namespace Pexil.Game;

public sealed class ConveyorRollingSoundData : DataAsset
{
    /// <summary>It plays for as long as the scene, so it must repeat.</summary>
    public TuneData TuneData = null!;

    public float VolumeFadeDuration = 0.15f, MaxVolume = 1;

    public Tune RollingTune => TuneData.Tune;
}

/// <summary>The belt can be heard while it moves.</summary>
public sealed class ConveyorRollingSound(AudioService audioService, ConveyorScrollerModules scrollerModules, ConveyorRollingSoundData data) : IInitializable, IDisposable
{
    private AudioSource? rollingSource;

    public void Initialize()
    {
        scrollerModules.HorizontalMoverCallback.OnStartMove += PlayRolling;
        scrollerModules.HorizontalMoverCallback.OnStopMove += StopRolling;
        rollingSource = audioService.Play(data.RollingTune);
        rollingSource.Volume = 0;
    }

    public void Dispose()
    {
        scrollerModules.HorizontalMoverCallback.OnStartMove -= PlayRolling;
        scrollerModules.HorizontalMoverCallback.OnStopMove -= StopRolling;
        if (rollingSource.IsLive()) audioService.Stop(rollingSource);
    }

    private void PlayRolling(object? sender, EventArgs args) => FadeTo(data.MaxVolume);

    private void StopRolling(object? sender, EventArgs args) => FadeTo(0);

    private void FadeTo(float volume)
    {
        if (rollingSource.IsLive()) Tween.Number(rollingSource, () => rollingSource.Volume, v => rollingSource.Volume = v, volume, data.VolumeFadeDuration);
    }
}
