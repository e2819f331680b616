namespace Pexil.ParentMenus;

/// <summary>What is told of views that buttons open and close, each time with the view's bit.</summary>
public static class OrunAppUIViewEvent
{
    public const string BeforeCreateUIView = "OrunAppUIViewEvent.BeforeCreateUIView", CancelCreateUIView = "OrunAppUIViewEvent.CancelCreateUIView";
    public const string ShowUIView = "OrunAppUIViewEvent.ShowUIView", CloseUIView = "OrunAppUIViewEvent.CloseUIView";
    public const string AfterCloseUIView = "OrunAppUIViewEvent.AfterCloseUIView", BreakCloseUIView = "OrunAppUIViewEvent.breakCloseUIView";
}

/// <summary>A button that shows something, behind a short darkness if it is to.</summary>
public abstract class FadingViewButton : ButtonWidget
{
    public bool fading;
    public float fadingOutTime = 0.5f, fadingInTime = 0.5f;

    protected static AppState AppState => AppState.instance!;

    protected override bool DoBreakTouch() => base.DoBreakTouch() || AppState.lockWidgets;

    protected void Act(Action action)
    {
        if (fading) ActInTheDark(action, AppConfig.TimeWaitFinishing).Forget();
        else action();
    }

    protected async Task ActInTheDark(Action action, float rest)
    {
        widgetSettings.canExecute = false;
        OvScreenFaderController.Run(OrunAppFadingMode.OutContinued, fadingOutTime);
        await Wait.Seconds(fadingOutTime + rest, WhileAlive);
        Try(action);
        OvScreenFaderController.Run(OrunAppFadingMode.In, fadingInTime);
        await Wait.NextFrame(WhileAlive);
        await Wait.Seconds(fadingInTime, WhileAlive);
        widgetSettings.canExecute = true;
    }
}

/// <summary>Switches a view that is there on or off.</summary>
public sealed class ActiveUIView : FadingViewButton
{
    public OrunAppUIViewMode modeUIView;
    public SceneObject? UIView;
    public bool makeActive = true;

    protected override void DoTouch()
    {
        if (!UIView.IsLive() || DoBreakTouch()) return;
        if (makeActive) AppState.UIViewMode |= modeUIView;
        else AppState.UIViewMode &= ~modeUIView;
        Messages.Send(makeActive ? OrunAppUIViewEvent.BeforeCreateUIView : OrunAppUIViewEvent.CloseUIView, modeUIView);
        this.BehindGate(() => Act(() => UIView.IsOn = makeActive), () =>
        {
            if (!makeActive) return;
            AppState.UIViewMode &= ~modeUIView;
            Messages.Send(OrunAppUIViewEvent.CancelCreateUIView, modeUIView);
        });
    }
}

/// <summary>Makes a view from its template. Its bit stands for as long as the view does.</summary>
public sealed class OpenUIView : FadingViewButton
{
    private SceneObject? view;
    private bool holdsMode;

    public SceneObject? UIContainer;
    public bool autoBindUIContainer = true;
    public OrunAppUIViewMode modeUIView;
    public string uriUIView = "UI/infoUIView";
    public Vector3 positionUIView, scaleUIView = Vector3.One;
    public Quaternion rotationUIView = Quaternion.Identity;

    protected override bool DoBreakTouch() => base.DoBreakTouch() || AppState.IsShowUIView;

    protected override void DoAwake()
    {
        Messages.Subscribe(OrunAppUIViewEvent.CloseUIView, ForgetMode);
        if (UIContainer is null && autoBindUIContainer) UIContainer = Search.Named(AppConfig.UIContainerName);
    }

    protected override void DoTouch()
    {
        if (DoBreakTouch()) return;
        AppState.UIViewMode |= modeUIView;
        holdsMode = true;
        Messages.Send(OrunAppUIViewEvent.BeforeCreateUIView, modeUIView);
        this.BehindGate(() => Act(Open), () =>
        {
            ReleaseMode();
            Messages.Send(OrunAppUIViewEvent.CancelCreateUIView, modeUIView);
        });
    }

    protected override void Frame()
    {
        // It may have gone with its scene, or by another hand.
        if (view is null || view.IsLive()) return;
        view = null;
        ReleaseMode();
    }

