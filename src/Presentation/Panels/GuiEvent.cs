namespace Pexil.Presentation;

/// <summary>What a pass over the panels is for.</summary>
public enum GuiEventType { Repaint, MouseDown, MouseDrag, MouseUp, Wheel, Typed, Used }

public sealed record GuiEvent(GuiEventType Type, Vector2 Mouse, float Wheel = 0, string Text = "")
{
    public GuiEventType Type { get; private set; } = Type;

    /// <summary>Nobody after the caller answers it.</summary>
    public void Use() => Type = GuiEventType.Used;
}
