namespace Pexil.Game;

/// <summary>A hand taps one of the cards in sight. Any touch takes any hand away.</summary>
public sealed class PostScrollerHelpHand : ScrollerModule
{
    public ContentContainer ContentContainer = null!;
    public HorizontalTweaker HorizontalTweaker = null!;

    private HelpHandService helpHandService = null!;

    [Inject]
    public void Construct(HelpHandService helpHandService) => this.helpHandService = helpHandService;

    public override void Execute()
    {
        if (InputMT.IsInUse || InputMT.GetMouseButtonDown(0)) helpHandService.Stop();
    }

    /// <summary>The hand comes, taps and goes by itself.</summary>
    public void ShowHelpHand()
    {
        var items = ContentContainer.Settings.Items;
        var first = ContentContainer.CurrentItemIndex;
        if (first < 0) return;
        var inSight = items.GetRange(first, Math.Min(HorizontalTweaker.Settings.MaxItemsRightToAnchor, items.Count - first));
        if (inSight.Count == 0) return;
        // On a television it taps the card that Enter would open.
        var card = inSight.Find(item => item.Owner == RemoteControl.Selected) ?? inSight.RandomItem();
        // A card hangs from its own place: the hand taps its middle.
        var place = card.Owner.Need<BoxCollider2D>().Bounds.Center;
        helpHandService.Stop();
        helpHandService.ExecuteCommands(Transform, new ClickWithFadeCommand(place)).Forget();
    }
}

/// <summary>A hand taps the button that leads to the box map, and stays there until the child touches the screen.</summary>
public sealed class TransferFromMetaHelpHand : NarvoSceneComponent
{
    public Transform OpenLobbyButton = null!;

    private HelpHandService helpHandService = null!;

    [Inject]
    public void Construct(HelpHandService helpHandService) => this.helpHandService = helpHandService;

    /// <summary>Ends when the hand has gone.</summary>
    public async Task ClickOnTransferButton()
    {
        await helpHandService.ExecuteCommands(Transform, new ClickWithBounceCommand(OpenLobbyButton.Position), new WaitActionHelpHandCommand());
        helpHandService.Stop();
    }
}

/// <summary>The hand stays until a finger touches the screen.</summary>
public sealed class WaitActionHelpHandCommand : IHelpHandCommand
{
    public Task Execute(HelpHand helpHand) => Wait.Until(() => InputMT.IsInUse, helpHand.WhileAlive);
}
