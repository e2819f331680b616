namespace Pexil.ParentMenus;

/// <summary>What older dialogs that are not opened by the gate's service share: three ways to end.</summary>
public abstract class BaseParentalGateController : Component
{
    public event Action<Component>? parentalGateSuccessEvent;
    public event Action<Component>? parentalGateRejectEvent;
    public event Action<Component>? parentalGateCloseEvent;

    /// <summary>The dialog's cross.</summary>
    public SceneObject? _closeUIView;

    private readonly ParentalGateAppUICommunication appUICommunication = new();

    public bool IsDestroying { get; private set; }

    public void DoAction(bool passParentalGate)
    {
        if (passParentalGate) End(() => OnParentalGateSuccess(this), clicks: false);
        else End(OnParentalGateReject);
    }

    public void RejectParentalGate()
    {
        if (!IsDestroying) End(OnParentalGateReject);
    }

    public void CloseParentalGate()
    {
        if (!IsDestroying) End(OnParentalGateClose);
    }

    protected void OnParentalGateSuccess(Component sender)
    {
        parentalGateSuccessEvent?.Invoke(sender);
        appUICommunication.SendSuccessEvent();
    }

    protected void OnParentalGateReject()
    {
        parentalGateRejectEvent?.Invoke(this);
        appUICommunication.SendRejectEvent();
    }

    protected void OnParentalGateClose()
    {
        parentalGateCloseEvent?.Invoke(this);
        appUICommunication.SendCloseEvent();
    }

    protected override void Frame()
    {
        if (!Keys.WentUp(RemoteKey.Back)) return;
        Keys.Take();
        CloseParentalGate();
    }

    private void End(Action notify, bool clicks = true)
    {
        appUICommunication.CancelUIViewRegistration();
        try
        {
            notify();
        }
        finally
        {
            // Whatever a listener does, the dialog goes.
            IsDestroying = true;
            if (clicks) Audio.PlayClick();
            Owner.Destroy();
        }
    }
}
