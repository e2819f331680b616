namespace Pexil.Game;

/// <summary>An opened box starts its character's game.</summary>
public sealed class CharacterSelectSubscriber(ConveyorScroller scroller, GameSelectService gameSelectService, AppStateMachine appStateMachine) : IInitializable
{
    private AppState sceneState;

    public void Initialize()
    {
        sceneState = appStateMachine.CurrentState;
        scroller.OnSelectCharacter += SelectCharacter;
    }

    private void SelectCharacter(object? sender, CharacterType character)
    {
        // While the lid opened, another touch may have led away already.
        if (appStateMachine.CurrentState == sceneState) gameSelectService.SelectCharacter(character, AppState.MiniGame);
    }
}
