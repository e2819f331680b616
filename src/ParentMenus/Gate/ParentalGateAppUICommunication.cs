namespace Pexil.ParentMenus;

/// <summary>Lets the rest of the game know of the gate: scenes, other views and the graphs.</summary>
public sealed class ParentalGateAppUICommunication
{
    public const OrunAppUIViewMode UIViewMode = OrunAppUIViewMode.ParentalGateView;

    private AppState? appState;

    /// <summary>Only one gate at a time.</summary>
    public bool AllowDisplay => !AppState.IsShowParentalGate;

    private AppState AppState => appState ??= Context.Project!.Get<AppState>();

    public void RegisterUIView() => AppState.UIViewMode |= UIViewMode;

    public void CancelUIViewRegistration() => AppState.UIViewMode &= ~UIViewMode;

    public void SendShowEvent(bool shown)
    {
        Messages.Send("ov_pgShowUIView", shown);
        if (shown) Machines.SendAll("OV_PG_OPEN_UIVIEW");
    }

    public void SendSuccessEvent() => Send("ov_pgSuccess", "OV_PG_SUCCESS");

    public void SendRejectEvent() => Send("ov_pgReject", "OV_PG_REJECT");

    public void SendCloseEvent() => Send("ov_pgClose", "OV_PG_CLOSE");

    private static void Send(string message, string machineEvent)
    {
        Messages.Send(message);
        Machines.SendAll(machineEvent);
    }
}
