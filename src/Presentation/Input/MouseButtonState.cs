namespace Pexil.Presentation;

/// <summary>One emulated button; down and up are the changes of this frame.</summary>
public sealed class MouseButtonState(string name)
{
    public string Name => name;
    public bool IsHeld { get; private set; }
    public bool IsDown { get; private set; }
    public bool IsUp { get; private set; }

    public void Press() => (IsUp, IsDown, IsHeld) = (false, !IsHeld, true);

    public void Unpress() => (IsUp, IsHeld, IsDown) = (IsHeld, false, false);

    /// <summary>A whole click in one frame.</summary>
    internal void Click() => IsHeld = IsDown = IsUp = true;

    /// <summary>Takes the state of a real mouse button.</summary>
    public void Read(int button) => (IsHeld, IsDown, IsUp) = (Mouse.IsHeld(button), Mouse.WentDown(button), Mouse.WentUp(button));
}
