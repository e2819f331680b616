namespace Pexil.ParentMenus;

internal static class MenuDesignExtensions
{
    private static readonly ILog Log = LogFactory.Create(typeof(MenuDesignExtensions));

    /// <summary>Whether it is open now. One that fails on the way counts as closed: a child waits behind it for the next game.</summary>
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
