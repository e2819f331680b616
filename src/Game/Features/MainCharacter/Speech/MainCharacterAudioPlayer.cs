namespace Pexil.Game;

/// <summary>One character's voice and the sounds that it makes: one at a time, and everything else can fall silent meanwhile.</summary>
public sealed class MainCharacterAudioPlayer(AudioService audioService)
{
    private static readonly AudioType[] Others = [AudioType.Sfx, AudioType.Background, AudioType.Music, AudioType.VoiceBack];

    private readonly List<Countdown> timers = [];

    /// <summary>What the others had before they fell silent; empty while they sound.</summary>
    private readonly Dictionary<AudioType, float> lastVolumeMap = [];

    public AudioSource? CurrentSource { get; private set; }

    /// <summary>Ends after the clip's length, whatever has cut it. A pause holds it.</summary>
    public async Task Play(AudioClip clip, CancellationToken cancellationToken, bool muteOther)
    {
        CurrentSource.Live()?.Owner.Destroy();
        // A repeating tune's source stays until it is taken away.
        CurrentSource = audioService.Play(new(clip, AudioType.VoiceMain, IsRepeatable: true, Speed: 1));
        CurrentSource.Loop = false;
        if (muteOther) MuteAllOtherSources();

        var timer = new Countdown(clip.Length);
        timers.Add(timer);
        try
        {
            await timer.Run(cancellationToken);
        }
        finally
        {
            timers.Remove(timer);
        }

        UnMuteAllOtherSources();
    }

    public void Stop()
    {
        if (CurrentSource.Live() is { } source) audioService.Stop(source);
        UnMuteAllOtherSources();
    }

    public void Pause()
    {
        CurrentSource.Live()?.Pause();
        timers.ForEach(t => t.Pause());
    }

    public void Resume()
    {
        CurrentSource.Live()?.Resume();
        timers.ForEach(t => t.Resume());
    }

    public void MuteAllOtherSources()
    {
        // Their real volumes must be remembered, not the silence.
        UnMuteAllOtherSources();
        foreach (var type in Others)
        {
            lastVolumeMap[type] = audioService.GetVolume(type);
            audioService.SetVolume(type, 0);
        }
    }

    private void UnMuteAllOtherSources()
    {
        foreach (var (type, volume) in lastVolumeMap) audioService.SetVolume(type, volume);
        // Once given back, a volume may change without us.
        lastVolumeMap.Clear();
    }
}
