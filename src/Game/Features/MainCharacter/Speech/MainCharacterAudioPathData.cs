namespace Pexil.Game;

public sealed class MainCharacterAudioPathMap : SerializableDictionaryBase<MainCharacterAudioClip, string>;

/// <summary>Knows where a line is kept in the child's language.</summary>
public sealed class MainCharacterAudioPathData : DataAsset
{
    public MainCharacterAudioPathMap AudioPathMap = [];

    private LocalizationService localizationService = null!;

    [Inject]
    public void Construct(LocalizationService localizationService) => this.localizationService = localizationService;

    public string GetLocalizedSoundPath(MainCharacterAudioClip audioClip) => GetLocalizedSoundPath(AudioPathMap.TryGetValue(audioClip, out var clipName)
        ? clipName
        : throw new KeyNotFoundException($"{Name} has no clip for {audioClip}"));

    public string GetLocalizedSoundPath(string clipName) => $"{localizationService.CurrentLanguage.ToString().ToLowerInvariant()}/{clipName}";
}
