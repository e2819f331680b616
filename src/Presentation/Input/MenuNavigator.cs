namespace Pexil.Presentation;

/// <summary>A group of buttons that a remote control walks through.</summary>
public sealed class InputMTMenu : Component
{
    public SceneObject? Selected;
}

/// <summary>Lets a remote control drive the pointer. Without menus there is nothing to drive.</summary>
public sealed class MenuNavigator
{
#pragma warning disable CS0067 // raised once there are menus
    /// <summary>Asks to move the pointer to the middle of a box on the screen, and to press or release the button.</summary>
    public event Action<SceneObject?, Bounds, bool, bool>? OnInteraction;

    /// <summary>A move was made from an object, in these directions.</summary>
    public event Action<SceneObject?, int, int>? OnNavigation;
#pragma warning restore CS0067

    public void Initialize() { }

    public void AddMenu(InputMTMenu menu) { }

    public void RemoveMenu(InputMTMenu menu) { }

    public InputMTMenu? FindMenu() => null;

    public void RefreshMenu(InputMTMenu? menu, SceneObject? dragObject) { }
}
