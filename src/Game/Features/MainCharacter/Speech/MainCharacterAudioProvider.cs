namespace Pexil.Game;

/// <summary>Loads the character's lines. No other language stands in for a missing one.</summary>
public sealed class MainCharacterAudioProvider(MainCharacterAudioPathData audioPathData, IAssetProvider assetProvider)
{
    public Task<AudioClip> LoadClip(MainCharacterAudioClip clip) => Load(audioPathData.GetLocalizedSoundPath(clip));

    public Task<AudioClip> LoadClip(string clipName) => Load(audioPathData.GetLocalizedSoundPath(clipName));

    private async Task<AudioClip> Load(string path) =>
        await assetProvider.Load<AudioClip>(path) ?? throw new FileNotFoundException($"The main character has no voice file '{path}'");
}
