namespace Pexil.Presentation;

/// <summary>
/// Panels for developers, written anew in every frame by calls that draw a control and tell what was done with it. The same calls run
/// once for each event of the frame and once more to paint. Places are units from the upper left, y downwards.
/// </summary>
public static partial class Gui
{
    /// <summary>What of a group can be seen, and where its own corner lies, both from the screen's corner.</summary>
    private readonly record struct Group(Rect Visible, Vector2 Corner);

    private readonly record struct Shown(int Id, Rect Area, bool IsModal);

    private static readonly Stack<Group> Groups = new();
    private static List<Shown> windows = [], windowsBefore = [];
    private static GuiSkin? skin;
    private static int controls, hotControl;
    private static bool isReachable;

    static Gui() => Statics.Begin(() =>
    {
        (skin, hotControl, KeyboardControl, IsMouseOver) = (null, 0, 0, false);
        (IsEnabled, Color, BackgroundColor, ContentColor, Tooltip) = (true, Color.White, Color.White, Color.White, "");
        Editors.Clear();
        Names.Clear();
        windows.Clear();
        windowsBefore.Clear();
    });

    public static GuiSkin Skin => skin ??= new();

    /// <summary>Off, controls are pale and answer nothing.</summary>
    public static bool IsEnabled { get; set; }

    // All that is drawn, backgrounds, and texts are multiplied with these.
    public static Color Color { get; set; }
    public static Color BackgroundColor { get; set; }
    public static Color ContentColor { get; set; }

    public static GuiEvent Current { get; private set; } = new(GuiEventType.Used, default);

    /// <summary>Of the control below the mouse.</summary>
    public static string Tooltip { get; private set; } = null!;

    /// <summary>The mouse was over a window when the panels were last painted.</summary>
    public static bool IsMouseOver { get; private set; }

    public static bool IsMouseHeld => Touches.Count > 0 && Touches.All[0].IsDown;

    /// <summary>From the corner of the present group.</summary>
    public static Vector2 Mouse => Current.Mouse - Groups.Peek().Corner;

    /// <summary>To be called once a frame, at its end.</summary>
    public static void Run(Action draw)
    {
        var scale = GuiWindow.GuiScaleFactor;
        var pointer = Touches.Count > 0 ? Touches.All[0].Position : Engine.Mouse.Position;
        var mouse = new Vector2(pointer.X, Screen.Height - pointer.Y) / scale;
        if (Touches.Count > 0)
        {
            var phase = Touches.All[0].Phase;
            // A touch ends the typing. If it hits a text field, the pass below begins it again there.
            if (phase == TouchPhase.Began) KeyboardControl = 0;
            Pass(new(phase == TouchPhase.Began ? GuiEventType.MouseDown : IsMouseHeld ? GuiEventType.MouseDrag : GuiEventType.MouseUp, mouse));
            if (!IsMouseHeld) hotControl = 0;
        }

        if (Engine.Mouse.Wheel != 0) Pass(new(GuiEventType.Wheel, mouse, Engine.Mouse.Wheel));
        if (KeyboardControl != 0 && Typing.Text.Length > 0) Pass(new(GuiEventType.Typed, mouse, Text: Typing.Text));
        Sketch.Draw(scale, () => Pass(new(GuiEventType.Repaint, mouse)));
        IsMouseOver = windows.Exists(w => w.IsModal || w.Area.Contains(mouse));

        void Pass(GuiEvent e)
        {
            (Current, controls) = (e, 0);
            (windows, windowsBefore) = (windowsBefore, windows);
            windows.Clear();
            if (e.Type == GuiEventType.Repaint) Tooltip = "";
            isReachable = true;
            Groups.Clear();
            Flows.Clear();
            Begin(new(0, 0, Screen.Width / scale, Screen.Height / scale), default, paints: false);
            draw();
        }
    }

    /// <summary>The last window lies on top, and a modal one keeps the mouse from all others.</summary>
    public static void Window(int id, Rect area, string title, Action content, bool modal = false)
    {
        windows.Add(new(id, area, modal));
        var top = windowsBefore.FindLast(w => w.IsModal);
        if (top == default) top = windowsBefore.FindLast(w => w.Area.Contains(Current.Mouse));
        var before = (isReachable, controls);
        // Windows count their controls apart: what comes and goes in one takes the keyboard from no field of another.
        (isReachable, controls) = (top.Id == id || top == default, unchecked(id * 65537));
        Draw(area, "", Skin.Window, false, false, false, false);
        Begin(area, default);
        if (title.Length > 0) Label(Next(Skin.Label.CalcSize(title)), title);
        content();
        End();
        (isReachable, controls) = before;
    }

    public static void Label(Rect area, GuiContent content, GuiStyle? style = null) => Draw(area, content, style ?? Skin.Label, false, false, false, false);

