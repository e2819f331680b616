namespace Pexil.Game;

/// <summary>Holds what plays, switched off until the game starts.</summary>
public sealed class GameplayStarter : Component
{
    public List<SceneObject> GameplayObjects = [];

    public void StartGame()
    {
        foreach (var o in GameplayObjects) o.IsOn = true;
    }
}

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

/// <summary>Leaves the game for the map.</summary>
public sealed class ExitGameButton : UIButton
{
    [Inject] private readonly MiniGameLifecycle lifeCycle = null!;

    protected override Task OnClick()
    {
        lifeCycle.CloseGame();
        return Task.CompletedTask;
    }
}
