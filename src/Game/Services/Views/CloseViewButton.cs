namespace Pexil.Game;

/// <summary>Closes the view on top. So does the Back key, unless a dialog lies over the view.</summary>
public sealed class CloseViewButton : UIButton, IWayBack
{
    [Inject] private readonly ViewState viewState = null!;
    [Inject] private readonly Config.AppState appState = null!;

    protected override Task OnClick()
    {
        viewState.CloseCurrentView();
        return Task.CompletedTask;
    }

    protected override void Frame()
    {
        if (!Keys.WentUp(RemoteKey.Back) || appState.IsShowUIView || Owner.GetInParents<View>() != viewState.CurrentView) return;
        Keys.Take();
        OnMouseUpAsButtonMT().Forget();
    }
}
