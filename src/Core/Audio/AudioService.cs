namespace Pexil.Core;

public sealed class AudioServiceData : DataAsset
{
    /// <summary>The volume group of each type.</summary>
    public Dictionary<AudioType, string> AudioTypeToMixerGroupMap = [];
}

public sealed class AudioServiceException(string message) : Exception(message);

/// <summary>Makes a source for each tune, under the parent of its type.</summary>
public sealed class AudioSourceFactory
{
    private readonly Dictionary<AudioType, Transform> parents = [];

    public AudioSourceFactory()
    {
        var root = new SceneObject("AudioParent");
        root.SurviveScenes();
        foreach (var type in (AudioType[])[AudioType.Sfx, AudioType.Background, AudioType.Music, AudioType.VoiceBack, AudioType.VoiceMain])
            parents[type] = new SceneObject($"{type}Parent", root.Transform).Transform;
    }

    public AudioSource Instantiate(Tune tune, MixerGroup mixerGroup)
    {
        var source = new SceneObject($"Sound : {tune.Clip.Name}", parents[tune.Type]).Add<AudioSource>();
        (source.Clip, source.Loop, source.Pitch, source.Group) = (tune.Clip, tune.IsRepeatable, tune.Speed, mixerGroup);
        return source;
    }
}

/// <summary>Plays tunes and keeps the volume of each type.</summary>
public sealed class AudioService(AudioSourceFactory audioSourceFactory, AudioServiceData data)
{
    private static readonly AudioType[] Others = [AudioType.Sfx, AudioType.Background, AudioType.Music, AudioType.VoiceBack];

    private readonly HashSet<object> speakers = [];
    private readonly Dictionary<AudioType, float> volumes = [];

    /// <summary>Only the main voice is to be heard now.</summary>
    public bool AreOthersMuted => speakers.Count > 0;

    /// <summary>A tune that does not repeat goes by itself when it has played out.</summary>
    public AudioSource Play(Tune tune)
    {
        var group = MixerGroups.Find(data.AudioTypeToMixerGroupMap[tune.Type]) ?? throw new AudioServiceException("Dont have this group in mixer");
        var source = audioSourceFactory.Instantiate(tune, group);
        source.Play();
        if (!tune.IsRepeatable) StopWhenOver(source).Forget();
        return source;
    }

    public void Stop(AudioSource source)
    {
        if (!source.IsLive()) return;
        source.Stop();
        source.Owner.Destroy();
    }

    /// <summary>
    /// All types but the main voice are silent until everybody who asked for it has unmuted them. Their volumes are kept here,
    /// once for all, so that nobody takes another's silence for them.
    /// </summary>
    public void MuteOthers(object speaker)
    {
        if (!speakers.Add(speaker) || speakers.Count > 1) return;
        foreach (var type in Others)
        {
            volumes[type] = GetVolume(type);
            SetVolume(type, 0);
        }
    }

    /// <summary>Says whether this speaker had asked for silence.</summary>
    public bool UnmuteOthers(object speaker)
    {
        if (!speakers.Remove(speaker)) return false;
        if (speakers.Count > 0) return true;
        foreach (var (type, volume) in volumes) SetVolume(type, volume);
        return true;
    }

    public void SetVolume(AudioType type, float value)
    {
        if (MixerGroups.Find(type.ToString()) is { } group) group.Volume = value;
    }

    public float GetVolume(AudioType type) => (MixerGroups.Find(type.ToString()) ?? throw new AudioServiceException("Dont have this group in mixer")).Volume;

    private async Task StopWhenOver(AudioSource source)
    {
        await source.WhenOver();
        Stop(source);
    }
}
