namespace Pexil.Presentation;

/// <summary>What a control shows: a text, a picture, and what is said while the mouse rests on it.</summary>
public sealed class GuiContent
{
    public string Text = "", Tooltip = "";
    public Texture? Image;

    public static implicit operator GuiContent(string text) => new() { Text = text };
}

/// <summary>How a control looks in one state. Without a background it takes the normal one.</summary>
public sealed class GuiStyleState
{
    public Texture? Background;
    public Color? TextColor;
}

/// <summary>How controls look. The second four states are those of what is switched on.</summary>
public sealed class GuiStyle
{
    public readonly GuiStyleState Normal = new(), Hover = new(), Active = new(), Focused = new();
    public readonly GuiStyleState OnNormal = new(), OnHover = new(), OnActive = new(), OnFocused = new();

    public float FontSize = 11;

    /// <summary>On each side, between the edge and the text.</summary>
    public Vector2 Padding = new(4, 2);

    /// <summary>On the right and below, to the next control.</summary>
    public Vector2 Margin = new(3, 3);

    public IEnumerable<GuiStyleState> States => [Normal, Hover, Active, Focused, OnNormal, OnHover, OnActive, OnFocused];

    public Vector2 CalcSize(GuiContent content)
    {
        var size = Sketch.Measure(content.Text, FontSize) + Padding * 2;
        return content.Image is { } image ? size with { X = size.X + FontSize * image.Width / image.Height } : size;
    }

    internal GuiStyleState StateOf(bool on, bool hover, bool active, bool focused) =>
        active ? on ? OnActive : Active : focused ? on ? OnFocused : Focused : hover ? on ? OnHover : Hover : on ? OnNormal : Normal;
}

/// <summary>The styles of all kinds of controls.</summary>
public sealed class GuiSkin
{
    public readonly GuiStyle Label = new(), Button = new(), TextField = new(), Window = new(), Scrollbar = new();

    public float VerticalScrollbarWidth = 10, HorizontalScrollbarHeight = 10;

    public GuiSkin()
    {
        GuiHelper.SetStyleBackground(Button, Color.Parse("#4A5560"));
        Button.Hover.Background = GuiHelper.ColorTexture(Color.Parse("#5E6C79"));
        Button.Active.Background = Button.OnNormal.Background = Button.OnHover.Background = GuiHelper.ColorTexture(Color.Parse("#2F7FC1"));
        GuiHelper.SetStyleBackground(TextField, Color.Parse("#1B2026"));
        TextField.Focused.Background = GuiHelper.ColorTexture(Color.Parse("#0C3A5C"));
        GuiHelper.SetStyleBackground(Window, Color.Parse("#272E36F0"));
        GuiHelper.SetStyleBackground(Scrollbar, Color.Parse("#7D8994"));
    }
}