    /// <summary>Tells when a press that began on it ends on it.</summary>
    public static bool Button(Rect area, GuiContent content, GuiStyle? style = null, bool on = false)
    {
        var id = ++controls;
        var isOver = IsOver(area);
        Draw(area, content, style ?? Skin.Button, on, isOver, isOver && hotControl == id, false);
        if (isOver && Current.Type == GuiEventType.MouseDown)
        {
            hotControl = id;
            Current.Use();
        }

        if (hotControl != id || Current.Type != GuiEventType.MouseUp) return false;
        Current.Use();
        return isOver;
    }

    public static bool Toggle(Rect area, bool on, GuiContent content) => Button(area, content, on: on) ? !on : on;

    /// <summary>Whether the mouse is there, and nothing lies between.</summary>
    public static bool IsOver(Rect area) => IsEnabled && isReachable && Groups.Peek().Visible.Contains(Current.Mouse) && area.Contains(Mouse);

    /// <summary>Shows a part of something larger, and gives the new part after wheel and scroll bars. Ends with <see cref="EndScrollView"/>.</summary>
    public static Vector2 BeginScrollView(Rect area, Vector2 scroll, Vector2 content, bool showH = false, bool showV = false)
    {
        float width = Skin.VerticalScrollbarWidth, height = Skin.HorizontalScrollbarHeight;
        showV |= content.Y > area.Height;
        showH |= content.X > area.Width - (showV ? width : 0);
        var view = new Rect(area.X, area.Y, area.Width - (showV ? width : 0), area.Height - (showH ? height : 0));
        if (Current.Type == GuiEventType.Wheel && IsOver(view))
        {
            scroll.Y -= Current.Wheel * 3 * Skin.Label.FontSize;
            Current.Use();
        }

        if (showV) scroll.Y = Scrollbar(new(view.XMax, view.Y, width, view.Height), scroll.Y, view.Height, content.Y, Mouse.Y - view.Y, Vector2.UnitY);
        if (showH) scroll.X = Scrollbar(new(view.X, view.YMax, view.Width, height), scroll.X, view.Width, content.X, Mouse.X - view.X, Vector2.UnitX);
        scroll = Vector2.Max(default, Vector2.Min(scroll, content - view.Size));
        Begin(view, scroll);
        return scroll;
    }

    public static void EndScrollView() => End();

    private static float Scrollbar(Rect track, float scroll, float view, float content, float mouse, Vector2 axis)
    {
        var id = ++controls;
        if (Current.Type == GuiEventType.MouseDown && IsOver(track)) hotControl = id;
        if (hotControl == id && Current.Type is GuiEventType.MouseDown or GuiEventType.MouseDrag)
        {
            scroll = mouse / view * content - view / 2;
            Current.Use();
        }

        content = Math.Max(content, view);
        scroll = Math.Clamp(scroll, 0, content - view);
        var crossAxis = Vector2.One - axis;
        var (from, size) = (axis * (scroll / content * view), track.Size * crossAxis + axis * (view * view / content));
        Draw(new(track.X + from.X, track.Y + from.Y, size.X, size.Y), "", Skin.Scrollbar, false, false, false, false);
        return scroll;
    }

    private static void Begin(Rect area, Vector2 scroll, bool paints = true)
    {
        var group = Groups.Count > 0 ? Groups.Peek() : new(area, default);
        var corner = group.Corner + area.Min();
        var low = Vector2.Max(corner, group.Visible.Min());
        var high = Vector2.Min(corner + area.Size, group.Visible.Max());
        var size = Vector2.Max(default, high - low);
        Groups.Push(new(new(low.X, low.Y, size.X, size.Y), corner - scroll));
        Flows.Push(new(area.Size));
        if (paints && Current.Type == GuiEventType.Repaint) Sketch.Open(area, scroll);
    }

    private static Vector2 End()
    {
        Groups.Pop();
        if (Current.Type == GuiEventType.Repaint) Sketch.Close();
        return Flows.Pop().Used;
    }

    private static void Draw(Rect area, GuiContent content, GuiStyle style, bool on, bool hover, bool active, bool focused)
    {
        if (Current.Type != GuiEventType.Repaint) return;
        var state = style.StateOf(on, hover, active, focused);
        var color = IsEnabled ? Color : Color.WithAlpha(Color.A / 2);
        if ((state.Background ?? style.Normal.Background).Live() is { } background) Sketch.Fill(area, background, color * BackgroundColor);
        var position = area.Min() + style.Padding;
        if (content.Image.Live() is { } image)
        {
            var width = style.FontSize * image.Width / image.Height;
            Sketch.Fill(new(position.X, position.Y, width, style.FontSize), image, color * ContentColor);
            position.X += width;
        }

        if (content.Text.Length > 0) Sketch.Text(position, content.Text, style.FontSize, color * ContentColor * (state.TextColor ?? Color.White));
        if (content.Tooltip.Length > 0 && IsOver(area)) Tooltip = content.Tooltip;
    }
}
