namespace Pexil.Game;

/// <summary>The big letter of a story with its animal. While the main character still tells about it, a tap leads on to the presents.</summary>
public sealed class StoryLetter : UIButton
{
    private MetaStoryLifecycle lifecycle = null!;

    [Inject]
    public void Construct(MetaStoryLifecycle lifecycle) => this.lifecycle = lifecycle;

    protected override Task OnClick()
    {
        lifecycle.SkipFirstStage().Forget();
        return Task.CompletedTask;
    }
}

/// <summary>Makes the present letter, once for each visit. Its template is read while the main character comes in, so that a skip shows it at once.</summary>
public sealed class StoryLetterFactory(MetaLettersService metaLettersService, IAssetProvider assetProvider, Context container)
{
    private const string StoryLetterKeyPrefix = "StoryLetter/";

    private readonly Task<SceneObject?> template = assetProvider.Load<SceneObject>(StoryLetterKeyPrefix + metaLettersService.CurrentLetter.Character);
    private StoryLetter? letter;

    public async Task<StoryLetter> CreateCurrentLetter()
    {
        var loaded = await template ?? throw new FileNotFoundException($"{metaLettersService.CurrentLetter.Character} has no story letter");
        return letter ??= container.Instantiate(loaded).Need<StoryLetter>();
    }
}
