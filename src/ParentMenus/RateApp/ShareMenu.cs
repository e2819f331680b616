namespace Pexil.ParentMenus;

public interface IShareMenuUI
{
    event EventHandler<ShareMenuEventArgs>? Closed;
    event EventHandler<ShareMenuEventArgs>? Shared;
    void SetDesignType(string design);
}

/// <summary>Invites parents who like the game to tell others of it.</summary>
public sealed class ShareMenu : CustomizableMenu<IShareMenuUI>
{
    protected override string BaseTemplatePath => "UI/shareUIView";

    protected override void Initialize(string design, Action<EventArgs>? success, Action<EventArgs>? closed)
    {
        ShareEngine.SendAnalytics(new() { Action = "show", MenuType = design });
        ShareEngine.Analytics["menuType"] = design;
        View!.SetDesignType(design);
        View.Closed += (_, args) => closed?.Invoke(args);
        View.Shared += (_, args) => success?.Invoke(args);
    }
}

public sealed class ShareMenuStandardUIView : StandardMenuView, IShareMenuUI
{
    public ButtonWidget shareButton = null!, closeButton = null!, lockScreen = null!;

    public event EventHandler<ShareMenuEventArgs>? Closed;
    public event EventHandler<ShareMenuEventArgs>? Shared;

    private protected override OrunAppUIViewMode Mode => OrunAppUIViewMode.ShareMenuView;
    private protected override string CloseMessage => "ov_shrClose";

    protected override void DoStart()
    {
        Connect(shareButton, _ => End(() =>
        {
            Shared?.Invoke(this, new() { Action = "touch", MenuType = menuType });
            Messages.Send("oa_shrSuccess");
        }));
        Connect(closeButton, Close);
        Connect(lockScreen, Close);
    }

    private void Close(ButtonWidget sender) => End(() => Closed?.Invoke(this, new() { Action = "close", MenuType = menuType }));
}

/// <summary>Covers the game while the store asks within it; a touch leads on to the share menu.</summary>
public sealed class ShareMenuLockScreen : Component
{
    private const string ShareLockScreenTemplatePath = "UI/shareLockScreen";

    private static readonly Vector3 LocalPositionOffset = new(0, 0, -2);

    public static void Load()
    {
        if (Assets.Find<SceneObject>(ShareLockScreenTemplatePath) is { } template) CustomizableMenu<object>.PutIntoContainer(template, LocalPositionOffset);
    }

    protected override void FirstFrame() => Owner.Need<ButtonWidget>().Touched += _ =>
    {
        ShareMenuState.readyToShare = true;
        Owner.Destroy();
    };
}
