namespace Pexil.ParentMenus;

internal static class MenuDesignExtensions
{
    private static readonly ILog Log = LogFactory.Create(typeof(MenuDesignExtensions));

    /// <summary>Opens a menu, and tells whether it is open. An exception counts as a no: the next game waits only for an open menu.</summary>
    public static bool TryShow(this IMenuDesign menu, string design, Action<EventArgs> success, Action<EventArgs> closed)
    {
        try
        {
            return menu.Show(design, success, closed);
        }
        catch (Exception e)
        {
            Log.Error(e, $"The menu {menu} cannot open: ");
            return false;
        }
    }
}
