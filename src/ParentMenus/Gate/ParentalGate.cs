namespace Pexil.ParentMenus;

/// <summary>A menu for parents that can be opened in a named design.</summary>
public interface IMenuDesign
{
    /// <summary>True when the menu is open in that design.</summary>
    bool Show(string design, Action<EventArgs>? success, Action<EventArgs>? closed);
}

/// <summary>
/// The door to everything that is meant for grown-ups: <c>ParentalGate.GateService.CreateUIView(_ => OpenTheStore())</c>.
/// </summary>
public sealed class ParentalGate : IMenuDesign
{
    private static IParentalGateService? service;

    static ParentalGate() => Statics.Begin(() => service = null);

    /// <summary>The service behind the gate, there from the beginning; the container puts its own in place.</summary>
    public static IParentalGateService GateService
    {
        get => service ??= new ParentalGateService();
        set => service = value;
    }

    /// <summary>The design's name is taken for that of the place that asks, by which the gate's settings choose the dialog.</summary>
    public bool Show(string design, Action<EventArgs>? success, Action<EventArgs>? closed) => GateService.Show(new(
        design, (_, _) => success?.Invoke(EventArgs.Empty), (_, _) => closed?.Invoke(EventArgs.Empty), null, null, ParentalGateShowArgs.DefaultLayer));
}
