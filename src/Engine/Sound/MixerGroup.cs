namespace Pexil.Engine;

/// <summary>Sounds that share a volume: linear, 0 to 1, and read back exactly as written.</summary>
public sealed class MixerGroup(string name)
{
    public string Name => name;
    public float Volume { get; set; }
    public override string ToString() => name;
}

/// <summary>The groups, which are always all there.</summary>
public static class MixerGroups
{
    public static readonly MixerGroup Sfx = new("Sfx");
    public static readonly MixerGroup Background = new("Background");
    public static readonly MixerGroup Music = new("Music");
    public static readonly MixerGroup VoiceMain = new("VoiceMain");
    public static readonly MixerGroup VoiceBack = new("VoiceBack");

    public static IReadOnlyList<MixerGroup> All { get; } = [Sfx, Background, Music, VoiceMain, VoiceBack];

    static MixerGroups() => Statics.OnReset(() =>
    {
        foreach (var group in All) group.Volume = 1;
    });

    /// <summary>Nothing for any other name: such sounds have no group's volume.</summary>
    public static MixerGroup? Find(string? name)
    {
        foreach (var group in All)
            if (group.Name == name) return group;
        return null;
    }
}
