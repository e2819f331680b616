namespace Pexil.ParentMenus;

public sealed class ContactUsMenuEventArgs : EventArgs
{
    public string Action { get; init; } = "";
    public string MenuType { get; init; } = "";
}
