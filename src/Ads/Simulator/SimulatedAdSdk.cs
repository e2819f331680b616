namespace Pexil.Ads;

/// <summary>Stands in for an ad network: its ads are drawn here, come from nowhere and lead nowhere.</summary>
public sealed class SimulatedAdSdk(AdSimulatorSettings settings) : IAdSdk
{
    /// <summary>Somebody wants an ad: for which unit, and how.</summary>
    public event Action<string, AdRequest>? Requested;

    public AdSimulatorSettings Settings => settings;
    public AdRequestConfiguration? Configuration { get; set; }

    public void Initialize(Action<IReadOnlyDictionary<string, AdAdapterStatus>> onComplete) => Start(onComplete).Forget();

    public AdSize GetAdaptiveSize(int width) =>
        new(width < 0 ? Screen.Width : width, (int)(Screen.Height * 0.12f)) { IsFullWidth = width < 0 || width >= Screen.Width };

    public ISdkBanner CreateBanner(string unitId, AdSize size, BannerPosition position) => new SimulatedBanner(this, unitId, size, position);

    public ISdkAd CreateInterstitial(string unitId) => new SimulatedCard(this, unitId, isRewarded: false);

    public ISdkAd CreateRewarded(string unitId) => new SimulatedCard(this, unitId, isRewarded: true);

    internal void RaiseRequested(string unitId, AdRequest request) => Requested?.Invoke(unitId, request);

    private async Task Start(Action<IReadOnlyDictionary<string, AdAdapterStatus>> onComplete)
    {
        await Wait.RealSeconds(settings.StartSeconds);
        onComplete(new Dictionary<string, AdAdapterStatus> { ["Simulator"] = new(!settings.IsBroken, "Simulated ads", (int)(settings.StartSeconds * 1000)) });
    }
}
