namespace Pexil.Game;

/// <summary>Tells parents about terms and privacy. It is shown whenever a plan names it, whatever was agreed before.</summary>
public sealed class PrivacyPolicyView : View;

/// <summary>Agrees, and closes the view.</summary>
public sealed class PrivacyPolicyPassButton : UIButton
{
    private static readonly DataKey SaveKey = new("Meeting", "PrivacyView");

    private PrefsSaveLoadService saveLoadService = null!;
    private ViewState viewState = null!;

    [Inject]
    public void Construct(PrefsSaveLoadService saveLoadService, ViewState viewState) => (this.saveLoadService, this.viewState) = (saveLoadService, viewState);

    public bool PrivacyPolicyPassed
    {
        get => saveLoadService.LoadOr(SaveKey, false);
        set => saveLoadService.Save(SaveKey, value);
    }

    protected override Task OnClick()
    {
        PrivacyPolicyPassed = true;
        viewState.CloseCurrentView();
        return Task.CompletedTask;
    }
}

/// <summary>Opens the view as a popup of the start or of a sequence.</summary>
public sealed class PrivacyPolicyMeetingUnit : IViewUnit
{
    private readonly UIViewFactory viewFactory;

    public PrivacyPolicyMeetingUnit(UIViewFactory viewFactory, ViewState viewState)
    {
        this.viewFactory = viewFactory;
        viewState.AddViewClosedCallbackFor(ViewType.PrivacyPolicyView, Close);
    }

    event EventHandler<MeetingUnitArgs>? IMeetingUnit.OnOpened { add { } remove { } }
    public event EventHandler<MeetingUnitArgs>? OnClosed;

    public void Execute(MeetingSource source) => viewFactory.Open(ViewType.PrivacyPolicyView, ViewSource.Meeting, Close).Forget();

    private void Close() => OnClosed?.Invoke(this, new());
}
