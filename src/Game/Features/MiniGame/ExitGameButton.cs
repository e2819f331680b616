namespace Pexil.Game;

/// <summary>Leaves the game for the map. On a television only Back does it: an arrow that misses the letters must not lead here.</summary>
public sealed class ExitGameButton : UIButton, IWayBack, IHasOwnKey
{
    [Inject] private readonly MiniGameLifecycle lifeCycle = null!;

    protected override Task OnClick()
    {
        lifeCycle.CloseGame();
        return Task.CompletedTask;
    }
}
