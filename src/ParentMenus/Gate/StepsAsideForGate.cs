namespace Pexil.ParentMenus;

/// <summary>What a window shows is gone while the gate is open: half of it would look out behind the gate's bears.</summary>
public sealed class StepsAsideForGate : Component
{
    protected override void Wake() => Messages.Subscribe(AppState.ViewModeMessage, React);

    protected override void Destroyed() => Messages.Unsubscribe(AppState.ViewModeMessage, React);

    private void React(OrunAppUIViewMode mode) => Owner.IsOn = !mode.HasFlag(ParentalGateAppUICommunication.UIViewMode);
}
