namespace Pexil.Scenarios;

/// <summary>How scripts and mini-games play a sound.</summary>
public static class ScenarioUtils
{
    /// <summary>With <paramref name="speedIsTime"/> the speed is the seconds that the sound is to take. Nothing, if nothing plays.</summary>
    public static Sound? PlaySound(
        AudioClip? audioClip, float volume = 1, float speed = 1, bool speedIsTime = false, bool loop = false, float? timeStart = null, string? groupName = null) =>
        Audio.PlaySound(audioClip, volume, speed, speedIsTime, loop, timeStart, groupName);

    public static Sound? PlaySound(
        string audioPath, float volume = 1, float speed = 1, bool speedIsTime = false, bool loop = false, float? timeStart = null, string? groupName = null) =>
        Audio.PlaySound(audioPath, volume, speed, speedIsTime, loop, timeStart, groupName);
}
