namespace Pexil.Game;

/// <summary>One character's voice and the sounds that it makes: one at a time, and everything else can fall silent meanwhile.</summary>
public sealed class MainCharacterAudioPlayer(AudioService audioService)
{
    private readonly List<Countdown> timers = [];
    private bool silencesOthersAgain;

    public AudioSource? CurrentSource { get; private set; }

    /// <summary>Ends when the clip has been heard, or after its length if it was cut. A pause holds it.</summary>
    public async Task Play(AudioClip clip, CancellationToken cancellationToken, bool muteOther)
    {
        cancellationToken.ThrowIfCancellationRequested();
        CurrentSource.Live()?.Owner.Destroy();
        // A repeating tune's source stays until it is taken away.
        CurrentSource = audioService.Play(new(clip, AudioType.VoiceMain, IsRepeatable: true, Speed: 1));
        CurrentSource.Loop = false;
        if (muteOther) MuteAllOtherSources();

        var soundOver = CurrentSource.WhenOver(cancellationToken);
        var timer = new Countdown(clip.Length);
        timers.Add(timer);
        try
        {
            await timer.Run(cancellationToken);
            await soundOver;
        }
        finally
        {
            timers.Remove(timer);
        }

        audioService.UnmuteOthers(this);
    }

    public void EndLine()
    {
        CurrentSource.Live()?.Owner.Destroy();
        timers.ForEach(t => t.End());
    }

    public void Stop()
    {
        if (CurrentSource.Live() is { } source) audioService.Stop(source);
        silencesOthersAgain = false;
        audioService.UnmuteOthers(this);
    }

    /// <summary>While the character is paused, music and sounds can be heard again.</summary>
    public void Pause()
    {
        silencesOthersAgain |= audioService.UnmuteOthers(this);
        CurrentSource.Live()?.Pause();
        timers.ForEach(t => t.Pause());
    }

    public void Resume()
    {
        if (silencesOthersAgain) MuteAllOtherSources();
        silencesOthersAgain = false;
        CurrentSource.Live()?.Resume();
        timers.ForEach(t => t.Resume());
    }

    public void MuteAllOtherSources() => audioService.MuteOthers(this);
}