    protected override void DoDestroy()
    {
        Messages.Unsubscribe(OrunAppUIViewEvent.CloseUIView, ForgetMode);
        ReleaseMode();
    }

    private void Open()
    {
        view = Assets.Find<SceneObject>(uriUIView)?.Copy(UIContainer.Live()?.Transform);
        if (view is null) ReleaseMode();
        else if (UIContainer.IsLive())
            (view.Transform.LocalPosition, view.Transform.LocalRotation, view.Transform.LocalScale) = (positionUIView, rotationUIView, scaleUIView);
        Messages.Send(OrunAppUIViewEvent.ShowUIView, modeUIView, view is not null);
    }

    private void ForgetMode(OrunAppUIViewMode mode)
    {
        if (mode == modeUIView) ReleaseMode();
    }

    private void ReleaseMode()
    {
        if (holdsMode && AppState.instance is { } state) state.UIViewMode &= ~modeUIView;
        holdsMode = false;
    }
}

/// <summary>Closes the view in which it stands; it names the same bit as the button that opened it.</summary>
public class CloseUIView : ButtonWidget
{
    private bool? lockBefore;

    public SceneObject? UIView;
    public OrunAppUIViewMode UIViewMode;

    /// <summary>Afterwards what nobody uses any more is let go.</summary>
    public bool callUnloadAssets;

    /// <summary>The Back key closes too.</summary>
    public bool isHookEsc;

    public bool fading;
    public float fadingOutTime = 0.5f, fadingInTime = 0.5f;

    [NotStored] public Action<CloseUIView>? beforeTemplateCloseEvent;

    protected virtual void OnAction()
    {
        UIView.Live()?.Destroy();
        UIView = null;
    }

    protected override void DoAwake() => UIView ??= Transform.Parent?.Owner;

    protected override bool DoBreakTouch()
    {
        if (widgetSettings.canExecute) return false;
        Messages.Send(OrunAppUIViewEvent.BreakCloseUIView, UIViewMode);
        return true;
    }

    protected override void DoTouch()
    {
        base.DoTouch();
        if (!UIView.IsLive()) return;
        beforeTemplateCloseEvent?.Invoke(this);
        Messages.Send(OrunAppUIViewEvent.CloseUIView, UIViewMode);
        if (fading) CloseInTheDark().Forget();
        else Close();
    }

    protected override void Frame()
    {
        if (!isHookEsc || AppState.instance!.IsShowParentalGate || !Keys.WentUp(RemoteKey.Back)) return;
        Keys.Take();
        Touch();
    }

    protected override void DoDestroy()
    {
        RestoreLock();
        if (AppState.instance is { } state) state.breakScroll = false;
        if (callUnloadAssets) GC.Collect(2, GCCollectionMode.Optimized, blocking: false);
    }

    private void Close()
    {
        OnAction();
        Messages.Send(OrunAppUIViewEvent.AfterCloseUIView, UIViewMode);
    }

    private async Task CloseInTheDark()
    {
        widgetSettings.canExecute = false;
        lockBefore = AppState.instance!.lockWidgets;
        AppState.instance.lockWidgets = true;
        OvScreenFaderController.Run(OrunAppFadingMode.OutContinued, fadingOutTime);
        await Wait.Seconds(fadingOutTime + AppConfig.TimeWaitFinishing, WhileAlive);
        widgetSettings.canExecute = true;
        RestoreLock();
        Close();
        OvScreenFaderController.Run(OrunAppFadingMode.In, fadingInTime);
    }

    /// <summary>Also when the button goes while it is still getting dark.</summary>
    private void RestoreLock()
    {
        if (lockBefore is { } before && AppState.instance is { } state) state.lockWidgets = before;
        lockBefore = null;
    }
}

/// <summary>Leaves time to see the button answer.</summary>
public sealed class CloseUIViewWithDelay : CloseUIView
{
    public float delay = 0.5f;

    protected override void OnAction() => CloseLater().Forget();

    private async Task CloseLater()
    {
        await Wait.RealSeconds(delay, WhileAlive);
        base.OnAction();
    }
}
