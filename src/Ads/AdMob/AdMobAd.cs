namespace Pexil.Ads;

/// <summary>What banners, interstitials and rewarded ads have in common: how they load, and with what they report.</summary>
public abstract class AdMobAd : IAd
{
    private readonly IAdEventsHandler adEventsHandler;

    protected AdMobAd(AdUnitId unitId, ISdkAd sdkAd, IAdEventsHandler adEventsHandler)
    {
        (UnitId, SdkAd, this.adEventsHandler) = (unitId, sdkAd, adEventsHandler);
        sdkAd.Reported += Handle;
    }

    public AdUnitId UnitId { get; }
    public string UniqueId { get; protected set; } = Guid.NewGuid().ToString();
    public AdEntityState AdEntityState { get; protected set; }

    protected ISdkAd SdkAd { get; }

    /// <summary>When it was asked for, in ticks of the clock in UTC.</summary>
    protected long StartLoadTime { get; private set; }

    protected ILog Log { get; } = LogFactory.CreateFor<AdMobAd>(AdLog.Tag);

    public LoadingTask Load(ICommonAdSettings adSettings)
    {
        AdEntityState = AdEntityState.Loading;
        adEventsHandler.OnStartLoad(this, Args());
        if (string.IsNullOrWhiteSpace(UnitId.Id))
        {
            HandleFailedToLoad(Args("AdUnitId IsNullOrWhiteSpace"));
            Destroy();
            return new() { Status = InstructionStatus.Faulted };
        }

        var task = new AdLoadingTask(SdkAd);
        StartLoadTime = Clock.UtcNow.Ticks;
        SdkAd.Load(new(new Dictionary<string, string> { ["max_ad_content_rating"] = adSettings.ContentRating }));
        return task;
    }

    public virtual void Show() => SdkAd.Show();

    /// <summary>May be called again.</summary>
    public void Destroy()
    {
        if (AdEntityState == AdEntityState.Destroyed) return;
        AdEntityState = AdEntityState.Destroyed;
        SdkAd.Reported -= Handle;
        OnDestroyed();
        SdkAd.Destroy();
    }

    public void Dispose() => Destroy();

    public override string ToString() => $"{GetType().Name} with id: {UnitId.Id}; mediation: {SdkAd.MediationAdapterClassName}";

    protected virtual void Handle(AdReport report)
    {
        switch (report.Kind)
        {
            case AdReportKind.Loaded:
                AdEntityState = AdEntityState.Loaded;
                HandleLoaded();
                break;
            case AdReportKind.FailedToLoad:
                HandleFailedToLoad(Args($"Load error string: {report.Error}\nResponse info: {report.ResponseInfo}"));
                Destroy();
                break;
            case AdReportKind.Paid:
                HandlePaid(new(UnitId.Id, AdMobNetwork.NetworkAlias, UniqueId, "")
                {
                    TimeFromRequest = StartLoadTime,
                    Revenue = report.Value!.Amount,
                    CurrencyCode = report.Value.CurrencyCode,
                    Precision = report.Value.Precision.ToString(),
                });
                break;
        }
    }

    protected virtual void OnDestroyed() { }

    protected abstract void HandleLoaded();
    protected abstract void HandleFailedToLoad(AdEventArgs args);
    protected abstract void HandlePaid(RevenueAdEventArgs args);

    protected AdEventArgs Args(string message = "") => new(UnitId.Id, AdMobNetwork.NetworkAlias, UniqueId, message) { TimeFromRequest = StartLoadTime };

    /// <summary>Ends when the ad reports that it has loaded, or failed to. A report after the time limit changes nothing any more.</summary>
    private sealed class AdLoadingTask : LoadingTask
    {
        private readonly ISdkAd advertisementView;

        public AdLoadingTask(ISdkAd advertisementView)
        {
            this.advertisementView = advertisementView;
            advertisementView.Reported += Finish;
        }

        public override void Cancel()
        {
            advertisementView.Reported -= Finish;
            base.Cancel();
        }

        private void Finish(AdReport report)
        {
            if (report.Kind is not (AdReportKind.Loaded or AdReportKind.FailedToLoad)) return;
            Status = report.Kind == AdReportKind.Loaded ? InstructionStatus.Completed : InstructionStatus.Faulted;
            advertisementView.Reported -= Finish;
        }
    }
}
