namespace Pexil.Presentation;

/// <summary>
/// The mixer's groups and parameters by name. A group's volume is the parameter of its name, and linear;
/// <c>convertDB</c> is for parameters that hold decibels.
/// </summary>
public static class OrunAudioMixer
{
    private const float Silence = -144;

    public static MixerGroup? GetGroup(string name) => MixerGroups.Find(name);

    /// <summary>Whether there is such a parameter.</summary>
    public static bool GetFloat(string name, out float value, bool convertDB = false)
    {
        var group = GetGroup(name);
        value = group?.Volume ?? 0;
        if (convertDB) value = DecibelToAudioVolume(value);
        return group is not null;
    }

    public static bool SetFloat(string name, float value, bool convertDB = false)
    {
        if (GetGroup(name) is not { } group) return false;
        group.Volume = convertDB ? AudioVolumeToDecibel(value) : value;
        return true;
    }

    /// <summary>Back to the full volume.</summary>
    public static bool ClearFloat(string name) => SetFloat(name, 1);

    public static float AudioVolumeToDecibel(float volume) => volume > 0 ? 20 * MathF.Log10(volume) : Silence;

    public static float DecibelToAudioVolume(float decibel) => MathF.Pow(10, decibel / 20);
}
