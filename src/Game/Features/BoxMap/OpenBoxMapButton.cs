namespace Pexil.Game;

/// <summary>Leads to the box map.</summary>
public sealed class OpenBoxMapButton : UIButton
{
    [Inject] private readonly AppStateMachine appStateMachine = null!;

    protected override Task OnClick()
    {
        appStateMachine.ChangeState(AppState.Lobby);
        return Task.CompletedTask;
    }
}
