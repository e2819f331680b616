using System.Diagnostics.CodeAnalysis;

namespace Pexil.Presentation;

/// <summary>One playing clip. Once its source has gone, it reads as nothing and ignores what is written.</summary>
public sealed class Sound
{
    public const string PathToClickAudio = "UI/Sounds/SingleClick";

    private AudioSource? source;
    private FadeInfo fade;
    private float volume = 1;

    internal Sound(Group group, AudioSource source)
    {
        Group = group;
        this.source = source;
    }

    /// <summary>The click of all buttons.</summary>
    public static AudioClip? Click => Assets.Find<AudioClip>(PathToClickAudio);

    public Group Group { get; }
    public AudioSource? Source => source.Live();

    /// <summary>The sound ends with its source's whole object.</summary>
    public bool HasOwnObjectToPlay { get; init; }

    /// <summary>Outlives the scene and a stop of all sounds.</summary>
    public bool DontDestroy { get; set; }

    /// <summary>Seconds of fading out when the scene's listener goes; below 0 the sound stays.</summary>
    public float UnloadFade { get; set; }

    public AudioClip? Clip => Source?.Clip;
    public string? Name => Clip?.Name;
    public bool IsPlaying => Source is { IsPlaying: true };

    /// <summary>The clip's seconds.</summary>
    public float Length => Clip?.Length ?? 0;

    /// <summary>Over: a paused sound is not.</summary>
    public bool Stopped => Source is not { Clip: not null } s || !s.IsPlaying && s.Sample == 0;

    public bool Paused
    {
        get => !IsPlaying;
        set
        {
            if (Source is not { } s || value == Paused) return;
            if (value)
            {
                s.Pause();
                // At the very start it would count as stopped.
                if (s.Sample == 0) s.Sample = 1;
            }
            else s.Resume();
        }
    }

    public bool Loop
    {
        get => Source?.Loop ?? false;
        set
        {
            if (Source is { } s) s.Loop = value;
        }
    }

    public float Pitch
    {
        get => Source?.Pitch ?? 0;
        set
        {
            if (Source is { } s) s.Pitch = value;
        }
    }

    /// <summary>The seconds that one pass takes; negative when it plays backwards.</summary>
    public float PlayLength
    {
        get => Length / Pitch is var time && float.IsNaN(time) ? float.PositiveInfinity : time;
        set
        {
            if (Length <= 0) Pitch = value < 0 ? -1 : 1;
            else Pitch = Length / value is var pitch && float.IsNaN(pitch) ? 0 : pitch;
        }
    }

    /// <summary>Where it plays, in seconds.</summary>
    public float Time
    {
        get => Source?.Time ?? 0;
        set
        {
            if (Source is { } s) s.Time = value;
        }
    }

    /// <summary>The sound's own volume, before that of its group.</summary>
    public float Volume
    {
        get => volume;
        set
        {
            volume = value;
            Refresh();
        }
    }

    /// <summary>A negative volume fades to silence and ends the sound.</summary>
    public void Fade(float duration, float volume) => fade.Initialize(this.volume, volume, duration);

    public void Destroy(float time = 0)
    {
        if (Source is { } s)
        {
            if (HasOwnObjectToPlay) s.Owner.Destroy(time);
            else s.Destroy(time);
        }

        source = null;
    }

    public void Refresh()
    {
        if (Source is not { } s) return;
        if (!fade.Advance(ref volume))
        {
            Destroy();
            return;
        }

        s.Volume = volume * Group.Volume;
        s.Mute = !Group.Enabled;
    }

    /// <summary>True if there is a sound and it is not over.</summary>
    public static implicit operator bool([NotNullWhen(true)] Sound? sound) => sound is { Stopped: false };
}
