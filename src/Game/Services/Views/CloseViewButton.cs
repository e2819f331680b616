namespace Pexil.Game;

/// <summary>Closes the view on top.</summary>
public sealed class CloseViewButton : UIButton, ILeadsAway
{
    [Inject] private readonly ViewState viewState = null!;

    protected override Task OnClick()
    {
        viewState.CloseCurrentView();
        return Task.CompletedTask;
    }
}
