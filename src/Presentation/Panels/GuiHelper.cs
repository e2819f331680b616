namespace Pexil.Presentation;

/// <summary>Sizes of texts, grids that draw only what is seen, tooltips and plain backgrounds.</summary>
public static class GuiHelper
{
    private static readonly GuiContent gui_content = new();
    private static double tooltip_time;

    static GuiHelper() => Statics.Begin(() => (StoredEvent, tooltip_time) = (null, 0));

    /// <summary>See <see cref="StoreState"/>.</summary>
    public static GuiEvent? StoredEvent { get; private set; }

    /// <summary>
    /// Draws the cells of a grid that can be seen, by their rectangle, column and row, and gives the new scroll position. A cell is given by
    /// its size and, as x and y, the room between two. A negative number of columns or rows is one that fills the view.
    /// </summary>
    public static Vector2 GridView(Rect rect, Vector2 scroll, Rect cell, int nX, int nY, bool showH, bool showV, Action<Rect, int, int> callback)
    {
        var isEmpty = nX == 0 || nY == 0;
        int columns = Math.Max(nX, 1), rows = Math.Max(nY, 1);
        Vector2 space = cell.Min(), pitch = cell.Size + space;
        scroll = Gui.BeginScrollView(rect, scroll, isEmpty ? Vector2.One : Vector2.Max(Vector2.One, pitch * new Vector2(columns, rows) - space), showH, showV);
        if (!isEmpty)
        {
            var width = nX < 0 ? Math.Max(cell.Width, rect.Width - ScrollbarWidth()) : cell.Width;
            var height = nY < 0 ? Math.Max(cell.Height, rect.Height - ScrollbarHeight()) : cell.Height;
            Vector2 first = scroll / pitch, last = (scroll + rect.Size) / pitch;
            for (var row = Math.Max(0, (int)MathF.Floor(first.Y)); row <= Math.Min(rows - 1, (int)MathF.Ceiling(last.Y)); row++)
                for (var column = Math.Max(0, (int)MathF.Floor(first.X)); column <= Math.Min(columns - 1, (int)MathF.Ceiling(last.X)); column++)
                    callback(new(pitch.X * column, pitch.Y * row, width, height), column, row);
        }

        Gui.EndScrollView();
        return scroll;
    }

    /// <summary>The scroll position at which a cell is seen, as near as can be; of a cell that is too large the upper left.</summary>
    public static Vector2 GridViewGoTo(Rect rect, Vector2 scroll, Rect cell, int x, int y)
    {
        if (x < 0 || y < 0) return scroll;
        var corner = (cell.Size + cell.Min()) * new Vector2(x, y);
        return Vector2.Min(Vector2.Max(scroll, corner + cell.Size - rect.Size), corner);
    }

    /// <summary>Says what the control below the mouse is for, once the mouse has rested there so many seconds.</summary>
    public static void DisplayTooltip(float tooltip_delay)
    {
        if (Gui.Current.Type != GuiEventType.Repaint) return;
        Gui.IsEnabled = true;
        if (Gui.Tooltip.Length == 0) tooltip_time = Clock.RealTime;
        else if (Clock.RealTime - tooltip_time > tooltip_delay)
        {
            var (width, height) = TextSize(Gui.Skin.Label, Gui.Tooltip);
            var left = Math.Min(Gui.Mouse.X, Screen.Width / GuiWindow.GuiScaleFactor - width);
            var area = new Rect(left, Gui.Mouse.Y - height, width, height);
            Gui.Label(SplitRect.Grow(area, 3), "", Gui.Skin.Window);
            Gui.Label(area, Gui.Tooltip);
        }
    }

    /// <summary>In whole units. Surrounded, spaces at the ends count too.</summary>
    public static (float Width, float Height) TextSize(GuiStyle style, string s, bool surround = false)
    {
        if (s.Length == 0) return (0, MathF.Round(style.CalcSize("|").Y));
        var size = style.CalcSize(surround ? $"-{s}-" : s);
        if (surround) size.X -= style.CalcSize("--").X;
        return (MathF.Round(size.X), MathF.Round(size.Y));
    }

    public static float TextWidth(GuiStyle style, string s, bool surround = false) => TextSize(style, s, surround).Width;

    public static float TextHeight(GuiStyle style, string s) => TextSize(style, s).Height;

    public static float ScrollbarWidth(GuiSkin? skin = null) => (skin ?? Gui.Skin).VerticalScrollbarWidth;

    public static float ScrollbarHeight(GuiSkin? skin = null) => (skin ?? Gui.Skin).HorizontalScrollbarHeight;

    /// <summary>What is being written in a named field; the keyboard stays where it was.</summary>
    public static TextEditor? GetTextEditor(string name)
    {
        var before = Gui.KeyboardControl;
        Gui.FocusControl(name);
        var editor = GetTextEditor();
        Gui.KeyboardControl = before;
        return editor;
    }

    public static TextEditor? GetTextEditor(int controlID) => Gui.EditorOf(controlID);

    public static TextEditor? GetTextEditor() => GetTextEditor(Gui.KeyboardControl);

    /// <summary>One object for all: it holds until the next call.</summary>
    public static GuiContent Content(string text, string tooltip) => Content(text, null, tooltip);

    public static GuiContent Content(string text, Texture? image, string tooltip)
    {
        (gui_content.Text, gui_content.Image, gui_content.Tooltip) = (text, image, tooltip);
        return gui_content;
    }

    /// <summary>Keeps a copy of the present event.</summary>
    public static void StoreState() => StoredEvent = Gui.Current with { };

    public static Texture2D ColorTexture(Color color)
    {
        var texture = new Texture2D(1, 1);
        texture.SetPixels([color]);
        texture.Apply();
        return texture;
    }

    public static Texture SetStyleBackground(GuiStyle style, Color color) => SetStyleBackground(style, ColorTexture(color));

    /// <summary>Gives a style the same background in all its states.</summary>
    public static Texture SetStyleBackground(GuiStyle style, Texture texture)
    {
        foreach (var state in style.States) state.Background = texture;
        return texture;
    }
}
