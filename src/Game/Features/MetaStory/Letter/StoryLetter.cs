namespace Pexil.Game;

/// <summary>The big letter of a story with its animal. Touched, it says itself. While the main character still tells about it, that leads on to the presents.</summary>
public sealed class StoryLetter : UIButton
{
    [Inject] private readonly AudioService audioService = null!;
    [Inject] private readonly ViewState viewState = null!;

    private MetaStoryLifecycle lifecycle = null!;
    private Task voice = Task.CompletedTask;

    [Inject]
    public void Construct(MetaStoryLifecycle lifecycle) => this.lifecycle = lifecycle;

    /// <summary>Ends when it has spoken. Asked again meanwhile, it does not begin anew.</summary>
    public Task Say() => voice = voice.IsCompleted ? SayWhenHeard() : voice;

    protected override Task OnClick()
    {
        lifecycle.SkipFirstStage().Forget();
        Say().Forget();
        lifecycle.LeadToPresents();
        return Task.CompletedTask;
    }

    private async Task SayWhenHeard()
    {
        await Wait.Until(() => !audioService.AreOthersMuted && !viewState.IsAnyViewOpened, WhileAlive);
        if (Owner.Need<LetterAnimal>().Voice is { } clip) await audioService.PlaySound(clip).WhenOver(WhileAlive);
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
        var loadedTemplate = await template ?? throw new FileNotFoundException($"{metaLettersService.CurrentLetter.Character} has no story letter");
        return letter ??= container.Instantiate(loadedTemplate).Need<StoryLetter>();
    }
}
