namespace Pexil.ParentMenus;

/// <summary>A button without listeners: what it does stands in its class. Touches are counted apart from <see cref="ButtonWidget"/>'s.</summary>
public class ButtonWidgetStd : TouchedWidget
{
    private static readonly HashSet<TouchedWidget> busy = [];

    static ButtonWidgetStd() => Statics.Begin(busy.Clear);

    public static int countTouchInProcess => busy.Count;

    private protected override HashSet<TouchedWidget> Busy => busy;

    public static void ResetTouchInProcess() => busy.Clear();
}
