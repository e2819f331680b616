namespace Pexil.Game;

/// <summary>Places the first card, and by that all others: the map opens a little to the right of the last completed letter, and runs back to it.</summary>
public sealed class FirstItemFitter : ScrollerModule
{
    private const int FirstCardNumber = 1;

    public ContentContainer ContentContainer = null!;
    public HorizontalTweaker HorizontalTweaker = null!;
    public StartBroach StartBroach = null!;

    private MetaLettersService metaLettersService = null!;

    /// <summary>The card of the next letter; after the last one the way to the boxes.</summary>
    public SceneObject? Next { get; private set; }

    [Inject]
    public void Construct(MetaLettersService metaLettersService) => this.metaLettersService = metaLettersService;

    protected override void Prepare()
    {
        var content = ContentContainer.Settings;
        var completed = NumberOfLastCompleted(content.Items);
        var inSight = HorizontalTweaker.Settings.MaxItemsRightToAnchor;
        var atAnchor = Math.Min(content.Items.Count - inSight + 1, completed + StartBroach.CountWatchedItems - inSight);
        var start = content.Anchor.LocalPosition - content.GapSize * (atAnchor - FirstCardNumber);
        content.Items[0].LocalPosition = start with { Z = content.Anchor.LocalPosition.Z };
        StartBroach.TargetItem = content.Items[completed - 1];
        StartBroach.NeedPerformBroach = completed < atAnchor;
        var next = metaLettersService.IsFirstLetter ? 0 : completed;
        Next = next < content.Items.Count ? content.Items[next].Owner : Search.First<OpenLobbyButton>()?.Owner;
        // On a television Enter alone leads through the alphabet, and from its end to the boxes.
        if (Next is not null) RemoteControl.Suggest(Next);
    }

    /// <summary>Counted from 1, which also stands for none.</summary>
    private int NumberOfLastCompleted(List<Transform> items)
    {
        if (metaLettersService.IsFirstLetter || metaLettersService.LastCompletedLetter is not { } last) return FirstCardNumber;
        return Math.Max(items.FindIndex(i => i.Owner.Need<LetterCard>().Character == last.Character) + 1, FirstCardNumber);
    }
}

/// <summary>The first move of the strip: it runs back to the letter that the child knows, a little slower than by a tap.</summary>
public sealed class StartBroach : Component, IScrollerModule
{
    public HorizontalMover Mover = null!;
    public ContentContainer ContentContainer = null!;
    public HorizontalTweaker HorizontalTweaker = null!;

    /// <summary>How many cards show at the start, from the target on.</summary>
    public int CountWatchedItems;

    /// <summary>The seconds before the run.</summary>
    public float Pause = 1;

    public float BroachSpeed = 0.7f;

    [NotStored] public Transform TargetItem = null!;
    [NotStored] public bool NeedPerformBroach = true;

    /// <summary>Raised after the run. If the strip is at its place from the start, there is no run and no event.</summary>
    public event EventHandler<ScrollerEventArgs>? OnSetup;

    public IScroller? Scroller { get; private set; }

    private int TargetItemIndex => ContentContainer.Settings.Items.IndexOf(TargetItem);

    public void Setup()
    {
        Scroller = Owner.Need<Scroller>();
        Scroller.OnSetup += (_, _) => ScrollToTargetItem().Forget();
    }

    public void Execute() { }

    private async Task ScrollToTargetItem()
    {
        // The cards may still be behind the curtain.
        await Wait.Until(() => Owner.IsActive, WhileAlive);
        await Wait.Seconds(Pause, WhileAlive);
        if (!NeedPerformBroach) return;
        Mover.ScrollTo(TargetItemIndex, ScrollDirection.Left);
        ScaleSpeeds(BroachSpeed);
        HorizontalTweaker.Disable();
        // A child who was quicker, or who holds the strip, may have taken it elsewhere.
        await Wait.UntilLater(() => ContentContainer.ClosestToAnchorItem == TargetItem || !Mover.IsScrolling, WhileAlive);
        HorizontalTweaker.Enable();
        ScaleSpeeds(1 / BroachSpeed);
        OnSetup?.Invoke(this, new());
    }

    private void ScaleSpeeds(float factor)
    {
        Mover.MoverSettings.ClickScrollSpeed *= factor;
        Mover.FastScrollSettings.MaxTiming *= factor;
    }
}
