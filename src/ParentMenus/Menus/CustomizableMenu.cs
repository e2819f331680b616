namespace Pexil.ParentMenus;

/// <summary>A menu whose template is chosen by a design's name.</summary>
/// <typeparam name="T">What its view can do.</typeparam>
public abstract class CustomizableMenu<T> : IMenuDesign where T : class
{
    private readonly Vector3 localPositionOffset = new(0, 0, -2);

    /// <summary>The view of the menu that was opened last.</summary>
    protected T? View { get; private set; }

    protected abstract string BaseTemplatePath { get; }

    protected abstract void Initialize(string design, Action<EventArgs>? success, Action<EventArgs>? closed);

    public bool Show(string design, Action<EventArgs>? success, Action<EventArgs>? closed)
    {
        // The name may come from outside: the catalogue knows the address, or there is no such menu.
        if (Assets.Find<SceneObject>($"{BaseTemplatePath} ({design.ToLowerInvariant()})") is not { } template) return false;
        var menu = PutIntoContainer(template, localPositionOffset);
        var isOpen = false;
        try
        {
            View = menu.GetAllBelow<T>().FirstOrDefault(v => v is Component { Owner.IsActive: true });
            if (View is null) return false;
            Initialize(design, success, closed);
            return isOpen = true;
        }
        finally
        {
            // Half a menu would cover the game for ever.
            if (!isOpen) menu.Destroy();
        }
    }

    internal static SceneObject PutIntoContainer(SceneObject template, Vector3 position)
    {
        var copy = template.Copy(AppState.instance!.UIContainer?.Transform);
        (copy.Transform.LocalPosition, copy.Transform.LocalScale) = (position, Vector3.One);
        return copy;
    }
}

/// <summary>
/// What the standard menus share: while one is open the scene knows of it and looks for no gestures. Its first answer ends it.
/// </summary>
public abstract class StandardMenuView : Component
{
    private IDisposable? gestures;

    [NotStored] protected string menuType = "";

    private protected abstract OrunAppUIViewMode Mode { get; }

    /// <summary>The message that tells of the end; in capitals it goes to the graphs.</summary>
    private protected abstract string CloseMessage { get; }

    public void SetDesignType(string design) => menuType = design;

    protected virtual void DoStart() { }

    protected virtual void DoDestroy() { }

    protected override void Wake()
    {
        AppState.instance!.UIViewMode |= Mode;
        gestures = Gestures.HoldOff();
    }

    protected override void FirstFrame() => DoStart();

    protected override void Destroyed()
    {
        if (AppState.instance is { } state) state.UIViewMode &= ~Mode;
        gestures?.Dispose();
        Messages.Send(CloseMessage);
        Machines.SendAll(CloseMessage.Replace("Close", "_CLOSE").ToUpperInvariant());
        DoDestroy();
    }

    /// <summary>Whatever a listener does, the menu goes.</summary>
    private protected void End(Action notify)
    {
        if (IsDestroyed) return;
        try
        {
            notify();
        }
        finally
        {
            Owner.Destroy();
        }
    }

    /// <summary>These buttons do their work without a gate: it comes after the menu.</summary>
    private protected static void Connect(ButtonWidget button, Action<ButtonWidget> touched)
    {
        button.widgetSettings.parentalGate = false;
        button.Touched += touched;
    }
}
