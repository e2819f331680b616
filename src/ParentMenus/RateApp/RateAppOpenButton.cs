namespace Pexil.ParentMenus;

/// <summary>Opens the store behind the gate, without the menu that asks for a rating.</summary>
public sealed class RateAppRequestController(string designName)
{
    private bool isSuccessful;
    private int parentalGateAttempts;

    public event EventHandler<RateAppRequestedEventArgs>? OnRateAppRequested;

    public void RequestRateApp()
    {
        var hasGate = ReviewSettingManager.IsParentalGateEnabled;
        if (hasGate)
        {
            parentalGateAttempts++;
            ParentalGate.GateService.Show(designName, _ => Rate(), _ =>
            {
                Machines.SendAll("OV_PG_CLOSE");
                Messages.Send("ov_pgClose");
            });
        }
        else Rate();

        // Sent without waiting for the gate.
        AnalyticsService.TrackEvent(
            ReviewSettingManager.CreateStringAnalyticsKey("rateAppButton"),
            new Dictionary<string, object?> { ["result"] = isSuccessful, ["attempts"] = parentalGateAttempts, ["pg"] = hasGate });
        OnRateAppRequested?.Invoke(this, new() { IsRateAppMenuRequested = isSuccessful });
    }

    private void Rate()
    {
        isSuccessful = true;
        Machines.SendAll("OV_RA_SUCCESS");
        Messages.Send("oa_raSuccess");
        ReviewRequestProxy.OpenStore();
    }

    public sealed class RateAppRequestedEventArgs : EventArgs
    {
        public bool IsRateAppMenuRequested { get; init; }
    }
}

public sealed class RateAppOpenButton : BaseOpenUrlButton
{
    public RateAppRequestController RateAppRequestController { get; } = new("standard");

    protected override void DoTouch() => RateAppRequestController.RequestRateApp();
}
