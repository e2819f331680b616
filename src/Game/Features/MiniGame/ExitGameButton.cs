namespace Pexil.Game;

/// <summary>Leaves the game for the map.</summary>
public sealed class ExitGameButton : UIButton, IWayBack, IHasOwnKey
{
    [Inject] private readonly MiniGameLifecycle lifeCycle = null!;

    protected override Task OnClick()
    {
        lifeCycle.CloseGame();
        return Task.CompletedTask;
    }
}
