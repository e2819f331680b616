namespace Pexil.Presentation;

/// <summary>
/// A window over the game that a developer's tool fills. It is moved by pulling at any free place, made larger or smaller at its lower
/// right corner, and closed by making it as small as nothing.
/// </summary>
public class GuiWindow(Action<GuiWindow>? bodyCallback = null, Action<GuiWindow>? toolbarCallback = null)
{
    private static readonly GuiContent gcDrag = new() { Text = "//", Tooltip = "drag to resize" };

    /// <summary>At or below this size a window counts as closed.</summary>
    private static readonly Vector2 visibleWindowOffset = new(12, 12);

    private static float guiScaleFactor;

    public static bool CenterOnShow { get; set; }

    public string title = "window";
    public Rect windowRect = new(0, 0, 96, 96);

    /// <summary>While it is shown, no other window answers.</summary>
    public bool modal;

    /// <summary>Free for the tool.</summary>
    public object? object_data;

    /// <summary>The tool closes the window itself when it sees <see cref="attemptToClose"/>.</summary>
    public bool manualClose;

    public Vector2 minWindowSize = new(96, 96);

    private Vector2 scrollPosition;
    private bool isResizing, isDragging;

    /// <summary>Where the mouse took hold, and the window's size or place then.</summary>
    private Rect resizeStart;

    private float last_gui_scale = -1;

    static GuiWindow() => Statics.Begin(() => (CenterOnShow, guiScaleFactor) = (false, 0));

    public bool is_visible { get; private set; }

    /// <summary>Letting go now would close it.</summary>
    public bool mayClose { get; private set; }

    /// <summary>In this frame the window was let go where it may close.</summary>
    public bool attemptToClose { get; private set; }

    // The colours outside the window, for what is not to grow pale with it.
    public Color GUI_backgroundColor { get; private set; }
    public Color GUI_color { get; private set; }
    public Color GUI_contentColor { get; private set; }

    /// <summary>How many times larger than usual, as a power of two from −1 to 1.</summary>
    public static float UserScale
    {
        get => guiScaleFactor;
        set => guiScaleFactor = Math.Clamp(value, -1, 1);
    }

    /// <summary>Pixels for a unit: twenty units are half a centimetre.</summary>
    public static float GuiScaleFactor => PlatformUtils.PixelsPerCm * 0.5f / 20 * MathF.Pow(2, guiScaleFactor);

    /// <summary>To be called within <see cref="Gui.Run"/>.</summary>
    public void Draw()
    {
        if (!is_visible)
        {
            mayClose = attemptToClose = false;
            return;
        }

        (GUI_backgroundColor, GUI_color, GUI_contentColor) = (Gui.BackgroundColor, Gui.Color, Gui.ContentColor);
        if (mayClose) (Gui.BackgroundColor, Gui.Color, Gui.ContentColor) = (Half(GUI_backgroundColor), Half(GUI_color), Half(GUI_contentColor));
        KeepSizeOnScreen();
        Gui.Window(GetHashCode(), windowRect, title, DrawContent, modal);
        (Gui.BackgroundColor, Gui.Color, Gui.ContentColor) = (GUI_backgroundColor, GUI_color, GUI_contentColor);

        static Color Half(Color c) => c.WithAlpha(c.A / 2);
    }

    public void Show()
    {
        if (!is_visible && CenterOnShow) Center();
        is_visible = true;
    }

    /// <summary>Hides the window, which also lets go of the mouse.</summary>
    public void Hide() => is_visible = isResizing = isDragging = false;

    public void Center()
    {
        var room = Screen.Size / (last_gui_scale > 0 ? last_gui_scale : GuiScaleFactor);
        windowRect = Rect.Around(room / 2, windowRect.Size);
    }

    protected virtual void DrawToolbar()
    {
        if (toolbarCallback is not null) Gui.Row(() => toolbarCallback(this));
    }

    protected virtual void DrawBody()
    {
        if (bodyCallback is not null) scrollPosition = Gui.ScrollView(scrollPosition, () => bodyCallback(this));
    }

    private void DrawContent()
    {
        Resize();
        DrawToolbar();
        DrawBody();
        // Last, so that what stands in the window gets the mouse first.
        if (!isResizing) Drag();
    }

    private void KeepSizeOnScreen()
    {
        var scale = GuiScaleFactor;
        if (scale == last_gui_scale) return;
        if (last_gui_scale > 0)
        {
            var ratio = last_gui_scale / scale;
            windowRect = new(windowRect.X * ratio, windowRect.Y * ratio, windowRect.Width * ratio, windowRect.Height * ratio);
        }

        last_gui_scale = scale;
    }

    private void Resize()
    {
        mayClose = attemptToClose = false;
        var style = Gui.Skin.Button;
        var handleSize = style.CalcSize(gcDrag).Y;
        var handle = new Rect(windowRect.Width - handleSize - style.Margin.X, windowRect.Height - handleSize - style.Margin.Y, handleSize + style.Margin.X, handleSize + style.Margin.Y);
        if (isResizing)
        {
            var size = resizeStart.Size + Gui.Mouse - resizeStart.Min();
            mayClose = size.X <= visibleWindowOffset.X + handleSize && size.Y <= visibleWindowOffset.Y + handleSize;
            if (Gui.IsMouseHeld) SetSize(Vector2.Max(size, minWindowSize));
            else
            {
                isResizing = false;
                attemptToClose = mayClose;
                if (mayClose && !manualClose)
                {
                    Hide();
                    SetSize(resizeStart.Size);
                }
            }
        }
        else if (Gui.Current.Type == GuiEventType.MouseDown && Gui.IsOver(handle))
        {
            isResizing = true;
            resizeStart = new(Gui.Mouse.X, Gui.Mouse.Y, windowRect.Width, windowRect.Height);
        }

        var background = Gui.BackgroundColor;
        Gui.BackgroundColor = Color.Clear;
        Gui.Button(handle, gcDrag, style);
        Gui.BackgroundColor = background;
    }

    private void Drag()
    {
        if (isDragging)
        {
            windowRect.X += Gui.Mouse.X - resizeStart.X;
            windowRect.Y += Gui.Mouse.Y - resizeStart.Y;
            isDragging = Gui.IsMouseHeld;
        }
        else if (Gui.Current.Type == GuiEventType.MouseDown && Gui.IsOver(new(0, 0, windowRect.Width, windowRect.Height)))
        {
            isDragging = true;
            resizeStart = new(Gui.Mouse.X, Gui.Mouse.Y, windowRect.X, windowRect.Y);
            Gui.Current.Use();
        }
    }

    private void SetSize(Vector2 size) => (windowRect.Width, windowRect.Height) = (size.X, size.Y);
}
