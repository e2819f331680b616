namespace Pexil.Ads;

/// <summary>The one network that the game has.</summary>
public sealed class AdMobNetwork(AdmobAdvertisementFactory advertisementFactory, IOptions<AdmobAdIds> options, IAdSdk adSdk) : IAdNetwork
{
    public const string NetworkAlias = "AdMob";

    private readonly AdmobSettings settings = new(options);
    private readonly SdkInitializer sdk = new(adSdk);

    public string Alias => NetworkAlias;
    public NetworkStatus Status => sdk.Status;
    public IAdvertisementFactory AdvertisementFactory => advertisementFactory;
    public IAdUnitConfiguration AdUnitConfiguration => settings;

    public LoadingTask Initialize(ICommonAdSettings adSettings)
    {
        sdk.Execute(adSettings);
        return new InitializationTask(settings, sdk);
    }

    /// <summary>Fails at once if remote configuration has no catalogue of ad units; otherwise it ends as the network's start does.</summary>
    public sealed class InitializationTask : LoadingTask
    {
        private readonly AdmobSettings settings;
        private readonly SdkInitializer sdk;
        private bool hasLooked;

        internal InitializationTask(AdmobSettings settings, SdkInitializer sdk)
        {
            (this.settings, this.sdk) = (settings, sdk);
            sdk.OnInitialized += Finish;
        }

        public override bool keepWaiting
        {
            get
            {
                if (!hasLooked)
                {
                    hasLooked = true;
                    // The network may have been ready before, and does not report again.
                    if (settings.Build()) Finish(null, EventArgs.Empty);
                    else Status = InstructionStatus.Faulted;
                }

                if (base.keepWaiting) return true;
                sdk.OnInitialized -= Finish;
                return false;
            }
        }

        private void Finish(object? sender, EventArgs args)
        {
            if (sdk.Status == NetworkStatus.IsReady) Status = InstructionStatus.Completed;
            else if (sdk.Status == NetworkStatus.Broken) Status = InstructionStatus.Faulted;
        }
    }
}

public sealed class AdmobAdIds : AdIds;

/// <summary>The network's catalogue of ad units: the built-in one until remote configuration brings another, which then holds for the run.</summary>
public sealed class AdmobSettings(IOptions<AdmobAdIds> options) : IAdUnitConfiguration
{
    public static readonly AnalyticsKey RemoteAdIds = new AdvertisementAnalyticsKey("admobIds");

    private readonly ILog logger = LogFactory.CreateFor<AdmobSettings>(AdLog.Tag);

    private AdmobAdIds ADIds => options.Value!;

    public IEnumerable<AdUnitId> InterstitialIds => ADIds.Interstitial;
    public IEnumerable<AdUnitId> BannerIds => ADIds.Banner;
    public IEnumerable<AdUnitId> RewardIds => ADIds.Reward;

    /// <summary>Whether remote configuration has a catalogue.</summary>
    public bool Build()
    {
        _ = options.Value;
        if (options.IsDefaultValue) logger.Error("Remote configs 'AdmobAdIds' not received");
        return !options.IsDefaultValue;
    }
}
