namespace Pexil.Game;

/// <summary>A hand taps one of the cards in sight. Any touch takes any hand away.</summary>
public sealed class PostScrollerHelpHand : ScrollerModule
{
    public ContentContainer ContentContainer = null!;
    public HorizontalTweaker HorizontalTweaker = null!;
    public FirstItemFitter FirstItemFitter = null!;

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
        var card = CardOfRemoteControl() ?? inSight.RandomItem();
        // On a television Enter opens what the hand taps.
        RemoteControl.Suggest(card.Owner);
        // A card hangs from its own place: the hand taps its middle.
        var place = card.Owner.Need<BoxCollider2D>().Bounds.Center;
        helpHandService.Stop();
        helpHandService.ExecuteCommands(Transform, new ClickWithFadeCommand(place)).Forget();
    }

    /// <summary>On a television the selected card. If something else is selected, the next letter's, as long as it is in sight.</summary>
    private Transform? CardOfRemoteControl()
    {
        var cards = ContentContainer.Settings.Items;
        return cards.Find(card => card.Owner == RemoteControl.Selected)
            ?? cards.Find(card => card.Owner == FirstItemFitter.Next && RemoteControl.Reachable.Contains(card.Owner));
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
        // On a television Enter does what the child is asked to do.
        RemoteControl.Suggest(Owner);
        await helpHandService.ExecuteCommands(Transform, new ClickWithBounceCommand(OpenLobbyButton.Position), new WaitActionHelpHandCommand());
        helpHandService.Stop();
    }
}

/// <summary>The hand stays until a finger touches the screen.</summary>
public sealed class WaitActionHelpHandCommand : IHelpHandCommand
{
    public Task Execute(HelpHand helpHand) => Wait.Until(() => InputMT.IsInUse, helpHand.WhileAlive);
}
