namespace Pexil.Game;

/// <summary>A hand taps the box in front when nobody has touched the screen for a while.</summary>
public sealed class DefaultLobbyHelpHand : NarvoSceneComponent
{
    private HelpHandService helpHandService = null!;
    private ITimerService timerService = null!;

    public float Timeout = 8;

    [Inject]
    public void Construct(HelpHandService helpHandService, ITimerService timerService) =>
        (this.helpHandService, this.timerService) = (helpHandService, timerService);

    protected override void Wake() => timerService.Start(WhileAlive);

    protected override void Frame()
    {
        if (InputMT.GetMouseButton(0))
        {
            helpHandService.Stop();
            timerService.Reset();
        }

        if (timerService.CurrentSeconds < Timeout) return;
        helpHandService.ExecuteCommands(Transform, new ClickWithFadeCommand(Vector3.Zero)).Forget();
        timerService.Reset();
    }
}
