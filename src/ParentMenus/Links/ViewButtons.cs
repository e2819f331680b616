namespace Pexil.ParentMenus;

/// <summary>The messages about views that buttons open and close. Each carries the view's <see cref="OrunAppUIViewMode"/>.</summary>
public static class OrunAppUIViewEvent
{
    public const string BeforeCreateUIView = "OrunAppUIViewEvent.BeforeCreateUIView", CancelCreateUIView = "OrunAppUIViewEvent.CancelCreateUIView";
    public const string ShowUIView = "OrunAppUIViewEvent.ShowUIView", CloseUIView = "OrunAppUIViewEvent.CloseUIView";
    public const string AfterCloseUIView = "OrunAppUIViewEvent.AfterCloseUIView", BreakCloseUIView = "OrunAppUIViewEvent.breakCloseUIView";
}

/// <summary>A button that shows or hides something, with <see cref="fading"/> while the screen is dark.</summary>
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

    /// <summary>Runs an action between a fade-out and a fade-in, which comes even if the button is gone by then. A new scene needs none.</summary>
    protected async Task ActInTheDark(Action action, float rest)
    {
        var scene = Owner.Scene;
        widgetSettings.canExecute = false;
        OvScreenFaderController.Run(OrunAppFadingMode.OutContinued, fadingOutTime);
        await Wait.Seconds(fadingOutTime + rest);
        if (!IsDestroyed) Report.Guard(action, this);
        if (scene.IsLoaded) OvScreenFaderController.Run(OrunAppFadingMode.In, fadingInTime);
        await Wait.NextFrame(WhileAlive);
        await Wait.Seconds(fadingInTime, WhileAlive);
        widgetSettings.canExecute = true;
    }
}

/// <summary>A button that shows a view. The app's state holds the view's flag for as long as both exist.</summary>
public abstract class ShowingViewButton : FadingViewButton
{
    private OrunAppUIViewMode heldMode;
    private SceneObject? heldView;

    protected override void DoAwake() => Messages.Subscribe(OrunAppUIViewEvent.CloseUIView, ForgetMode);

    protected override void Frame()
    {
        // The view may have been destroyed with its scene, or by other code.
        if (heldView is not null && !heldView.IsLive()) ReleaseMode();
    }

    protected override void DoDestroy()
    {
        Messages.Unsubscribe(OrunAppUIViewEvent.CloseUIView, ForgetMode);
        ReleaseMode();
    }

    protected void HoldMode(OrunAppUIViewMode mode, SceneObject? view = null)
    {
        AppState.UIViewMode |= mode;
        (heldMode, heldView) = (mode, view);
    }

    protected void ReleaseMode()
    {
        if (heldMode != 0 && AppState.instance is { } state) state.UIViewMode &= ~heldMode;
        (heldMode, heldView) = (0, null);
    }

    private void ForgetMode(OrunAppUIViewMode mode)
    {
        if (mode == heldMode) ReleaseMode();
    }

    /// <summary>Tells that a view is to come, asks for a grown-up if need be, and shows it.</summary>
    protected void Show(OrunAppUIViewMode mode, Action show)
    {
        HoldMode(mode);
        Messages.Send(OrunAppUIViewEvent.BeforeCreateUIView, mode);
        this.BehindGate(() => Act(show), () =>
        {
            ReleaseMode();
            Messages.Send(OrunAppUIViewEvent.CancelCreateUIView, mode);
        });
    }
}

/// <summary>Switches a view that is there on or off.</summary>
public sealed class ActiveUIView : ShowingViewButton
{
    public OrunAppUIViewMode modeUIView;
    public SceneObject? UIView;
    public bool makeActive = true;

    protected override void DoTouch()
    {
        if (!UIView.IsLive() || DoBreakTouch()) return;
        if (makeActive)
        {
            Show(modeUIView, () =>
            {
                UIView.IsOn = true;
                HoldMode(modeUIView, UIView);
            });
            return;
        }

        AppState.UIViewMode &= ~modeUIView;
        Messages.Send(OrunAppUIViewEvent.CloseUIView, modeUIView);
        this.BehindGate(() => Act(() => UIView.IsOn = false));
    }
}

/// <summary>Makes a view from its template.</summary>
public sealed class OpenUIView : ShowingViewButton
{
    public SceneObject? UIContainer;
    public bool autoBindUIContainer = true;
    public OrunAppUIViewMode modeUIView;
    public string uriUIView = "UI/infoUIView";
    public Vector3 positionUIView, scaleUIView = Vector3.One;
    public Quaternion rotationUIView = Quaternion.Identity;

    protected override bool DoBreakTouch() => base.DoBreakTouch() || AppState.IsShowUIView;

    protected override void DoAwake()
    {
        base.DoAwake();
        if (UIContainer is null && autoBindUIContainer) UIContainer = Search.Named(AppConfig.UIContainerName);
    }

    protected override void DoTouch()
    {
        if (!DoBreakTouch()) Show(modeUIView, Open);
    }

    private void Open()
    {
        var view = Assets.Find<SceneObject>(uriUIView)?.Copy(UIContainer.Live()?.Transform);
        if (view is null) ReleaseMode();
        else
        {
            HoldMode(modeUIView, view);
            if (UIContainer.IsLive())
                (view.Transform.LocalPosition, view.Transform.LocalRotation, view.Transform.LocalScale) = (positionUIView, rotationUIView, scaleUIView);
        }

        Messages.Send(OrunAppUIViewEvent.ShowUIView, modeUIView, view is not null);
    }
}

/// <summary>Closes the view in which it stands; it names the same flag as the button that opened it.</summary>
public class CloseUIView : FadingViewButton
{
    private bool holdsLock;

    public SceneObject? UIView;
    public OrunAppUIViewMode UIViewMode;

    /// <summary>Afterwards memory that is no longer used is freed.</summary>
    public bool callUnloadAssets;

    /// <summary>The Back key closes too.</summary>
    public bool isHookEsc;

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
        TryDoTouch(useBaseImplementation: true);
        if (!UIView.IsLive()) return;
        beforeTemplateCloseEvent?.Invoke(this);
        Messages.Send(OrunAppUIViewEvent.CloseUIView, UIViewMode);
        // If the buttons are locked already, whoever locked them unlocks them.
        if (fading && !AppState.lockWidgets) holdsLock = AppState.lockWidgets = true;
        Act(Close);
    }

    protected override void Frame()
    {
        if (!isHookEsc || AppState.IsShowParentalGate || !Keys.WentUp(RemoteKey.Back)) return;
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
        RestoreLock();
        OnAction();
        Messages.Send(OrunAppUIViewEvent.AfterCloseUIView, UIViewMode);
    }

    /// <summary>Unlocks the buttons, also when this one is destroyed while the screen is still fading out.</summary>
    private void RestoreLock()
    {
        if (holdsLock && AppState.instance is { } state) state.lockWidgets = false;
        holdsLock = false;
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
