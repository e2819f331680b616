namespace Pexil.Game;

/// <summary>Where a letter's final appears: in front of the finished game.</summary>
public sealed class LetterFinalContainer : NarvoSceneComponent;

/// <summary>Makes the final of a letter's animal.</summary>
public sealed class MetaLetterFinalFactory(IAssetProvider assetProvider, Context container, LetterFinalContainer letterFinalContainer)
{
    private const string KeyPrefix = "MetaFinal/";

    public async Task<MetaLetterFinal> CreateFor(LetterCharacter letter)
    {
        var template = await assetProvider.Load<SceneObject>(KeyPrefix + letter) ?? throw new FileNotFoundException($"{letter} has no final");
        var final = container.Instantiate(template, letterFinalContainer.Transform).Need<MetaLetterFinal>();
        (final.Transform.LocalPosition, final.Transform.LocalScale) = (Vector3.Zero, Vector3.One);
        // The evening covers the whole game.
        Camera.Main?.Owner.Get<WidestView>()?.Forget();
        return final;
    }
}

/// <summary>The feast at the end of a letter: its animal comes out of a box and dances, with fireworks and music.</summary>
public sealed class MetaLetterFinal : NarvoSceneComponent
{
    public MainCharacterParent MainCharacterParent = null!;
    public MetaLetterFinalAnimator CharacterAnimator = null!;
    public MetaFinalFireworksAudioPLayer FireworksAudioPLayer = null!;
    public BoxAudioPlayer BoxAudioPlayer = null!;
    public FinalMusicAudioPlayer MusicAudioPlayer = null!;

    /// <summary>The feast lasts so many seconds, and longer if the main character still speaks.</summary>
    public float ShortestTime;

    protected override void FirstFrame()
    {
        CharacterAnimator.PLay().Forget();
        MusicAudioPlayer.PLay().Forget();
        FireworksAudioPLayer.Play().Forget();
        BoxAudioPlayer.Play().Forget();
    }
}
