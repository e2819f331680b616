namespace Pexil.Scenarios;

/// <summary>What scripts and mini-games have in common: how fast animations run, how voices fade, how a sound is played.</summary>
public static class ScenarioUtils
{
    /// <summary>A factor on all that scripts start without a time of its own.</summary>
    public static float AnimSpeed
    {
        get => ScenarioPlayer.GetFloatVar("[animspeed]", 1);
        set => ScenarioPlayer.SetFloatVar("[animspeed]", value);
    }

    /// <summary>Seconds in which a new voice silences the last; below 0 both are heard.</summary>
    public static float VoiceFadeTime
    {
        get => ScenarioPlayer.GetFloatVar("[voicefadetime]", 0.25f);
        set => ScenarioPlayer.SetFloatVar("[voicefadetime]", value);
    }

    /// <summary>With <paramref name="speedIsTime"/> the speed is the seconds that the sound is to take. Null, if nothing plays.</summary>
    public static Sound? PlaySound(
        AudioClip? audioClip, float volume = 1, float speed = 1, bool speedIsTime = false, bool loop = false, float? timeStart = null, string? groupName = null) =>
        Audio.PlaySound(audioClip, volume, speed, speedIsTime, loop, timeStart, groupName);

    public static Sound? PlaySound(
        string audioPath, float volume = 1, float speed = 1, bool speedIsTime = false, bool loop = false, float? timeStart = null, string? groupName = null) =>
        Audio.PlaySound(audioPath, volume, speed, speedIsTime, loop, timeStart, groupName);
}
