namespace Pexil.Presentation;

/// <summary>Plays short sounds, voices and music in named groups.</summary>
public static class Audio
{
    public const string GroupNameSound = "sfx";
    public const string GroupNameVoice = "voice_main";
    public const string GroupNameMusic = "music";

    static Audio() => Statics.Begin(() => ClickSound = null);

    /// <summary>The last click.</summary>
    public static Sound? ClickSound { get; private set; }

    public static float SoundVolume
    {
        get => AudioController.GetGroup(GroupNameSound).Volume;
        set => AudioController.GetGroup(GroupNameSound).Volume = value;
    }

    public static float VoiceVolume
    {
        get => AudioController.GetGroup(GroupNameVoice).Volume;
        set => AudioController.GetGroup(GroupNameVoice).Volume = value;
    }

    public static float MusicVolume
    {
        get => AudioController.GetGroup(GroupNameMusic).Volume;
        set => AudioController.GetGroup(GroupNameMusic).Volume = value;
    }

    /// <summary>
    /// Plays a clip, backwards if the speed is negative. With <paramref name="speedIsTime"/> the speed is the time in seconds that the clip is to take.
    /// </summary>
    public static Sound? PlaySound(
        AudioClip? clip, float volume = 1, float speed = 1, bool speedIsTime = false, bool loop = false, float? timeStart = null, string? groupName = null)
    {
        if (!clip.IsLive()) return null;
        if (speedIsTime) speed = clip.Length / speed;
        var sound = AudioController.Play(groupName.Or(GroupNameSound)!, clip, speed, loop);
        if (sound is null) return null;
        if (timeStart is { } time) sound.Time = time;
        sound.Volume = volume;
        return sound;
    }

    /// <summary>Plays a clip by its path below "Sounds/"; null, if there is none.</summary>
    public static Sound? PlaySound(
        string clipPath, float volume = 1, float speed = 1, bool speedIsTime = false, bool loop = false, float? timeStart = null, string? groupName = null) =>
        PlaySound(Assets.Find<AudioClip>("Sounds/" + clipPath), volume, speed, speedIsTime, loop, timeStart, groupName);

    /// <summary>The click of every button. One that still sounds is not started again.</summary>
    public static void PlayClick(float volume = 1)
    {
        if (ClickSound is { } last && (last.Volume <= 0 || last.Paused)) last.Destroy();
        if (ClickSound is null || ClickSound.Stopped) ClickSound = PlaySound(Sound.Click, volume);
    }

    public static Sound? FindSound(AudioClip clip) => AudioController.Find(clip).FirstOrDefault();
    public static Sound? FindSound(string clipName) => AudioController.Find(clipName).FirstOrDefault();

    public static void AbortSound(AudioClip clip) => Abort(AudioController.Find(clip));
    public static void AbortSound(string clipName) => Abort(AudioController.Find(clipName));

    public static void AbortAllSounds() => AudioController.StopAll();

    private static void Abort(IEnumerable<Sound> sounds)
    {
        foreach (var sound in sounds) sound.Destroy();
    }
}
