namespace Pexil.ParentMenus;

/// <summary>How a button of the parents' dialogs answers a touch.</summary>
public sealed class ButtonWidgetSettings
{
    /// <summary>The object whose size moves; the button's own, if none is set.</summary>
    public SceneObject? widget;

    /// <summary>Buttons that open something ask for a grown-up first.</summary>
    public bool parentalGate = true;

    public bool isAudioEffect = true;

    /// <summary>Answers the press instead of the release.</summary>
    public bool useMouseDown;

    public Collider? widgetCollider;

    /// <summary>The button wobbles, and does its work after that.</summary>
    public bool isTouchEffect = true;

    public TouchEffectParameters touchEffect = new();
    public bool showAdvncedMode;

    /// <summary>Frames in which the size comes back after the wobble.</summary>
    public int afterTouchSkipFrames;

    /// <summary>Refuses a touch while any other button is busy with one.</summary>
    public bool ignoreMultiTouch = true;

    /// <summary>Does its work so many frames after the touch, while it still wobbles.</summary>
    public bool asyncTouch;

    public int asyncFrameRunTouch = 2;

    [Stored] private bool _canExecute = true;

    /// <summary>A button that is off cannot be hit either.</summary>
    public bool canExecute
    {
        get => _canExecute;
        set
        {
            _canExecute = value;
            if (widgetCollider.IsLive()) widgetCollider.IsEnabled = value;
        }
    }
}
