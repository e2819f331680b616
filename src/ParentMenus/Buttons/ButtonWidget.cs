namespace Pexil.ParentMenus;

/// <summary>The button of the parents' dialogs. It tells of everything that the pointer does to it.</summary>
public class ButtonWidget : TouchedWidget
{
    private static readonly HashSet<TouchedWidget> busy = [];

    static ButtonWidget() => Statics.Begin(busy.Clear);

    public event Action<ButtonWidget>? Touched;
    public event Action<ButtonWidget>? MouseDown;
    public event Action<ButtonWidget>? MouseDrag;
    public event Action<ButtonWidget>? MouseEnter;
    public event Action<ButtonWidget>? MouseExit;
    public event Action<ButtonWidget>? MouseOver;
    public event Action<ButtonWidget>? MouseUp;
    public event Action<ButtonWidget>? MouseUpAsButton;
    public event Action<ButtonWidget>? GotFocus;
    public event Action<ButtonWidget>? LostFocus;

    /// <summary>Touches in progress on all such buttons.</summary>
    public static int countTouchInProcess => busy.Count;

    private protected override HashSet<TouchedWidget> Busy => busy;

    /// <summary>Called once when the program starts. From then on <see cref="AppState.ResetState"/> also forgets the touches in progress.</summary>
    public static void SubscribeToResetTouchInProcessRequest() => AppState.ButtonWidgetResettingTouchInProcess += ResetTouchInProcess;

    public static void ResetTouchInProcess() => busy.Clear();

    public void UpdateWidgetScale(Vector3 widgetLocalScale, Vector3 effectInitialScale)
    {
        widgetSettings.touchEffect.initialScale = effectInitialScale;
        UpdateWidgetScale(widgetLocalScale);
    }

    protected override void DoTouch() => TellTouched();

    /// <summary>Does the button's own work, or with the base implementation only raises <see cref="Touched"/>.</summary>
    protected void TryDoTouch(bool useBaseImplementation) => Report.Guard(useBaseImplementation ? TellTouched : DoTouch, this);

    private void TellTouched() => Touched?.Invoke(this);

    public override void OnMouseDownMT()
    {
        MouseDown?.Invoke(this);
        base.OnMouseDownMT();
    }

    public override void OnMouseExitMT()
    {
        MouseExit?.Invoke(this);
        base.OnMouseExitMT();
    }

    public override void OnMouseUpAsButtonMT()
    {
        MouseUpAsButton?.Invoke(this);
        base.OnMouseUpAsButtonMT();
    }

    public void OnMouseDragMT() => MouseDrag?.Invoke(this);
    public void OnMouseEnterMT() => MouseEnter?.Invoke(this);
    public void OnMouseOverMT() => MouseOver?.Invoke(this);
    public void OnMouseUpMT() => MouseUp?.Invoke(this);

    private protected override void FocusChanged(bool hasFocus) => (hasFocus ? GotFocus : LostFocus)?.Invoke(this);

    private protected override Vector3 ReadRestScale() =>
        widgetSettings.touchEffect.initialScale is var initial && initial != default ? initial : base.ReadRestScale();
}

public static class ButtonWidgetExtensions
{
    public static void EnableTouch(this ButtonWidget button, bool value) => button.widgetSettings.canExecute = value;

    /// <summary>Touches a button as a finger would, or only lets it wobble.</summary>
    public static void Trigger(this ButtonWidget? button, bool touch)
    {
        // A touch on a button that is off would never end, and no other button would answer.
        if (button is not { IsRunning: true }) return;
        if (touch) button.TriggerTouch();
        else button.TriggerReaction();
    }
}
