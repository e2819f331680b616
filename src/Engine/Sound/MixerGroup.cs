namespace Pexil.Engine;

/// <summary>Sounds that share a volume: linear, 0 to 1, and read back exactly as written.</summary>
public sealed class MixerGroup(string name)
{
    public string Name => name;
    public float Volume { get; set; } = 1;
    public override string ToString() => name;
}

/// <summary>The groups, which are always all there.</summary>
public static class MixerGroups
{
    static MixerGroups() => Statics.Begin(() => All = [new("Sfx"), new("Background"), new("Music"), new("VoiceMain"), new("VoiceBack")]);

    public static IReadOnlyList<MixerGroup> All { get; private set; } = null!;

    /// <summary>Null for any other name: such sounds have no group's volume.</summary>
    public static MixerGroup? Find(string? name)
    {
        foreach (var group in All)
            if (group.Name == name) return group;
        return null;
    }
}
