namespace Pexil.Presentation;

/// <summary>Clips that play on a mixer group of their own, whatever group of sounds they are in.</summary>
public sealed class AudioMixerGroupSettings : DataAsset
{
    private static AudioMixerGroupSettings? instance;

    private readonly Dictionary<AudioClip, string> clipsToGroupName = [];

    static AudioMixerGroupSettings() => Statics.Begin(() => instance = null);

    public LabeledAudioClipGroup[]? audioGroups;

    public static AudioMixerGroupSettings Instance => instance.Live()
        ?? (instance = SettingsAssetCreator.CreateFromResources<AudioMixerGroupSettings>("AudioMixers/", nameof(AudioMixerGroupSettings)));

    public string? GetAudioMixerGroupName(AudioClip clip) => clipsToGroupName.GetValueOrDefault(clip);

    protected override void Loaded()
    {
        clipsToGroupName.Clear();
        // A clip that is listed twice keeps its first group.
        foreach (var group in audioGroups ?? [])
            foreach (var clip in group.clips ?? [])
                if (clip is not null) clipsToGroupName.TryAdd(clip, group.groupName);
    }
}

public sealed class LabeledAudioClipGroup
{
    public string groupName = "";
    public AudioClip?[]? clips;
}
