namespace Pexil.Core;

/// <summary>Shows the hand's gestures for trying them.</summary>
public sealed class HelpHandDebugAPI : NarvoSceneComponent
{
    private const float SwipeTime = 2;

    private static readonly Vector3 Finish = new(767, 0, 0);

    [Inject] private readonly HelpHandService helpHandService = null!;

    public void PlayCLick() => Play(new ClickWithBounceCommand(Vector3.Zero));
    public void PlaySwipe() => Play(Swipe);
    public void PlaySwipeAndClick() => Play(Swipe, new TimeoutCommand(1), new ClickWithBounceCommand(Finish));

    private static SwipeCommand Swipe => new(Vector3.Zero, Finish, SwipeTime);

    private void Play(params IHelpHandCommand[] commands) => helpHandService.ExecuteCommands(Transform, commands).Forget();
}
