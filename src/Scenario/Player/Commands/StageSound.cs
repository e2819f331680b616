namespace Pexil.Scenarios;

/// <summary>Plays a sound, or a voice in the child's language in place of the last one.</summary>
internal sealed class StageSound : Stage
{
    private Sound? sound;
    private float syncTime, previous;
    private int loopCounter;

    /// <summary>A player with "REPEATING" in its name repeats what was heard already, and plays no sounds.</summary>
    public static bool IsReplay(ScenarioPlayer player) => player.Name.Contains("REPEATING", StringComparison.Ordinal);

    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        if (IsReplay(ScenarioPlayer)) return;
        var (name, group, clip) = (ArgAt(args, 0), FindArg(args, "group"), MainObject<AudioClip>());
        if (commandName == "voice")
        {
            if (ScenarioUtils.VoiceFadeTime >= 0) AudioController.GetGroup(Audio.GroupNameVoice).FadeAll(ScenarioUtils.VoiceFadeTime, -1);
            (name, group, clip) = ($"{AppState.instance?.CurrentLangStr}/{name}", Audio.GroupNameVoice, null);
        }

        var isTime = FindArg(args, "T") != "";
        var speed = isTime ? FindFloatArg(args, "T", 1) : FindFloatArg(args, "S", 1) * ScenarioUtils.AnimSpeed;
        var (volume, loops) = (FindFloatArg(args, "V", 1), ArgsContain(args, "loop", 1));
        float? from = FindArg(args, "From") != "" ? FindFloatArg(args, "From", 1) : null;
        sound = clip is null
            ? ScenarioUtils.PlaySound(name, volume, speed, isTime, loops, from, group)
            : ScenarioUtils.PlaySound(clip, volume, speed, isTime, loops, from, group);
        if (clip is null && Assets.Find<AudioClip>("Sounds/" + name) is null) TellMistake($"there is no sound '{name}'");
        syncTime = FindFloatArg(args, "sync", -1);
        IsFinished = syncTime < 0 || sound is null;
    }

    // Counts in lengths of the clip: 0.5 is half of it, 2 are two passes.
    public override void Update()
    {
        if (IsFinished) return;
        if (!sound || !sound!.IsPlaying)
        {
            IsFinished = true;
            return;
        }

        var part = sound.Time / sound.Length;
        if (part < previous) loopCounter++;
        previous = part;
        ScenarioThread.RootStage.Variables.SetFloatVar("[SoundSyncTime]", (part + loopCounter) * sound.Length);
        IsFinished = part + loopCounter > syncTime || !sound.Loop && Math.Abs(part - 1) < 0.01f;
    }
}

/// <summary>Fades a sound: NAME SECONDS VOLUME. Without a volume it fades in, or out if the seconds are negative.</summary>
internal sealed class StageSoundFade : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        var duration = FloatArgAt(args, 1, 0);
        var sound = Audio.FindSound(ArgAt(args, 0));
        if (args.Length > 2) sound?.Fade(duration, FloatArgAt(args, 2, 0));
        else sound?.Fade(Math.Abs(duration), duration <= 0 ? 0 : 1);
    }
}

internal sealed class StageSoundStop : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        Audio.AbortSound(ArgAt(args, 0));
    }
}

internal sealed class StageSoundvolume : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        var volume = FloatArgAt(args, 0, 0);
        switch (commandName)
        {
            case "soundvolume": Audio.SoundVolume = volume; break;
            case "voicevolume": Audio.VoiceVolume = volume; break;
            case "musicvolume": Audio.MusicVolume = volume; break;
            default: AudioListener.Volume = volume; break;
        }
    }
}

/// <summary>Chooses the clock that scripts go by: the game's, the real one, or where a sound of the scene plays.</summary>
internal sealed class StageSyncTo : Stage
{
    public override void Init(string commandName, string[] args)
    {
        IsFinished = true;
        if (ArgsContain(args, "gametime")) ScenarioPlayer.SyncTimeRealtime = false;
        else if (ArgsContain(args, "realtime")) ScenarioPlayer.SyncTimeRealtime = true;
        if (FindArg(args, "sound") is { Length: > 0 } name && Camera.Main?.Owner is { } camera && (camera.Find(name) ?? camera.Find("Audio:" + name)) is { } found)
            ScenarioPlayer.SyncTimeSound = found.Get<AudioSource>();
        ScenarioPlayer.UpdateTimeVars();
    }
}
