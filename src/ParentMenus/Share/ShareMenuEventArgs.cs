namespace Pexil.ParentMenus;

/// <summary>What a parent did with the menu about sharing.</summary>
public sealed class ShareMenuEventArgs : EventArgs
{
    public string Action { get; init; } = "";
    public string MenuType { get; init; } = "";
}
