namespace Pexil.Presentation;

/// <summary>Sounds that are turned up, muted, faded and stopped together.</summary>
public sealed class Group(string name)
{
    private readonly List<Sound> sounds = [];
    private FadeInfo fade;
    private float volume = 1;

    public string Name => name;

    /// <summary>Where the sounds play, unless their clip says otherwise; null is the default output.</summary>
    public MixerGroup? MixerGroup { get; } = OrunAudioMixer.GetGroup(name);

    /// <summary>When off, the sounds are mute but go on.</summary>
    public bool Enabled
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    } = true;

    public float Volume
    {
        get => volume;
        set
        {
            volume = value;
            Refresh();
        }
    }

    /// <summary>The live ones, oldest first.</summary>
    public IEnumerable<Sound> Sounds
    {
        get
        {
            for (var i = 0; i < sounds.Count; i++)
                if (!sounds[i].Stopped) yield return sounds[i];
        }
    }

    /// <summary>Counts also those that have just ended.</summary>
    public int SoundsCount => sounds.Count;

    public Sound? Play(AudioClip? clip, float speed = 1, bool loop = false, bool dontDestroy = false) => Play(clip, null, 0, speed, loop, dontDestroy);

    public Sound? Play(SceneObject? gameObj, AudioClip? clip, float speed = 1, bool loop = false, bool dontDestroy = false) =>
        Play(clip, gameObj, gameObj.IsLive() ? 1 : 0, speed, loop, dontDestroy);

    public Sound? Play(AudioClip? clip, SceneObject? gameObj, float spatial, float speed = 1, bool loop = false, bool dontDestroy = false)
    {
        if (!clip.IsLive() || Stage.IsQuitting) return null;
        // Needed also for a sound on another object: it fades and ends them all.
        var controller = AudioController.Instance;
        var source = (gameObj.Live() ?? controller.Owner).Add<AudioSource>();
        source.Group = AudioMixerGroupSettings.Instance.GetAudioMixerGroupName(clip) is { Length: > 0 } groupName ? OrunAudioMixer.GetGroup(groupName) : MixerGroup;
        source.SpatialBlend = spatial;
        source.Clip = clip;
        source.Sample = speed >= 0 ? 0 : clip.Samples - 1;
        source.Loop = loop;
        source.Pitch = speed;
        source.Play();
        var sound = new Sound(this, source) { DontDestroy = dontDestroy };
        sounds.Add(sound);
        sound.Refresh();
        return sound;
    }

    /// <summary>Ends all sounds; those marked to stay only by force.</summary>
    public void StopAll(bool force = false)
    {
        for (var i = sounds.Count - 1; i >= 0; i--)
        {
            if (sounds[i].DontDestroy && !force) continue;
            sounds[i].Destroy();
            sounds.RemoveAt(i);
        }
    }

    /// <summary>Fades the group's own volume.</summary>
    public void Fade(float duration, float volume) => fade.Initialize(this.volume, volume, duration);

    /// <summary>Fades each sound; a negative volume ends it.</summary>
    public void FadeAll(float duration, float volume)
    {
        foreach (var sound in Sounds) sound.Fade(duration, volume);
    }

    public IEnumerable<Sound> Find(AudioClip clip) => Sounds.Where(s => s.Clip == clip);
    public IEnumerable<Sound> Find(string clipName) => Sounds.Where(s => s.Name == clipName);

    public void Refresh()
    {
        fade.Advance(ref volume);
        for (var i = sounds.Count - 1; i >= 0; i--)
        {
            sounds[i].Refresh();
            if (!sounds[i].Stopped) continue;
            sounds[i].Destroy();
            sounds.RemoveAt(i);
        }
    }
}
