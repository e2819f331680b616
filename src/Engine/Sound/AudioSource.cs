namespace Pexil.Engine;

/// <summary>
/// Plays one clip at a time. A finished or stopped source stands at sample 0, a paused one keeps its place,
/// and one that is switched off or destroyed is silent from that call on.
/// </summary>
public sealed class AudioSource : Component
{
    // After so many seconds without progress the sound device counts as stopped. A busy computer keeps it waiting, too, but not for so long.
    private const float LongestStandstill = 5;

    private AudioClip? clip;
    private Voice? voice;
    private bool isPaused;
    private int start;
    private float volume = 1, pitch = 1;
    private bool mute, loops;
    private MixerGroup? group;

    [Stored]
    public AudioClip? Clip
    {
        get => clip;
        set
        {
            if (clip == value) return;
            Stop();
            clip = value;
            if (value is not null) Decoder.Prepare(value);
        }
    }

    /// <summary>Linear, 0 to 1.</summary>
    [Stored]
    public float Volume
    {
        get => volume;
        set
        {
            volume = value;
            Apply();
        }
    }

    [Stored]
    public bool Mute
    {
        get => mute;
        set
        {
            mute = value;
            Apply();
        }
    }

    [Stored]
    public bool Loop
    {
        get => loops;
        set
        {
            loops = value;
            Apply();
        }
    }

    /// <summary>Speed; a negative one plays backwards. One that is no finite number ends the sound.</summary>
    [Stored]
    public float Pitch
    {
        get => pitch;
        set
        {
            pitch = value;
            if (float.IsFinite(value)) Apply();
            else Stop();
        }
    }

    /// <summary>The group whose volume counts, too, if there is one.</summary>
    public MixerGroup? Group
    {
        get => group;
        set
        {
            group = value;
            Apply();
        }
    }

    [Stored]
    public string? GroupName
    {
        get => group?.Name;
        set => Group = MixerGroups.Find(value);
    }

    /// <summary>Stored only: every sound is heard alike wherever its object stands.</summary>
    [Stored]
    public float SpatialBlend { get; set; }

    public bool IsPlaying => Running is not null && !isPaused;
    public bool IsPaused => Running is not null && isPaused;

    /// <summary>Where it plays, or will begin to.</summary>
    public int Sample
    {
        get => Running is { } v ? (int)v.Position : start;
        set
        {
            var sample = clip is null ? 0 : Math.Clamp(value, 0, Math.Max(clip.Samples - 1, 0));
            if (Running is null) start = sample;
            else Replace(sample);
        }
    }

    /// <summary>The position in the clip, in seconds.</summary>
    public float Time
    {
        get => clip is null ? 0 : (float)Sample / clip.Rate;
        set => Sample = clip is null ? 0 : (int)Math.Clamp(value * (double)clip.Rate, 0, clip.Samples);
    }

    /// <summary>The last samples that were played, the channels mixed; silence where there is nothing to hear.</summary>
    public void Hear(Span<float> samples)
    {
        samples.Clear();
        if (!IsPlaying || clip is null) return;
        var first = Sample - samples.Length;
        for (var i = Math.Max(0, -first); i < samples.Length; i++) samples[i] = clip.Mixed(first + i);
    }

    /// <summary>Begins at <see cref="Sample"/>, or anew if it plays already; backwards from the end, unless told otherwise.</summary>
    public void Play()
    {
        var from = IsPlaying ? 0 : Sample;
        Stop();
        if (!clip.IsLive() || clip.Samples == 0 || !IsActiveAndEnabled || !float.IsFinite(pitch)) return;
        if (pitch < 0 && from == 0) from = clip.Samples - 1;
        voice = new(clip, from, soft: from != 0 && from != clip.Samples - 1);
        Apply();
        Mixer.Start(voice);
    }

    public void Pause()
    {
        if (!IsPlaying) return;
        isPaused = true;
        Mixer.Stop(voice!);
    }

    public void Resume()
    {
        if (!IsPaused) return;
        isPaused = false;
        Replace((int)voice!.Position);
    }

    public void Stop()
    {
        // A clip's last moments are not cut off: the device plays them a little after the game's clock has reached the clip's length.
        if (voice is { IsEnding: false }) Mixer.Stop(voice);
        voice = null;
        isPaused = false;
        start = 0;
    }

    /// <summary>
    /// Ends when it neither plays nor is paused any more. On a busy computer that is later than its clip's length;
    /// a device that has stopped for good keeps nobody waiting.
    /// </summary>
    public Task WhenOver(CancellationToken token = default)
    {
        var lastSample = Sample;
        float standstill = 0;
        return Wait.Until(() =>
        {
            standstill = isPaused || Sample != lastSample ? 0 : standstill + Clock.Delta;
            lastSample = Sample;
            return Running is null || standstill >= LongestStandstill;
        }, token);
    }

    protected internal override void Disabled() => Stop();

    protected internal override void OnMarkedDestroyed() => Stop();

    private Voice? Running => voice is { IsDone: false } ? voice : null;

    // Another place means another voice: the old one fades, the new one rises.
    private void Replace(int sample)
    {
        if (!isPaused) Mixer.Stop(voice!);
        voice = new(clip!, sample, soft: true);
        Apply();
        if (!isPaused) Mixer.Resume(voice);
    }

    private void Apply()
    {
        if (voice is null) return;
        voice.Volume = mute ? 0 : volume;
        voice.Pitch = pitch;
        voice.Loops = loops;
        voice.Group = group;
    }
}
