namespace Pexil.ParentMenus;

internal static class GatedButtons
{
    /// <summary>At once, or when a grown-up has passed the gate, as the button's settings say.</summary>
    public static void BehindGate(this ButtonWidget button, Action action, Action? refused = null)
    {
        if (!button.widgetSettings.parentalGate) action();
        else if (!ParentalGate.GateService.CreateUIView(_ => action(), _ => refused?.Invoke(), _ => refused?.Invoke())) refused?.Invoke();
    }
}
