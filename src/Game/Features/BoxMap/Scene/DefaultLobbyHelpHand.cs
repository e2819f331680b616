namespace Pexil.Game;

/// <summary>
/// A hand taps the box in front, on a television the selected one, when nobody has touched the screen for a while. It never invites a child to another
/// app: then it taps the next box. It waits while a window is open.
/// </summary>
public sealed class DefaultLobbyHelpHand : NarvoSceneComponent
{
    private HelpHandService helpHandService = null!;
    private ITimerService timerService = null!;
    private ConveyorScroller conveyorScroller = null!;

    public float Timeout = 8;

    [Inject]
    public void Construct(HelpHandService helpHandService, ITimerService timerService, ConveyorScroller conveyorScroller) =>
        (this.helpHandService, this.timerService, this.conveyorScroller) = (helpHandService, timerService, conveyorScroller);

    protected override void Wake() => timerService.Start(WhileAlive);

    protected override void Frame()
    {
        if (InputMT.IsInUse || InputMT.GetMouseButton(0) || Veil.Covers(Transform))
        {
            helpHandService.Stop();
            timerService.Reset();
        }

        if (timerService.CurrentSeconds < Timeout) return;
        var box = RemoteControl.Selected?.Get<Box>() ?? conveyorScroller.GetClosetsToAnchorPexil(1).FirstOrDefault();
        // On a television Enter opens that box then, and neither the letters' map nor the parents' menu.
        if (box is not null && RemoteControl.Reachable.Contains(box.Owner)) RemoteControl.Suggest(box.Owner);
        helpHandService.ExecuteCommands(Transform, new ClickWithFadeCommand(new(box?.Transform.Position.X ?? 0, 0, 0))).Forget();
        timerService.Reset();
    }
}
