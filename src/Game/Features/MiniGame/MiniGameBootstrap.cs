namespace Pexil.Game;

/// <summary>Shows what the parents may have to see first, then starts the play.</summary>
public sealed class MiniGameBootstrap(
    GameplayStarter gameplayStarter, MiniGameLifecycle miniGameLifecycle, RateAppService rateAppService, ViewSequenceService viewSequenceService) : IInitializable
{
    public void Initialize() => StartMiniGame();

    public void StartMiniGame()
    {
        rateAppService.Configure(miniGameLifecycle);
        viewSequenceService.PlaySequenceFor(PexilPlacement.MiniGameEnter, MeetingSource.GameRoom, RunGameplay);
    }

    public void RunGameplay()
    {
        gameplayStarter.StartGame();
        miniGameLifecycle.StartGame();
    }
}
