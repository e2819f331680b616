namespace Pexil.Game;

/// <summary>Holds the strip's cards for the scroller's other modules.</summary>
public sealed class LetterCardContainer : ScrollerModule
{
    [NotStored] public List<LetterCard> LetterCards = [];
}

/// <summary>A tapped card leads to its story.</summary>
public sealed class LetterCardSelector : ScrollerModule
{
    public LetterCardContainer LetterCardContainer = null!;
    public float DelayBeforeOpenStoryScene = 0.2f;

    /// <summary>The strip's first run. A tap on a card ends it: otherwise it would stop at another card than the one whose story opens.</summary>
    public StartBroach? StartBroach;

    private MetaLettersService metaLettersService = null!;
    private AppStateMachine appStateMachine = null!;

    [Inject]
    public void Construct(MetaLettersService metaLettersService, AppStateMachine appStateMachine) =>
        (this.metaLettersService, this.appStateMachine) = (metaLettersService, appStateMachine);

    /// <summary>Of two cards tapped one after the other, the second one's story plays.</summary>
    public void SelectLetter(object? sender, LetterCharacter letterCharacter)
    {
        if (StartBroach is not null) StartBroach.NeedPerformBroach = false;
        if (StartBroach?.Mover is { IsScrolling: true } mover && sender is LetterCard card)
        {
            mover.Cancel();
            mover.BringToAnchor(mover.Content.Settings.Items.IndexOf(card.Transform));
        }

        OpenStory(letterCharacter).Forget();
    }

    protected override void Prepare()
    {
        foreach (var card in LetterCardContainer.LetterCards) card.OnSelectCharacter += SelectLetter;
    }

    private async Task OpenStory(LetterCharacter letter)
    {
        metaLettersService.SetPlayedLetter(letter);
        await Wait.Seconds(DelayBeforeOpenStoryScene, WhileAlive);
        appStateMachine.ChangeState(AppState.MetaStory);
    }
}

/// <summary>Cards grow towards the middle.</summary>
public sealed class CenterItemResizer : ScrollerModule
{
    private const float SameScale = 0.001f;

    public ContentContainer ContentContainer = null!;
    public Transform? CenterPoint;
    public float maxScale = 1.5f, standartScale = 1, distanceToStartScale = 300;

    public override void Execute()
    {
        if (CenterPoint.Live() is not { } center) return;
        foreach (var item in ContentContainer.Settings.Items)
        {
            var distance = MathF.Abs(center.Position.X - item.Position.X);
            var scale = distance >= distanceToStartScale ? standartScale
                : 1 + (maxScale - standartScale) * (distanceToStartScale - distance) / distanceToStartScale;
            if (MathF.Abs(item.LocalScale.X - scale) > SameScale) item.LocalScale = new(scale);
        }
    }
}

/// <summary>Each card that passes the middle is heard.</summary>
public sealed class ScrollingSoundsPlayer : ScrollerModule
{
    public ContentContainer Container = null!;
    public List<AudioClip> ScrollSounds = [];

    private AudioService audioService = null!;
    private AudioClip? lastSound;
    private Transform? lastClossestToAnchorItem;

    [Inject]
    public void Construct(AudioService audioService) => this.audioService = audioService;

    public override void Execute()
    {
        if (Container.ClosestToAnchorItem is not { } item || item == lastClossestToAnchorItem) return;
        lastClossestToAnchorItem = item;
        lastSound = ScrollSounds.RandomOther(lastSound);
        audioService.PlaySound(lastSound);
    }
}
