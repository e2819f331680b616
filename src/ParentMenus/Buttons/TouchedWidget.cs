namespace Pexil.ParentMenus;

/// <summary>What the touch buttons share: one touch for each tap, with a click, a short wobble, and the button's work after it.</summary>
public abstract class TouchedWidget : Component
{
    private bool isReacting, isPressed;
    private bool executesAfterReaction = true;
    private double reactionStart;
    private int returnFrames;
    private Vector3 restScale = Vector3.One, pressedScale = Vector3.One, returnStep;

    public ButtonWidgetSettings widgetSettings = new();

    /// <summary>Within a touch, until the size has come back.</summary>
    public bool isWidgetTouch { get; private set; }

    /// <summary>The button's work is done.</summary>
    public bool isWidgetTouchComplete { get; set; } = true;

    /// <summary>All buttons of the kind that are busy with a touch. Each stands there once and only takes itself away.</summary>
    private protected abstract HashSet<TouchedWidget> Busy { get; }

    // What a button decides for itself -------------------------------------------------------------------------------

    protected virtual void DoAwake() { }

    protected virtual void DoStart() { }

    /// <summary>True refuses the touch.</summary>
    protected virtual bool DoBreakTouch() => !widgetSettings.canExecute;

    /// <summary>The button's work.</summary>
    protected virtual void DoTouch() { }

    protected virtual void DoStartTouch() { }

    protected virtual void DoDestroy() { }

    private protected virtual void FocusChanged(bool hasFocus) { }

    private protected virtual Vector3 ReadRestScale() => Scale;

    // Touches ----------------------------------------------------------------------------------------------------------

    public virtual void OnMouseDownMT()
    {
        if (!widgetSettings.canExecute) return;
        if (widgetSettings.useMouseDown) Touch();
        else
        {
            pressedScale = restScale * widgetSettings.touchEffect.selectedScale;
            Scale = pressedScale;
            FocusChanged(true);
        }

        isPressed = true;
    }

    public virtual void OnMouseExitMT()
    {
        if (!widgetSettings.useMouseDown && !isReacting)
        {
            Scale = restScale;
            FocusChanged(false);
        }

        isPressed = false;
    }

    public virtual void OnMouseUpAsButtonMT()
    {
        if (widgetSettings.useMouseDown || !isPressed) return;
        Scale = restScale;
        Touch();
    }

    /// <summary>As if the button had been tapped.</summary>
    public void TriggerTouch() => Touch();

    /// <summary>The wobble alone, without the button's work.</summary>
    public void TriggerReaction()
    {
        if (!widgetSettings.isTouchEffect || isReacting) return;
        restScale = Scale;
        reactionStart = Clock.Time;
        isReacting = true;
        executesAfterReaction = false;
    }

    protected void Touch()
    {
        if (widgetSettings.ignoreMultiTouch && Busy.Count > 0 || isWidgetTouch && !isWidgetTouchComplete || DoBreakTouch()) return;
        DoStartTouch();
        if (widgetSettings.isAudioEffect) Audio.PlayClick();
        isWidgetTouch = true;
        isWidgetTouchComplete = false;
        Busy.Add(this);
        if (!widgetSettings.isTouchEffect)
        {
            TryDoTouch();
            Complete();
            return;
        }

        TriggerReaction();
        executesAfterReaction = true;
        if (!widgetSettings.asyncTouch) return;
        if (widgetSettings.asyncFrameRunTouch <= 0) TryDoTouch();
        else TouchLater().Forget();
    }

    /// <summary>A button whose work fails stays alive.</summary>
    private void TryDoTouch() => Report.Guard(DoTouch, this);

    private async Task TouchLater()
    {
        await Wait.Frames(widgetSettings.asyncFrameRunTouch, WhileActive);
        TryDoTouch();
    }

    private void Complete()
    {
        isWidgetTouchComplete = true;
        Busy.Remove(this);
    }

    // Size -------------------------------------------------------------------------------------------------------------

    /// <summary>Takes the size at which the button rests anew.</summary>
    public void RefreshWidgetScale()
    {
        restScale = pressedScale = ReadRestScale();
        returnStep = default;
    }

    public void UpdateWidgetScale(Vector3 widgetLocalScale)
    {
        Scale = widgetLocalScale;
        RefreshWidgetScale();
    }

    private protected Vector3 Scale
    {
        get => widgetSettings.widget.IsLive() ? widgetSettings.widget.Transform.LocalScale : restScale;
        set
        {
            if (widgetSettings.widget.IsLive()) widgetSettings.widget.Transform.LocalScale = value;
        }
    }

    private void ReturnToRest()
    {
        if (returnFrames < widgetSettings.afterTouchSkipFrames)
        {
            Scale -= returnStep;
            returnFrames++;
            return;
        }

        returnFrames = 0;
        isWidgetTouch = false;
        Scale = restScale;
    }

    protected void ReactionEffect()
    {
        var effect = widgetSettings.touchEffect;
        var part = effect.duration > 0 ? (float)((Clock.Time - reactionStart) / effect.duration) : 1;
        var scale = restScale * effect.extraScale;
        if (effect.WobbleReaction(part, ref scale))
        {
            Scale = scale;
            return;
        }

        isReacting = false;
        returnStep = (Scale - restScale) / Math.Max(widgetSettings.afterTouchSkipFrames, 1);
        if (!widgetSettings.asyncTouch && executesAfterReaction) TryDoTouch();
        Complete();
    }

    // Life -------------------------------------------------------------------------------------------------------------

    protected override void Wake()
    {
        widgetSettings.widget ??= Owner;
        widgetSettings.widgetCollider = Owner.Get<Collider>();
        RefreshWidgetScale();
        DoAwake();
    }

    protected override void FirstFrame()
    {
        RefreshWidgetScale();
        DoStart();
    }

    protected override void Late()
    {
        if (isWidgetTouch && isWidgetTouchComplete) ReturnToRest();
        if (isReacting) ReactionEffect();
    }

    /// <summary>A touch ends with the button that is switched off in its midst; all others would wait for it for ever.</summary>
    protected override void Disabled()
    {
        if (isReacting || isPressed) Scale = restScale;
        isReacting = isPressed = isWidgetTouch = false;
        returnFrames = 0;
        Complete();
    }

    protected override void Destroyed() => DoDestroy();
}
