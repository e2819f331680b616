namespace Pexil.Ads;

/// <summary>Loads like an ad from the network: later, or never.</summary>
internal abstract class SimulatedAd(SimulatedAdSdk sdk, string unitId) : ISdkAd
{
    public event Action<AdReport>? Reported;

    public string MediationAdapterClassName => "Simulator";

    protected SimulatedAdSdk Sdk => sdk;
    protected AdSimulatorSettings Settings => sdk.Settings;
    protected bool IsLoaded { get; private set; }
    protected bool IsDestroyed { get; private set; }

    public void Load(AdRequest request)
    {
        sdk.RaiseRequested(unitId, request);
        LoadLater().Forget();
    }

    public abstract void Show();

    public virtual void Destroy() => IsDestroyed = true;

    protected void Report(AdReportKind kind, string error = "", AdValue? value = null) => Reported?.Invoke(new(kind, error, MediationAdapterClassName, value));

    protected void ReportPaid() => Report(AdReportKind.Paid, value: new(1500, "USD", AdValuePrecision.Estimated));

    protected virtual void Loaded() => Report(AdReportKind.Loaded);

    /// <summary>Reports that the ad has loaded, or why not.</summary>
    protected void ReportLoadResult()
    {
        if (IsDestroyed) return;
        IsLoaded = Device.IsOnline && !Settings.FailingUnits.Contains(unitId);
        if (IsLoaded) Loaded();
        else Report(AdReportKind.FailedToLoad, Device.IsOnline ? "No fill" : "No network");
    }

    private async Task LoadLater()
    {
        await Wait.RealSeconds(Settings.LoadSecondsOf.GetValueOrDefault(unitId, Settings.LoadSeconds));
        ReportLoadResult();
    }
}
