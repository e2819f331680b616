namespace Pexil.Game;

/// <summary>Puts a copy of the main character into a scene.</summary>
public sealed class MainCharacterFactory(IAssetProvider assetProvider, Context container)
{
    private const string MainCharacterAssetName = "MainCharacterOrange";

    public async Task<MainCharacter> Instantiate<TButton>(MainCharacterParent parent) where TButton : MainCharacterButton, new()
    {
        var template = await assetProvider.Load<SceneObject>(MainCharacterAssetName)
            ?? throw new FileNotFoundException($"There is no template '{MainCharacterAssetName}'");
        var copy = container.Instantiate(template, parent.Transform);
        AddButtonComponents<TButton>(copy);
        return copy.Need<MainCharacter>();
    }

    private static void AddButtonComponents<TButton>(SceneObject character) where TButton : MainCharacterButton, new() =>
        character.Add<TButton>().BounceTouch = character.Add<BounceTouch>();
}
