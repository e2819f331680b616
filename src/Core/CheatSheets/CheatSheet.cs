namespace Pexil.Core;

/// <summary>The views of the debug sheet; a name is the address of its template.</summary>
public enum CheatSheetViewType
{
    Undefined = 0,
    SettingsView = 1,
    ChooseModeView = 2,
    ChooseModeAdditionalView = 3,
    ManualView = 4,
    ParentsQuiz = 5,
    CleanGalleryMenu = 6,
    AppsPopup1 = 7, AppsPopup2 = 8, AppsPopup3 = 9, AppsPopup4 = 10,
    MotivationPageView = 11,
    YourNameView = 12,
    YourNameWarningView = 13,
    YourNameErrorView = 14,
    AppsPopup5 = 15, AppsPopup6 = 16, AppsPopup7 = 17, AppsPopup8 = 18, AppsPopup9 = 19, AppsPopup10 = 20, AppsPopup11 = 21,
}

/// <summary>Where a view of the debug sheet was opened from.</summary>
public enum CheatSheetViewSource
{
    Undefined = 0,
    MeetingFirst = 1,
    Meeting = 2,
    Info = 3,
    HeadMenu = 4,
    GameMenu = 5,
    ShortTray = 6,
    LongTray = 7,
    Contributor = 8,
    ComingSoon = 9,
    Popup = 10,
    AfterGame = 11,
    Manual = 12,
    ParentZone = 13,
    GameCategory = 14,
    LineMenu = 15,
    ContributorOpen = 16,
}

/// <summary>A view for trying things. It stays where it is when it is closed.</summary>
public class CheatSheetView : BaseView<CheatSheetViewType, CheatSheetViewSource>;

public sealed class CheatSheetUIViewState : ViewStack<CheatSheetViewType, CheatSheetViewSource>;

public sealed class CheatSheetUIViewFactory(AssetProvider assetProvider, CheatSheetUIViewState viewState)
    : IUIViewFactory<CheatSheetView, CheatSheetViewType, CheatSheetViewSource>
{
    private Transform? parent;

    public void Configure(Transform parent) => this.parent = parent;

    public async Task<CheatSheetView?> Instantiate(CheatSheetViewType type, CheatSheetViewSource source)
    {
        var template = await assetProvider.Load<CheatSheetView>(type.ToString()) ?? throw new InvalidOperationException($"There is no view '{type}'");
        await Wait.Until(() => parent.IsLive());
        var view = template.Owner.Copy(parent).Need<CheatSheetView>();
        (view.Transform.Position, view.Transform.Rotation) = (Vector3.Zero, Quaternion.Identity);
        (view.Type, view.Source) = (type, source);
        if (!view.IsDontDestroyPreviousView) viewState.CloseCurrentView();
        viewState.SetCurrentView(view);
        view.OnOpen();
        return view;
    }
}

public sealed class CheatSheetOpenViewButton : UIButton
{
    [Inject] private readonly CheatSheetUIViewFactory viewFactory = null!;

    public CheatSheetViewType CheatSheetViewType;
    public CheatSheetViewSource Source;

    protected override Task OnClick() => viewFactory.Instantiate(CheatSheetViewType, Source);
}

public sealed class CheatSheetCloseViewButton : UIButton
{
    [Inject] private readonly CheatSheetUIViewState viewState = null!;

    protected override Task OnClick()
    {
        viewState.CloseCurrentView();
        return Task.CompletedTask;
    }
}
